namespace Gloamhold.Engine;

/// <summary>A width or height: a share of the parent's, plus some units. Layouts write "120", "*" (all of it), "*-40" or "50%".</summary>
public readonly record struct Length(float Units, float Share = 0)
{
    /// <summary>As long as the parent.</summary>
    public static readonly Length Full = new(Units: 0, Share: 1);

    public static implicit operator Length(float units) => new(units);

    public float Of(float parent) => Units + Share * parent;

    public static bool TryParse(ReadOnlySpan<char> text, out Length length)
    {
        float share = 0, units = 0;
        bool good;
        if (text.StartsWith("*"))
            (share, good) = (1, text.Length == 1 || AssetNumber.TryRead(text[1..], out units));
        else if (text.EndsWith("%"))
        {
            good = AssetNumber.TryRead(text[..^1], out share);
            share /= 100;
        }
        else
            good = AssetNumber.TryRead(text, out units);
        length = new(units, share);
        return good;
    }
}
