using System.Numerics;

namespace Gloamhold.Engine;

// Coordinates are left-handed: y up, +z ahead, +x to the right. Angles are in degrees; a positive yaw turns clockwise when seen from above.
public partial class Node
{
    Matrix4x4 _world;
    bool _isWorldOutdated = true; // the world matrix is outdated, and so are those of all nodes below

    public Vector3 Position
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>The angles in degrees, applied about x, then z, then y.</summary>
    public Vector3 Angles
    {
        get;
        set => Change(ref field, value);
    }

    public Vector3 Scale
    {
        get;
        set => Change(ref field, value);
    } = Vector3.One;

    /// <summary>The matrix from the node's space to the world. Setting it moves the node there, wherever its parent is.</summary>
    public Matrix4x4 World
    {
        get
        {
            if (_isWorldOutdated)
            {
                _world = _parent is null ? Local : Local * _parent.World;
                _isWorldOutdated = false;
            }
            return _world;
        }
        set
        {
            var local = value;
            if (_parent is not null && Matrix4x4.Invert(_parent.World, out var worldToParent))
                local = value * worldToParent;
            (Position, Angles, Scale) = Rotations.Split(local);
            Position -= Origin;
        }
    }

    public Vector3 WorldPosition
    {
        get => World.Translation;
        set => Position = (_parent is not null && Matrix4x4.Invert(_parent.World, out var worldToParent) ? Vector3.Transform(value, worldToParent) : value) - Origin;
    }

    /// <summary>The direction in the world in which the node faces.</summary>
    public Vector3 Forward => Vector3.Normalize(Vector3.TransformNormal(Vector3.UnitZ, World));

    /// <summary>Turns the node's +z towards a point of the world.</summary>
    public void LookAt(Vector3 point)
    {
        var way = point - WorldPosition;
        if (way.LengthSquared() < 1e-12f)
            return;
        if (_parent is not null && Matrix4x4.Invert(_parent.World, out var worldToParent))
            way = Vector3.TransformNormal(way, worldToParent);
        Angles = Rotations.Towards(way);
    }

    /// <summary>The point from which <see cref="Position"/> counts, in the parent's space.</summary>
    protected virtual Vector3 Origin => default;

    /// <summary>The matrix from the node's space to its parent's.</summary>
    protected virtual Matrix4x4 Local => Matrix4x4.CreateScale(Scale) * Rotations.Matrix(Angles) * Matrix4x4.CreateTranslation(Origin + Position);

    /// <summary>Marks the world matrix as outdated. Must be called when <see cref="Local"/> changes.</summary>
    protected internal void InvalidateWorld()
    {
        if (_isWorldOutdated)
            return;
        _isWorldOutdated = true;
        foreach (var child in _children)
            child.InvalidateWorld();
    }

    void Change(ref Vector3 field, Vector3 value)
    {
        if (field == value)
            return;
        field = value;
        InvalidateWorld();
    }
}
