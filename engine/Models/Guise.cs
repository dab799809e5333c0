namespace Gloamhold.Engine;

/// <summary>
/// Changes to how a figure is drawn. A figure can have several guises: their tints and alphas multiply, and of the other effects the strongest counts.
/// In <see cref="Rim"/>, <see cref="Flash"/> and <see cref="SeeThrough"/> the colour's alpha is the strength.
/// </summary>
public readonly record struct Guise()
{
    public Colour Tint { get; init; } = Colour.White;

    /// <summary>The opacity, from 0 (invisible) to 1.</summary>
    public float Alpha { get; init; } = 1;

    /// <summary>How far the figure has crumbled away, from 0 (whole) to 1 (gone).</summary>
    public float Dissolve { get; init; }

    /// <summary>How much colour is missing, from 0 (none) to 1 (all).</summary>
    public float Grey { get; init; }

    /// <summary>The colour of the light along the figure's edges.</summary>
    public Colour Rim { get; init; } = Colour.Clear;

    /// <summary>A colour over the whole figure, as when a blow hits it.</summary>
    public Colour Flash { get; init; } = Colour.Clear;

    /// <summary>The colour in which the figure shows through objects in front of it.</summary>
    public Colour SeeThrough { get; init; } = Colour.Clear;

    public Guise CombineWith(Guise other) => new()
    {
        Tint = Tint.Times(other.Tint),
        Alpha = Alpha * other.Alpha,
        Dissolve = MathF.Max(Dissolve, other.Dissolve),
        Grey = MathF.Max(Grey, other.Grey),
        Rim = Stronger(Rim, other.Rim),
        Flash = Stronger(Flash, other.Flash),
        SeeThrough = Stronger(SeeThrough, other.SeeThrough),
    };

    static Colour Stronger(Colour a, Colour b) => b.A > a.A ? b : a;
}
