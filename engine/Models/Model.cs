namespace Gloamhold.Engine;

/// <summary>A model as its text describes it: parts with pieces, sockets and clips. It never changes, so any thread may read it.</summary>
public sealed class Model
{
    public required string Name { get; init; }

    /// <summary>The skeleton; the first part is the root, and every part comes after its parent.</summary>
    public required IReadOnlyList<Part> Parts { get; init; }

    public required IReadOnlyDictionary<string, Socket> Sockets { get; init; }

    public required IReadOnlyDictionary<string, Clip> Clips { get; init; }

    /// <summary>The items that the model wears by default, by socket.</summary>
    public required IReadOnlyDictionary<string, string> DefaultItems { get; init; }

    /// <summary>The effects that the model's clips play, by number, each with its socket.</summary>
    public IReadOnlyDictionary<int, (string Effect, string Socket)> Effects { get; init; } = new Dictionary<int, (string, string)>();

    /// <summary>The words of the "note" lines in the model's text, by their first word. Only the game uses them, not the engine.</summary>
    public IReadOnlyDictionary<string, string[]> Notes { get; init; } = new Dictionary<string, string[]>();

    public float Scale { get; init; } = 1;

    internal IReadOnlyList<Piece> Pieces { get; init; } = [];

    /// <summary>The parts of the wearer that are hidden while this model is worn.</summary>
    internal IReadOnlyList<string> HiddenWearerParts { get; init; } = [];
}
