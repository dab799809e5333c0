namespace Gloamhold.Engine;

/// <summary>A model as its text describes it: parts with pieces on them, sockets, clips. It never changes, so any thread may read it.</summary>
public sealed class Model
{
    public required string Name { get; init; }

    /// <summary>The skeleton; the first part is the root, and every part comes after its parent.</summary>
    public required IReadOnlyList<Part> Parts { get; init; }

    public required IReadOnlyDictionary<string, Socket> Sockets { get; init; }

    public required IReadOnlyDictionary<string, Clip> Clips { get; init; }

    /// <summary>What it wears by itself, by socket.</summary>
    public required IReadOnlyDictionary<string, string> Wears { get; init; }

    /// <summary>What its clips play by number, and at which socket.</summary>
    public IReadOnlyDictionary<int, (string Effect, string Socket)> Effects { get; init; } = new Dictionary<int, (string, string)>();

    /// <summary>What the game wants to know of it, word by word as its text says it. The engine makes nothing of it.</summary>
    public IReadOnlyDictionary<string, string[]> Notes { get; init; } = new Dictionary<string, string[]>();

    public float Scale { get; init; } = 1;

    internal IReadOnlyList<Piece> Pieces { get; init; } = [];

    /// <summary>Parts of its wearer that it covers.</summary>
    internal IReadOnlyList<string> Hides { get; init; } = [];
}
