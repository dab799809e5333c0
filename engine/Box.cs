using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>A rectangle. X and Y are its corner with the smallest coordinates: the lower left one on the canvas, where y points up, the upper left one on the screen.</summary>
public readonly record struct Box(float X, float Y, float Width, float Height)
{
    public float Right => X + Width;
    public float Top => Y + Height;
    public Vector2 Centre => new(X + Width / 2, Y + Height / 2);

    public static Box operator *(Box box, float by) => new(box.X * by, box.Y * by, box.Width * by, box.Height * by);

    public bool Has(Vector2 point) => point.X >= X && point.Y >= Y && point.X < Right && point.Y < Top;

    public Box Intersect(Box other)
    {
        float x = MathF.Max(X, other.X), y = MathF.Max(Y, other.Y);
        return new(x, y, MathF.Max(0, MathF.Min(Right, other.Right) - x), MathF.Max(0, MathF.Min(Top, other.Top) - y));
    }
}
