namespace Gloamhold.Engine;

/// <summary>A quality level for drawing the world.</summary>
/// <param name="Name">The name under which settings store the level.</param>
/// <param name="SmoothEdges">Anti-aliasing, if the window was opened with it.</param>
/// <param name="Gloss">Lets metal and ice shine.</param>
/// <param name="CastShadows">Draws the real shadows of figures and props instead of soft round ones.</param>
/// <param name="Scale">The resolution of the world relative to the window's. The interface always has full resolution.</param>
public sealed record Quality(string Name, bool SmoothEdges, bool SimpleModels, bool Gloss, bool CastShadows, float Scale)
{
    public const float LeastScale = .5f;

    public static readonly Quality Fantastic = new("Fantastic", SmoothEdges: true, SimpleModels: false, Gloss: true, CastShadows: true, Scale: 1);
    public static readonly Quality Good = new("Good", SmoothEdges: true, SimpleModels: true, Gloss: false, CastShadows: true, Scale: .6f);
    public static readonly Quality Fastest = new("Fastest", SmoothEdges: false, SimpleModels: true, Gloss: false, CastShadows: false, Scale: LeastScale);

    public static readonly IReadOnlyList<Quality> All = [Fantastic, Good, Fastest];

    /// <summary>Returns the quality level with this name, or the best one if the name is unknown.</summary>
    public static Quality Named(string name) => All.FirstOrDefault(quality => quality.Name == name) ?? Fantastic;
}
