namespace Gloamhold;

/// <summary>Things out of which the player shall choose one.</summary>
/// <param name="Title">What for, as a text.</param>
/// <param name="Empty">What is told if there is none.</param>
/// <param name="Things">Asked anew whenever something has changed: one of them may perish while he chooses.</param>
public sealed record Pick(string Title, string Empty, Func<IEnumerable<Item>> Things, Action<Item> Chosen)
{
    /// <summary>What matters here about a thing; else how strong it is.</summary>
    public Func<Item, string>? About { get; init; }

    /// <summary>How much stronger or weaker the hero would be with it; null if that isn't the question.</summary>
    public Func<Item, long>? Gain { get; init; }

    /// <summary>Whether he can have it already; null if he can have all.</summary>
    public Func<Item, bool>? Allows { get; init; }
}
