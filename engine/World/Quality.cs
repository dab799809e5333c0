namespace Gloamhold.Engine;

/// <summary>How much care goes into the picture of the world.</summary>
/// <param name="Name">What settings call it.</param>
/// <param name="SmoothEdges">Anti-aliasing, if the window was opened with it.</param>
/// <param name="FarModels">Models of fewer triangles.</param>
/// <param name="Gloss">Metal and ice shine.</param>
/// <param name="CastShadows">True shadows of figures and props; soft round ones otherwise.</param>
/// <param name="Scale">How large the world is drawn, as a part of the window; then it is stretched. The interface stays sharp.</param>
public sealed record Quality(string Name, bool SmoothEdges, bool FarModels, bool Gloss, bool CastShadows, float Scale)
{
    public const float LeastScale = .5f;

    public static readonly Quality Fantastic = new("Fantastic", SmoothEdges: true, FarModels: false, Gloss: true, CastShadows: true, Scale: 1);
    public static readonly Quality Good = new("Good", SmoothEdges: true, FarModels: true, Gloss: false, CastShadows: true, Scale: .6f);
    public static readonly Quality Fastest = new("Fastest", SmoothEdges: false, FarModels: true, Gloss: false, CastShadows: false, Scale: LeastScale);

    public static readonly IReadOnlyList<Quality> All = [Fantastic, Good, Fastest];

    /// <summary>The quality of that name; an unknown one gives the best.</summary>
    public static Quality Named(string name) => All.FirstOrDefault(quality => quality.Name == name) ?? Fantastic;
}
