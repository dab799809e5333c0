namespace Gloamhold;

/// <summary>What an event gives for the things that monsters leave during it.</summary>
public sealed class CEventDropItemReward
{
    /// <summary>How often.</summary>
    public RandomData._INT _nExChangeNum;
    public required CItemInfo _RequireItemInfo;
    public readonly List<CItemInfo> _ListItemInfo = [];
}
