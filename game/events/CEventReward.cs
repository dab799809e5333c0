namespace Gloamhold;

/// <summary>A step of an event: what it takes, and what it gives.</summary>
public sealed class CEventReward
{
    public RandomData._FLOAT fAmout;
    public readonly List<CItemInfo> _ListItemInfo = [];
}
