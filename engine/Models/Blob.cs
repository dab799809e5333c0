using System.Numerics;
using System.Runtime.CompilerServices;

namespace Gloamhold.Engine;

/// <summary>The ellipsoid that stands for a piece when we ask how much it shades the others.</summary>
readonly struct Blob
{
    const float Faint = 4; // spans beyond which its shade can't be seen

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

    /// <summary>From the piece's own space into the model's.</summary>
    public Matrix4x4 Place { get; }

    /// <summary>Half of the piece's middle size: thin sheets keep it, wires do not.</summary>
    public float MiddleHalf { get; }

    /// <summary>Lists the others that can shade this one.</summary>
    public int FindNear(Blob[] blobs, int own, Span<int> near)
    {
        int count = 0;
        for (int i = 0; i < blobs.Length; i++)
            if (i != own && blobs[i]._strength > 0 && Vector3.Distance(_centre, blobs[i]._centre) < _bound + blobs[i]._bound + blobs[i]._span * Faint)
                near[count++] = i;
        return count;
    }

    /// <summary>How much it darkens a place that looks along a normal.</summary>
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
