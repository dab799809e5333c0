using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>A camera that looks along the +z axis of its node. It only converts between the world and the canvas; <see cref="WorldRenderer"/> draws.</summary>
public sealed class Camera : Component
{
    /// <summary>The <see cref="Node.Layer"/> of models that are shown in windows, not in the world.</summary>
    public const int PreviewLayer = 31;

    /// <summary>The vertical field of view in degrees.</summary>
    public float FieldOfView { get; set; } = 57;

    /// <summary>Things nearer than this distance are not drawn. Much less than 1 makes outlines flicker.</summary>
    public float Near { get; set; } = 2;

    public float Far { get; set; } = 220;

    /// <summary>A bit mask of each <see cref="Node.Layer"/> that the camera sees; by default all but the <see cref="PreviewLayer"/>.</summary>
    public uint Layers { get; set; } = ~(1u << PreviewLayer);

    /// <summary>The part of the canvas that the camera's picture fills; for a preview, its frame in the window.</summary>
    public Box Area { get; set; } = Canvas.Bounds;

    /// <summary>True if the picture is shown in a window's <see cref="CameraPicture"/>, not behind the interface.</summary>
    public bool IsPreview { get; set; }

    /// <summary>The matrix from the world into the camera's space: x right, y up, z ahead.</summary>
    public Matrix4x4 View
    {
        get
        {
            var eye = Node.World;
            Vector3 ahead = Vector3.Normalize(Axis(eye, 2)), right = Vector3.Normalize(Vector3.Cross(Axis(eye, 1), ahead)), up = Vector3.Cross(ahead, right);
            return new(
                right.X, up.X, ahead.X, 0,
                right.Y, up.Y, ahead.Y, 0,
                right.Z, up.Z, ahead.Z, 0,
                -Vector3.Dot(eye.Translation, right), -Vector3.Dot(eye.Translation, up), -Vector3.Dot(eye.Translation, ahead), 1);
        }
    }

    /// <summary>The matrix from the camera's space into clip space: x and y from -1 to 1, depth from 0 to 1.</summary>
    public Matrix4x4 Projection => Matrix4x4.CreatePerspectiveFieldOfViewLeftHanded(FieldOfView * MathF.PI / 180, Area.Width / Area.Height, Near, Far);

    public bool Sees(int layer) => (Layers >> layer & 1) != 0;

    /// <summary>Returns the place of a world point on the canvas. Z is its distance ahead of the camera; below 0 it is behind the camera.</summary>
    public Vector3 ToScreen(Vector3 point)
    {
        var seen = Vector3.Transform(point, View);
        var place = Area.Centre + new Vector2(seen.X, seen.Y) / MathF.Max(MathF.Abs(seen.Z), 1e-6f) * UnitsPerSlope;
        return new(place, seen.Z);
    }

    /// <summary>Returns the ray from the camera through a point of the canvas.</summary>
    public Ray ToRay(Vector2 point)
    {
        var slope = (point - Area.Centre) / UnitsPerSlope;
        var eye = Node.World;
        Matrix4x4.Invert(View, out var back);
        return new(eye.Translation, Vector3.Normalize(Vector3.TransformNormal(new(slope, 1), back)));
    }

    protected internal override void OnShown() => Scene.ShownCameras.Add(this);

    protected internal override void OnHidden() => Scene.ShownCameras.Remove(this);

    /// <summary>The canvas units between the picture's centre and a point that is one unit aside and one unit ahead of the camera.</summary>
    float UnitsPerSlope => Area.Height / 2 / MathF.Tan(FieldOfView * MathF.PI / 360);

    static Vector3 Axis(Matrix4x4 m, int row) => new(m[row, 0], m[row, 1], m[row, 2]);
}
