using System.Numerics;
using System.Runtime.CompilerServices;

namespace Gloamhold.Engine;

/// <summary>The ellipsoid that stands for a piece of a model when the shadows on other pieces are computed.</summary>
readonly struct Occluder
{
    const float ShadeReach = 4; // times the falloff distance: farther away, a shadow can't be seen

    readonly Matrix4x4 _inverse;
    readonly Vector3 _halfSize, _centre;
    readonly float _radius, _falloff, _boundingRadius, _strength;
    readonly bool _thin;

    public Occluder(Solid solid, Piece piece, Matrix4x4 place)
    {
        var (low, high) = solid.Bounds();
        _halfSize = (high - low) / 2;
        Place = place;
        Matrix4x4.Invert(place, out _inverse);
        _centre = place.Translation;
        _radius = MathF.Cbrt(_halfSize.X * _halfSize.Y * _halfSize.Z);
        _falloff = MathF.Max(.02f, _radius * .9f);
        _strength = piece.Paint.Glow < 1 ? MathF.Min(1, _radius / .12f) * .62f : 0;
        float least = MathF.Min(_halfSize.X, MathF.Min(_halfSize.Y, _halfSize.Z)), most = MathF.Max(_halfSize.X, MathF.Max(_halfSize.Y, _halfSize.Z));
        HalfMiddleSize = _halfSize.X + _halfSize.Y + _halfSize.Z - least - most;
        _thin = least <= .03f;
        _halfSize = Vector3.Max(_halfSize * .95f, new(.01f));
        foreach (var point in solid.Points)
            _boundingRadius = MathF.Max(_boundingRadius, Vector3.DistanceSquared(Vector3.Transform(point, place), _centre));
        _boundingRadius = MathF.Sqrt(_boundingRadius);
    }

    /// <summary>The matrix from the piece's space to the model's, without the model's scale.</summary>
    public Matrix4x4 Place { get; }

    /// <summary>Half of the piece's second-longest side: large for a thin sheet, small for a wire.</summary>
    public float HalfMiddleSize { get; }

    /// <summary>Writes the indices of the pieces that can shade this one to <paramref name="near"/>, and returns how many they are.</summary>
    public int FindNear(Occluder[] occluders, int ownIndex, Span<int> near)
    {
        int count = 0;
        for (int i = 0; i < occluders.Length; i++)
            if (i != ownIndex && occluders[i]._strength > 0 && Vector3.Distance(_centre, occluders[i]._centre) < _boundingRadius + occluders[i]._boundingRadius + occluders[i]._falloff * ShadeReach)
                near[count++] = i;
        return count;
    }

    /// <summary>Returns how much the piece darkens a point on a surface with the given normal; 0 for not at all.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)] // the first models are baked while the player waits
    public float ShadeOn(Vector3 place, Vector3 normal)
    {
        var local = Vector3.Transform(place, _inverse);
        float depth = (local / _halfSize).Length(); // 0 at the centre, 1 at the surface
        if (depth < 1)
            return _thin ? 0 : .35f * (1 - depth);
        var way = Vector3.Transform(local / depth, Place) - place;
        float distance = way.Length() + 1e-4f;
        if (distance > _falloff * ShadeReach)
            return 0;
        return MathF.Max(0, Vector3.Dot(normal, way) / distance * .75f + .25f) * MathF.Exp(-distance / _falloff) * _strength;
    }
}
