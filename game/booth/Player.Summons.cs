using static Gloamhold.eEventType;

namespace Gloamhold;

// What comes out of the gloam for soul beads, the chests that fill meanwhile, and the shop where souls are worth something.
public sealed partial class Player
{
    /// <summary>Summons that he still has today, and those for a film.</summary>
    [Saved("callst")] public RandomData._INT _nCallSlotTime;
    [Saved("adcallslot")] public RandomData._INT _nCallSlotVideoTime;

    /// <summary>Summons in all, those that count for the next chests, and the chests that he has opened.</summary>
    [Saved("callTimes")] public RandomData._UINT _callTimes;
    [Saved("callTimesLeft")] public RandomData._UINT _callTimesLeft;
    [Saved("callBox")] public RandomData._UINT _callBoxTimes;

    /// <summary>What he has taken from the shop of the summons, and how often.</summary>
    [Saved("callshop")] public readonly Dictionary<uint, uint> _arrCallShopItem = [];

    /// <summary>He has been deep enough for the gate to open.</summary>
    public bool CanSummon => GameSwitch._bSwitchCallSlot && GetMaxMapLev() >= DataManager.Instance().GetGameConfig()._UnLockCall.data;

    /// <summary>Summons that he can still have today for watching a film.</summary>
    public int VideosForSummons => GameSwitch._nCallSlotVideoTime > 0 ? _nCallSlotVideoTime.data : 0;

    /// <summary>The chest that opens next.</summary>
    public int NextCallBox => (int)(_callBoxTimes.data % (uint)Math.Max(1, DataManager.Instance()._arrCallBoxData.Count));

    /// <summary>He has looked at the gate since the game began, and knows of the summons for films.</summary>
    public bool HasSeenGate { get; set; }

    /// <summary>A chest there is open, or a film brings a summon.</summary>
    public bool HasSummonGift => CanOpenCallBox(NextCallBox) || CanSummon && VideosForSummons > 0 && !HasSeenGate;

    /// <summary>Summons until a soul gem comes for sure, that one included; 0 if none does.</summary>
    public int SummonsToSoulGem => GameSwitch._nCallSlotMustGet is > 0 and var every ? every - (int)(_callTimes.data % (uint)every) : 0;

    /// <summary>The soul beads for one summon or for ten.</summary>
    public static int GetSummonPrice(int times)
    {
        var config = DataManager.Instance().GetGameConfig();
        return DataManager.Instance().GetEventPrice(eEventCallSlot, (times == 1 ? config._OneCallBead : config._TenCallBead).data);
    }

    /// <summary>Why he can't summon now, as a text's id; null if he can.</summary>
    public string? WhyNotSummon(int times) =>
        WhyNotCall(times) ?? (_nCallSlotTime.data < times ? "1693" : GetSoulBead() < GetSummonPrice(times) ? LackOf(Resource.SoulBeads) : null);

    /// <summary>Summons once or ten times. Null, and nothing has changed, if he can't.</summary>
    public List<Item>? Summon(int times)
    {
        if (times is not (1 or 10) || WhyNotSummon(times) is not null || !Pay(Resource.SoulBeads, GetSummonPrice(times), nameof(Summon)))
            return null;
        return Call(times);
    }

    /// <summary>Summons once for a film that he has watched.</summary>
    public List<Item>? SummonForVideo()
    {
        if (VideosForSummons <= 0 || WhyNotCall(1) is not null)
            return null;
        _nCallSlotVideoTime.data--;
        return Call(1);
    }

    /// <summary>Why nothing can come to him, whoever pays.</summary>
    public string? WhyNotCall(int times) => !GameSwitch._bSwitchCallSlot || !DataManager.Instance()._arrCallData.Exists(static row => row._right > 0) ? "1271"
        : _itemPackage.GetEmptySlotAmount() < times ? "1064"
        : null;

    List<Item> Call(int times)
    {
        var came = new List<Item>();
        for (int i = 0; i < times; i++)
        {
            bool sure = SummonsToSoulGem == 1 && _callTimesLeft.data >= 1;
            var row = sure ? null : Lot.Draw(DataManager.Instance()._arrCallData, static row => row._right);
            came.Add(TakePrize(row?._itemID ?? Resource.SoulGems, row?._count ?? 1, nameof(Summon)));
            _callTimes.data++;
            _callTimesLeft.data++;
        }
        _nCallSlotTime.data -= times;
        Did(Deed.Summoned);
        return came;
    }

    public bool CanOpenCallBox(int box) => box == NextCallBox && DataManager.Instance().GetCallBoxData(box) is { } data && _callTimesLeft.data >= data.id;

    /// <summary>Opens the next chest; after the last one the row begins anew. Null, and nothing has changed, if it is still shut or there is no room.</summary>
    public List<CItemInfo>? OpenCallBox(int box)
    {
        if (!CanOpenCallBox(box))
            return null;
        var data = DataManager.Instance().GetCallBoxData(box)!;
        List<CItemInfo> gifts = [.. data._items.Where(static gift => gift._uItemID != 0)];
        if (Refuses(gifts))
            return null;
        if (box == DataManager.Instance()._arrCallBoxData.Count - 1)
            _callTimesLeft.data -= data.id;
        _callBoxTimes.data++;
        TakeGifts(gifts, nameof(OpenCallBox));
        return gifts;
    }

    /// <summary>What he can still have in the shop of the summons.</summary>
    public IEnumerable<CallShopData> GetCallWares() => DataManager.Instance()._arrCallShopData.Where(IsForSale);

    /// <summary>How often he can still have one of which there are only so many.</summary>
    public long GetCallWaresLeft(CallShopData ware) => ware._buyTimes - (long)_arrCallShopItem.GetValueOrDefault(ware._itemID);

    /// <summary>Buys there. If that can't be he is told why, and nothing changes.</summary>
    public bool BuyCallWare(CallShopData ware)
    {
        var goods = new CItemInfo(ware._itemID, ware._count);
        if (!IsForSale(ware) || Refuses(goods) || !Pay(ware._idExchange, ware._countExchange.data, nameof(BuyCallWare)))
            return false;
        if (ware._buyTimes > 0)
            _arrCallShopItem[ware._itemID] = _arrCallShopItem.GetValueOrDefault(ware._itemID) + 1;
        TakeGift(goods, nameof(BuyCallWare));
        return true;
    }

    /// <summary>Nobody pays for a second one of what he can only have once, nor with money that there is none of.</summary>
    bool IsForSale(CallShopData ware) => ware._minMapLv <= GetMaxMapLev() && GetMaxMapLev() <= ware._maxMapLv
        && (ware._buyTimes == 0 || GetCallWaresLeft(ware) > 0)
        && GetPurse(ware._idExchange) is not null && !DataManager.Instance().HaveGetItem(ware._itemID);
}
