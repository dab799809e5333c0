using System.Numerics;
using System.Runtime.CompilerServices;

namespace Gloamhold.Engine;

/// <summary>The ellipsoid that stands for a piece of a model when the shadows on other pieces are computed.</summary>
readonly struct Blob
{
    const float Faint = 4; // times the falloff distance: farther away, a shadow can't be seen

    readonly Matrix4x4 _inverse;
    readonly Vector3 _half, _centre;
    readonly float _radius, _span, _bound, _strength;
    readonly bool _thin;

    public Blob(Solid solid, Piece piece, Matrix4x4 place)
    {
        var (low, high) = solid.Bounds();
        _half = (high - low) / 2;
        Place = place;
        Matrix4x4.Invert(place, out _inverse);
        _centre = place.Translation;
        _radius = MathF.Cbrt(_half.X * _half.Y * _half.Z);
        _span = MathF.Max(.02f, _radius * .9f);
        _strength = piece.Paint.Glow < 1 ? MathF.Min(1, _radius / .12f) * .62f : 0;
        float least = MathF.Min(_half.X, MathF.Min(_half.Y, _half.Z)), most = MathF.Max(_half.X, MathF.Max(_half.Y, _half.Z));
        MiddleHalf = _half.X + _half.Y + _half.Z - least - most;
        _thin = least <= .03f;
        _half = Vector3.Max(_half * .95f, new(.01f));
        foreach (var point in solid.Points)
            _bound = MathF.Max(_bound, Vector3.DistanceSquared(Vector3.Transform(point, place), _centre));
        _bound = MathF.Sqrt(_bound);
    }

    /// <summary>The matrix from the piece's space to the model's, without the model's scale.</summary>
    public Matrix4x4 Place { get; }

    /// <summary>Half of the piece's second-longest side: large for a thin sheet, small for a wire.</summary>
    public float MiddleHalf { get; }

    /// <summary>Writes the indices of the pieces that can shade this one to <paramref name="near"/>, and returns how many they are.</summary>
    public int FindNear(Blob[] blobs, int own, Span<int> near)
    {
        int count = 0;
        for (int i = 0; i < blobs.Length; i++)
            if (i != own && blobs[i]._strength > 0 && Vector3.Distance(_centre, blobs[i]._centre) < _bound + blobs[i]._bound + blobs[i]._span * Faint)
                near[count++] = i;
        return count;
    }

    /// <summary>Returns how much the piece darkens a point on a surface with the given normal; 0 for not at all.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)] // the first models are baked while the player waits
    public float ShadeOn(Vector3 place, Vector3 normal)
    {
        var local = Vector3.Transform(place, _inverse);
        float depth = (local / _half).Length();
        if (depth < 1)
            return _thin ? 0 : .35f * (1 - depth);
        var way = Vector3.Transform(local / depth, Place) - place;
        float distance = way.Length() + 1e-4f;
        if (distance > _span * Faint)
            return 0;
        return MathF.Max(0, Vector3.Dot(normal, way) / distance * .75f + .25f) * MathF.Exp(-distance / _span) * _strength;
    }
}
