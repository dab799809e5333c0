using static Gloamhold.eRoleAttr;

namespace Gloamhold;

// Sorting the hero's package, which is his bag followed by the storage.
public sealed partial class ItemPackage
{
    const int BagSize = CommonDefine._packageSize, StorageSize = CommonDefine._storeSize;
    const uint IdsPerSort = 1000; // ids that differ only in their last three digits are of one sort

    /// <summary>The attributes that jewels give, in the order in which jewels are sorted.</summary>
    internal static readonly eRoleAttr[] JewelAttributes = [eRAAttackVal, eRAMagicVal, eRAHpVal, eRAPiercingForce];

    /// <summary>Joins stacks and sorts the items by kind, the best first.</summary>
    /// <param name="bItempackage">True for the bag, false for the storage.</param>
    public void Cleanup(bool bItempackage)
    {
        var (first, count) = bItempackage ? (0, BagSize) : (BagSize, StorageSize);
        for (int i = first; i < first + count; i++)
            for (int k = i + 1; k < first + count && !_arrItem[i].IsEmpty; k++)
                Stack(_arrItem[k], _arrItem[i]);
        _arrItem[first..(first + count)].OrderBy(SortKeyOf).ToArray().CopyTo(_arrItem, first);
    }

    /// <summary>Moves consumables from the storage into the bag before a run, and sorts the bag.</summary>
    public void ReadyForExplore()
    {
        for (int i = BagSize; i < BagSize + StorageSize; i++)
            if (_arrItem[i]._itemData is { _type: eItemType.eItemTypeConsume, TurnsIntoOther: false } && !TakeOver(this, i, first: 0, count: BagSize))
                break;
        Cleanup(bItempackage: true);
    }

    /// <summary>Moves items from the bag into the storage after a run, as far as they belong there, and sorts the bag.</summary>
    public void CleanupToStorepackage()
    {
        for (int i = 0; i < BagSize; i++)
            if (_arrItem[i]._itemData is { _bSaveLib: true } && !TakeOver(this, i, first: BagSize, count: StorageSize))
                break;
        Cleanup(bItempackage: true);
    }

    /// <summary>Moves an item from any package into the open slots of a range: first onto stacks of its kind, then into the first free slot.</summary>
    /// <returns>False if some of it had no room and stayed where it was.</returns>
    public bool TakeOver(ItemPackage from, int slot, int first, int count)
    {
        var item = from._arrItem[slot];
        int free = -1;
        for (int i = first; i < first + count && !item.IsEmpty; i++)
            if (_arrOpen[i] && _arrItem[i].IsEmpty)
                free = free < 0 ? i : free;
            else if (_arrOpen[i])
                Stack(item, _arrItem[i]);
        if (item.IsEmpty)
            return true;
        if (free < 0)
            return false;
        (from._arrItem[slot], _arrItem[free]) = (_arrItem[free], item);
        return true;
    }

    /// <summary>Moves as many items as fit from one stack to another, if they are the same.</summary>
    static void Stack(Item from, Item to)
    {
        if (from.IsEmpty || from._idData != to._idData || from._uDisappearTime != to._uDisappearTime || to._itemData is not { } data || data._uOverlayCnt <= to._uOverlayCnt)
            return;
        uint moved = Math.Min(data._uOverlayCnt - to._uOverlayCnt, from._uOverlayCnt);
        to._uOverlayCnt += moved;
        to._nEquitLock |= from._nEquitLock; // if one of the stacks was locked, the joined one is
        from._uOverlayCnt -= moved;
        if (from._uOverlayCnt == 0)
            from.Clear();
    }

    static (bool, uint, int, float, uint, long) SortKeyOf(Item item)
    {
        int attribute = item._itemData?.isGem() == true ? Array.FindIndex(JewelAttributes, kind => item._itemData._attrBase._arrAttrVal[(int)kind] > 0) : 0;
        float worth = item._itemData?.isGem() == true && attribute >= 0 ? item._itemData._attrBase._arrAttrVal[(int)JewelAttributes[attribute]] : 0;
        return (item.IsEmpty, item._idData / IdsPerSort, attribute, -worth, item._idData, -(long)IPlayer.CalaculateFightValue(item._itemAttr, bEquipment: true));
    }
}
