namespace Gloamhold.Engine;

/// <summary>One motion of a model, with the calls it makes on the way.</summary>
public sealed record Clip
{
    public required string Name { get; init; }

    /// <summary>Its length in seconds.</summary>
    public required float Length { get; init; }

    public bool Loops { get; init; }

    /// <summary>It keeps its last frame; other clips that do not loop go back to the last one that does.</summary>
    public bool Holds { get; init; }

    /// <summary>In the order of their times.</summary>
    public required IReadOnlyList<ClipEvent> Events { get; init; }

    internal Track[] Tracks { get; init; } = [];

    /// <summary>When it first calls a name, or null if it never does.</summary>
    public float? TimeOf(string call)
    {
        foreach (var said in Events)
            if (said.Name == call)
                return said.Time;
        return null;
    }
}
