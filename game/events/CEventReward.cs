namespace Gloamhold;

/// <summary>A step of an event: what it takes, and what it gives.</summary>
public sealed class CEventReward
{
    public RandomData._FLOAT fAmout;

    /// <summary>It is kept from whoever hasn't taken as much from the store on that day, in dollars.</summary>
    public RandomData._FLOAT fAmoutTotal;

    public readonly List<CItemInfo> _ListItemInfo = [];
}
