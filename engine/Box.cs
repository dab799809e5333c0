using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>A flat rectangle. On the canvas y points up, on the screen down: X and Y are the corner with the smallest numbers in both.</summary>
public readonly record struct Box(float X, float Y, float Width, float Height)
{
    public float Right => X + Width;
    public float Top => Y + Height;
    public Vector2 Centre => new(X + Width / 2, Y + Height / 2);

    public static Box operator *(Box box, float by) => new(box.X * by, box.Y * by, box.Width * by, box.Height * by);

    public bool Has(Vector2 point) => point.X >= X && point.Y >= Y && point.X < Right && point.Y < Top;

    /// <summary>What both share; empty if they do not touch.</summary>
    public Box And(Box other)
    {
        float x = MathF.Max(X, other.X), y = MathF.Max(Y, other.Y);
        return new(x, y, MathF.Max(0, MathF.Min(Right, other.Right) - x), MathF.Max(0, MathF.Min(Top, other.Top) - y));
    }
}
