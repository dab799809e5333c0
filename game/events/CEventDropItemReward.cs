namespace Gloamhold;

/// <summary>An offer of an event: rewards for items that monsters drop during it.</summary>
public sealed class CEventDropItemReward
{
    /// <summary>How often the hero can take the offer.</summary>
    public RandomData._INT _nExChangeNum;
    public required CItemInfo _RequireItemInfo;
    public readonly List<CItemInfo> _ListItemInfo = [];
}
