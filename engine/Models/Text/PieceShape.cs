/*
 * Describes a shape as a kind with numbers and builds its Solid on demand, fine or coarse. Kinds
 * is the table against which ModelReader checks a line, and Build has the matching case for each
 * kind, so a new kind needs an entry in both. Build itself checks no sizes, points or segments.
 */
using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>The shape of a piece, without its place and colours.</summary>
/// <param name="Size">The width, height and depth; for "cut" the thickness, and for "tube" the widths of both ends.</param>
sealed record PieceShape(string Kind, IReadOnlyList<float> Size, IReadOnlyList<Vector3> Points, IReadOnlyDictionary<string, float> Options)
{
    /// <summary>
    /// ModelReader keeps "seg" between 1 and this number.
    /// </summary>
    public const int MaxSegments = 64;

    /// <summary>The kinds of shapes, each with the options that it allows and the number of points that it needs.</summary>
    public static readonly IReadOnlyDictionary<string, (string[] Options, int Points)> Kinds = new Dictionary<string, (string[], int)>
    {
        ["box"] = (["taper", "bevel"], 0),
        ["soft"] = (["taper", "round", "seg"], 0),
        ["ball"] = (["taper", "seg"], 0),
        ["dome"] = (["taper", "cutoff", "seg"], 0),
        ["cyl"] = (["taper", "bevel", "seg"], 0),
        ["cone"] = (["taper", "bevel", "seg"], 0),
        ["ring"] = (["seg"], 0),
        ["gem"] = (["seg"], 0),
        ["roof"] = (["taper"], 0),
        ["cut"] = (["edge"], 3),
        ["spin"] = (["seg"], 2),
        ["tube"] = (["seg", "flat"], 2),
    };

    public Solid Build(bool coarse)
    {
        var size = new Vector3(GetSize(0), GetSize(1), GetSize(2));
        float longest = MathF.Max(size.X, MathF.Max(size.Y, size.Z));
        // A coarse shape below .16 loses its bevel, even one that its line asks for.
        float taper = Option("taper", 1), bevel = coarse && longest < .16f ? 0 : Option("bevel", .16f);
        // Detail follows the longest side: at .2 a coarse shape gets 2 steps and 6 sides, a fine
        // one 3 steps and 8 sides.
        int steps = coarse ? longest > .3f ? 3 : longest > .09f ? 2 : 1 : longest > .34f ? 4 : longest > .14f ? 3 : 2;
        int sides = coarse ? longest > .3f ? 8 : 6 : longest > .3f ? 12 : 8;
        return Kind switch
        {
            "box" => Solid.Box(size, taper, bevel),
            "soft" => Solid.Ball(size, taper, round: Option("round", 3.2f), Seg(steps)),
            "ball" => Solid.Ball(size, taper, round: 2, Seg(steps)),
            "dome" => Solid.Ball(size, taper, round: 2, Seg(Math.Max(2, steps)), cut: Option("cutoff", .5f)),
            "cyl" => Solid.Cylinder(size, taper, bevel * .8f, Seg(sides)),
            "cone" => Solid.Cylinder(size, Option("taper", 0), coarse ? 0 : bevel * .6f, Seg(Math.Min(sides, longest > .3f ? 10 : 7))),
            "ring" => Solid.Ring(size, Seg(coarse ? 10 : 14), sides: coarse ? 4 : 6),
            "gem" => Solid.Gem(size, Seg(6)),
            "roof" => Solid.Roof(size, taper),
            "cut" => Solid.Cut(size.X, GetFlatPoints(), Option("edge", .85f)),
            "spin" => Solid.Spin(GetFlatPoints(), Seg(coarse ? 8 : 10)),
            "tube" => Solid.Tube(size.X, size.Y, Points, Seg(coarse ? 5 : 6), Option("flat", 1), bends: coarse ? 2 : 3),
            _ => throw new InvalidOperationException($"There is no shape \"{Kind}\"."),
        };

        // A given "seg" wins over the computed detail and loses its fraction. Coarse shapes stop
        // at 8, so "seg 12" gives 12 or 8.
        int Seg(int otherwise) => Options.TryGetValue("seg", out float given) ? coarse ? Math.Min((int)given, 8) : (int)given : otherwise;
    }

    float Option(string name, float defaultValue) => Options.GetValueOrDefault(name, defaultValue);

    /// <summary>
    /// The last number stands in for missing ones: "box .2" is a cube, and "box .2 .1" has the size
    /// .2, .1, .1. A "spin" without sizes gets 0.
    /// </summary>
    float GetSize(int i) => Size.Count == 0 ? 0 : Size[Math.Min(i, Size.Count - 1)];

    /// <summary>
    /// "cut" and "spin" are drawn in a plane, so the z of their points is ignored.
    /// </summary>
    Vector2[] GetFlatPoints() => [.. Points.Select(p => new Vector2(p.X, p.Y))];
}
