namespace Gloamhold.Engine;

/// <summary>The widths of a picture's borders on all four sides.</summary>
readonly record struct Edges(float Left, float Top, float Right, float Bottom)
{
    public Edges(float all) : this(all, all, all, all)
    {
    }

    public static Edges operator *(Edges edges, float scale) =>
        new(MathF.Round(edges.Left * scale), MathF.Round(edges.Top * scale), MathF.Round(edges.Right * scale), MathF.Round(edges.Bottom * scale));
}
