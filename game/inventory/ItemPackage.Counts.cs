namespace Gloamhold;

// Counts and marks of the items in the bag and the storage.
public sealed partial class ItemPackage
{
    /// <summary>Returns the number of filled slots.</summary>
    /// <param name="bItemPackage">True for the bag, false for the storage.</param>
    /// <param name="bIncludeConsumeType">True to count consumables too.</param>
    public uint GetFillItemSlotAmount(bool bItemPackage, bool bIncludeConsumeType)
    {
        var (first, count) = bItemPackage ? (0, BagSize) : (BagSize, StorageSize);
        return (uint)_arrItem.Skip(first).Take(count).Count(item => item._itemData is { } data && (bIncludeConsumeType || data._type != eItemType.eItemTypeConsume));
    }

    /// <summary>Returns the number of jewels of a kind, both loose and in gear.</summary>
    public uint GetGemNumByID(uint gemid)
    {
        uint count = 0;
        foreach (var item in _arrItem)
        {
            count += item._idData == gemid ? item._uOverlayCnt : 0;
            for (int socket = 0; socket < Item.MaxSockets; socket++)
                count += item._arrGem[socket] == gemid ? 1u : 0;
        }
        return count;
    }

    public void SetSeen()
    {
        foreach (var item in _arrItem)
            item.IsNew = false;
    }

    public void ClearSelectStatus()
    {
        foreach (var item in _arrItem)
            item._bSelect = false;
    }
}
