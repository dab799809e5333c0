namespace Gloamhold;

/// <summary>A step of an event: what it takes, and its reward.</summary>
public sealed class CEventReward
{
    public RandomData._FLOAT fAmout;

    /// <summary>The step is hidden until the hero has taken as much from the store today, in dollars.</summary>
    public RandomData._FLOAT fAmoutTotal;

    public readonly List<CItemInfo> _ListItemInfo = [];
}
