namespace Gloamhold;

/// <summary>A list of items from which the player has to choose one.</summary>
/// <param name="Title">The title, as a text or its id.</param>
/// <param name="EmptyText">The text for an empty list, or its id.</param>
/// <param name="GetItems">Returns the items. Called after each change, because an item may expire while the player chooses.</param>
public sealed record ItemChoice(string Title, string EmptyText, Func<IEnumerable<Item>> GetItems, Action<Item> Chosen)
{
    /// <summary>Returns the text about an item; null to show its power.</summary>
    public Func<Item, string>? Describe { get; init; }

    /// <summary>Returns how much stronger or weaker an item would make the hero; null to show nothing.</summary>
    public Func<Item, long>? GetPowerGain { get; init; }

    /// <summary>Returns whether the hero can have an item already; null if he can have all.</summary>
    public Func<Item, bool>? CanChoose { get; init; }
}
