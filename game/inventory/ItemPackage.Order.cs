using static Gloamhold.eRoleAttr;

namespace Gloamhold;

// The hero's own package: the bag, and the storage behind it.
public sealed partial class ItemPackage
{
    const int Bag = CommonDefine._packageSize, Storage = CommonDefine._storeSize;
    const uint Related = 1000; // ids that begin alike are of one sort

    /// <summary>What jewels are good for, in the order in which they lie.</summary>
    internal static readonly eRoleAttr[] JewelValues = [eRAAttackVal, eRAMagicVal, eRAHpVal, eRAPiercingForce];

    /// <summary>Puts stacks together and everything in order: by kind, the best first.</summary>
    /// <param name="bItempackage">The bag, not the storage.</param>
    public void Cleanup(bool bItempackage)
    {
        var (first, count) = bItempackage ? (0, Bag) : (Bag, Storage);
        for (int i = first; i < first + count; i++)
            for (int k = i + 1; k < first + count && !_arrItem[i].IsEmpty; k++)
                Stack(_arrItem[k], _arrItem[i]);
        _arrItem[first..(first + count)].OrderBy(Order).ToArray().CopyTo(_arrItem, first);
    }

    /// <summary>Before a way down: takes along what can be used there. It lies in order at once, or the first find would change what lies at hand.</summary>
    public void ReadyForExplore()
    {
        for (int i = Bag; i < Bag + Storage; i++)
            if (_arrItem[i]._itemData is { _type: eItemType.eItemTypeConsume, IsWrapped: false } && !TakeOver(this, i, 0, Bag))
                break;
        Cleanup(true);
    }

    /// <summary>Back home: puts away what need not be carried about.</summary>
    public void CleanupToStorepackage()
    {
        for (int i = 0; i < Bag; i++)
            if (_arrItem[i]._itemData is { _bSaveLib: true } && !TakeOver(this, i, Bag, Storage))
                break;
        Cleanup(true);
    }

    /// <summary>Takes a thing from a place of any package into the open ones of a range: onto stacks of its kind, then into the first free one.</summary>
    /// <returns>False if some of it found no room and stays where it was.</returns>
    public bool TakeOver(ItemPackage from, int place, int first, int count)
    {
        var item = from._arrItem[place];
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
        (from._arrItem[place], _arrItem[free]) = (_arrItem[free], item);
        return true;
    }

    /// <summary>Moves as many from one stack to another as it can take, if they are the same.</summary>
    static void Stack(Item from, Item to)
    {
        if (from.IsEmpty || from._idData != to._idData || from._uDisappearTime != to._uDisappearTime || to._itemData is not { } data || data._uOverlayCnt <= to._uOverlayCnt)
            return;
        uint moved = Math.Min(data._uOverlayCnt - to._uOverlayCnt, from._uOverlayCnt);
        to._uOverlayCnt += moved;
        to._nEquitLock |= from._nEquitLock; // better too careful than sold
        from._uOverlayCnt -= moved;
        if (from._uOverlayCnt == 0)
            from.Clear();
    }

    static (bool, uint, int, float, uint, long) Order(Item item)
    {
        int jewel = item._itemData?.isGem() == true ? Array.FindIndex(JewelValues, kind => item._itemData._attrBase._arrAttrVal[(int)kind] > 0) : 0;
        float worth = item._itemData?.isGem() == true && jewel >= 0 ? item._itemData._attrBase._arrAttrVal[(int)JewelValues[jewel]] : 0;
        return (item.IsEmpty, item._idData / Related, jewel, -worth, item._idData, -(long)IPlayer.CalaculateFightValue(item._itemAttr, true));
    }
}
