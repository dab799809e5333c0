namespace Gloamhold;

/// <summary>The prizes for the damage in one fight against a boss that all heroes fight together. The lowest step comes first.</summary>
/// <param name="stepList">The steps as the server sends them: each with its number, least and most damage, item ids and counts.</param>
public sealed class FightPrizes(string stepList)
{
    public IReadOnlyList<(long Least, long Most, CItemInfo[] Items)> Steps { get; } =
        [.. ServerLists.Entries(stepList, 3).Select(static entry => (ServerLists.Number(entry[1]), ServerLists.Number(entry[2]), ServerLists.Items(entry[3..])))];

    /// <summary>Returns the index of the step that this damage reaches; -1 for none.</summary>
    public int StepFor(long damage) => damage < 1 ? -1 : Steps.ToList().FindIndex(prize => prize.Least <= damage && damage <= prize.Most);
}
