namespace Gloamhold;

// Whether there is room for what he is to get.
public sealed partial class Player
{
    /// <summary>How many things have found no room. They come as soon as there is some.</summary>
    public int Homeless => _tempPackage.Items.Count(static item => !item.IsEmpty) + _owed.Sum(static thing => SlotsFor(thing.Key, thing.Value));

    /// <summary>The places that gifts fill in a bag, even if they can't join others of their kind. Currencies go into the purse, and pets and the like join him at once.</summary>
    public static int SlotsFor(params IEnumerable<CItemInfo> gifts) => gifts
        .Where(static gift => gift._nItemNum > 0 && !DataManager.Instance().IsReplaceItem(gift._uItemID))
        .Sum(static gift => SlotsFor(gift._uItemID, (uint)gift._nItemNum));

    /// <summary>All of these find a place in his bag.</summary>
    internal bool Fits(params IEnumerable<CItemInfo> gifts) => FreeSlotsFor(gifts) <= _itemPackage.GetEmptySlotAmount();

    /// <summary>They don't, and he is told how many places they need.</summary>
    internal bool Refuses(params IEnumerable<CItemInfo> gifts)
    {
        if (Fits(gifts))
            return false;
        uiManager.Instance.HintText(GameApplication.Instance.Texts.Format("1241", FreeSlotsFor(gifts)), bad: true);
        return true;
    }

    /// <summary>The free places that they need in his bag. What joins a pile of its kind needs none.</summary>
    int FreeSlotsFor(IEnumerable<CItemInfo> gifts) => SlotsFor(gifts.Where(gift => !_itemPackage.HasPileFor(gift._uItemID, gift._nItemNum)));

    static int SlotsFor(uint thing, uint count) => thing > CommonDefine._CalcuteMaxItemID ? DataManager.Instance().GetItemData(thing)?.NeedSlots(count) ?? 0 : 0;
}
