namespace Gloamhold;

// What lies in the hero's bag and storage.
public sealed partial class ItemPackage
{
    /// <summary>How many places are taken.</summary>
    /// <param name="bItemPackage">In the bag, not in the storage.</param>
    /// <param name="bIncludeConsumeType">What can be used up counts too.</param>
    public uint GetFillItemSlotAmount(bool bItemPackage, bool bIncludeConsumeType)
    {
        var (first, count) = bItemPackage ? (0, Bag) : (Bag, Storage);
        return (uint)_arrItem.Skip(first).Take(count).Count(item => item._itemData is { } data && (bIncludeConsumeType || data._type != eItemType.eItemTypeConsume));
    }

    /// <summary>How many jewels of a kind lie here, loose or in gear.</summary>
    public uint GetGemNumByID(uint gemid)
    {
        uint count = 0;
        foreach (var item in _arrItem)
        {
            count += item._idData == gemid ? item._uOverlayCnt : 0;
            for (int socket = 0; socket < Item.Sockets; socket++)
                count += item._arrGem[socket] == gemid ? 1u : 0;
        }
        return count;
    }

    /// <summary>He has seen all that lies here: nothing is new any more.</summary>
    public void SetSeen()
    {
        foreach (var item in _arrItem)
            item.IsNew = false;
    }

    /// <summary>Nothing is selected any more.</summary>
    public void ClearSelectStatus()
    {
        foreach (var item in _arrItem)
            item._bSelect = false;
    }
}
