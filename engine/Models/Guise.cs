namespace Gloamhold.Engine;

/// <summary>
/// How a figure looks different from its model. Several can be on at once: tints and alphas multiply, of the rest the strongest shows.
/// In <see cref="Rim"/>, <see cref="Flash"/> and <see cref="SeeThrough"/> the colour's alpha is the strength.
/// </summary>
public readonly record struct Guise()
{
    public Colour Tint { get; init; } = Colour.White;

    /// <summary>From 0, not seen, to 1.</summary>
    public float Alpha { get; init; } = 1;

    /// <summary>From 0, whole, to 1, crumbled away.</summary>
    public float Dissolve { get; init; }

    /// <summary>From 0, all colours, to 1, none.</summary>
    public float Grey { get; init; }

    /// <summary>Light along its edges.</summary>
    public Colour Rim { get; init; } = Colour.Clear;

    /// <summary>A colour over all of it, as when it is hit.</summary>
    public Colour Flash { get; init; } = Colour.Clear;

    /// <summary>The colour in which it shows through what stands before it.</summary>
    public Colour SeeThrough { get; init; } = Colour.Clear;

    public Guise And(Guise other) => new()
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
