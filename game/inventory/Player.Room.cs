namespace Gloamhold;

// Whether there is room for what he is to get.
public sealed partial class Player
{
    /// <summary>The places in a bag that gifts fill, even if they can't join others of their kind. Currencies go into the purse.</summary>
    public static int SlotsFor(params IEnumerable<CItemInfo> gifts) => gifts
        .Where(static gift => gift is { _uItemID: > CommonDefine._CalcuteMaxItemID, _nItemNum: > 0 })
        .Sum(static gift => DataManager.Instance().GetItemData(gift._uItemID)?.NeedSlots((uint)gift._nItemNum) ?? 0);

    /// <summary>Those of his gifts that need a place in his bag when he takes them: pets and the like join him at once.</summary>
    internal static IEnumerable<CItemInfo> ForBag(params IEnumerable<CItemInfo> gifts) => gifts.Where(static gift => !DataManager.Instance().IsReplaceItem(gift._uItemID));

    /// <summary>All of them find a place in his bag.</summary>
    internal bool HasPlaceFor(params IEnumerable<CItemInfo> gifts) => SlotsFor(gifts) <= _itemPackage.GetEmptySlotAmount();

    /// <summary>How many things have found no room. They come as soon as there is some.</summary>
    public int Homeless => _tempPackage.Items.Count(static item => !item.IsEmpty) + SlotsFor(_owed.Select(static thing => new CItemInfo(thing.Key, (int)Math.Min(int.MaxValue, thing.Value))));

    /// <summary>All of them find room, in his bag or in the one for what doesn't fit there.</summary>
    internal bool HasRoomFor(params IEnumerable<CItemInfo> gifts) => SlotsFor(gifts) <= _itemPackage.GetEmptySlotAmount() + _tempPackage.GetEmptySlotAmount();

    /// <summary>All of them find room in his bag; if they don't, he is told how much they need.</summary>
    internal bool HasSlotsFor(params IEnumerable<CItemInfo> gifts)
    {
        if (SlotsFor(gifts) is var slots && slots <= _itemPackage.GetEmptySlotAmount())
            return true;
        uiManager.Instance.HintText(GameApplication.Instance.Texts.Format("1241", slots), bad: true);
        return false;
    }
}
