namespace Gloamhold;

/// <summary>A step of an event: the target to reach, and its reward.</summary>
public sealed class CEventReward
{
    public RandomData._FLOAT fAmout;

    /// <summary>What the hero has to take from the store in a day before he sees the step, in dollars; 0 to show it always.</summary>
    public RandomData._FLOAT fAmoutTotal;

    public readonly List<CItemInfo> _ListItemInfo = [];
}
