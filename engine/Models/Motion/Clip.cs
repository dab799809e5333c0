namespace Gloamhold.Engine;

/// <summary>An animation of a model, with its events.</summary>
public sealed record Clip
{
    public required string Name { get; init; }

    /// <summary>The length in seconds.</summary>
    public required float Length { get; init; }

    public bool Loops { get; init; }

    /// <summary>True if the clip stays at its last frame. Other clips that don't loop are followed by the last loop.</summary>
    public bool Holds { get; init; }

    /// <summary>The events of the clip, ordered by time.</summary>
    public required IReadOnlyList<ClipEvent> Events { get; init; }

    internal Track[] Tracks { get; init; } = [];

    /// <summary>Returns the time of the first event with a name, in seconds, or null if there is none.</summary>
    public float? TimeOf(string name)
    {
        foreach (var clipEvent in Events)
            if (clipEvent.Name == name)
                return clipEvent.Time;
        return null;
    }
}
