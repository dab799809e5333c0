namespace Gloamhold;

// Checks whether the hero has room for new items.
public sealed partial class Player
{
    /// <summary>The number of slots that the hero lacks for items that wait for room.</summary>
    public int SlotsMissing => _tempPackage.Items.Count(static item => !item.IsEmpty) + _owed.Sum(static thing => SlotsFor(thing.Key, thing.Value));

    /// <summary>Returns the slots that rewards fill in a bag without stacks to join. Currencies, pets and the like need none.</summary>
    public static int SlotsFor(params IEnumerable<CItemInfo> gifts) => gifts
        .Where(static gift => gift._nItemNum > 0 && !DataManager.Instance().IsReplaceItem(gift._uItemID))
        .Sum(static gift => SlotsFor(gift._uItemID, (uint)gift._nItemNum));

    /// <summary>True if the bag has room for all of these rewards.</summary>
    internal bool Fits(params IEnumerable<CItemInfo> gifts) => FreeSlotsFor(gifts) <= _itemPackage.GetEmptySlotAmount();

    /// <summary>True if the bag has no room for these rewards. The player is then told how many slots they need.</summary>
    internal bool Refuses(params IEnumerable<CItemInfo> gifts)
    {
        if (Fits(gifts))
            return false;
        uiManager.Instance.HintText(GameApplication.Instance.Texts.Format("1241", FreeSlotsFor(gifts)), bad: true);
        return true;
    }

    /// <summary>Returns the free slots that rewards need in the bag. Those that fit onto a stack need none.</summary>
    int FreeSlotsFor(IEnumerable<CItemInfo> gifts) => SlotsFor(gifts.Where(gift => !_itemPackage.HasStackFor(gift._uItemID, gift._nItemNum)));

    static int SlotsFor(uint thing, uint count) => thing > CommonDefine._CalcuteMaxItemID ? DataManager.Instance().GetItemData(thing)?.NeedSlots(count) ?? 0 : 0;
}
