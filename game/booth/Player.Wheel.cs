using static Gloamhold.eEventType;

namespace Gloamhold;

// Madam Maybe's wheel. All that a go brings is his before the pointer moves; the window only shows it.
public sealed partial class Player
{
    const int Triple = 3;

    /// <summary>What he still has today: free turns, new prizes for nothing, and turns for a film.</summary>
    [Saved] public RandomData._UINT _uFreeSlotTimes;
    [Saved("slotref")] public RandomData._INT _nSlotRefreshTime;
    [Saved("adSlot")] public RandomData._INT _adSlotTimes;

    /// <summary>Turns of the wheel that cost him nothing today.</summary>
    public uint GetTotalFreeSlotTime() => _uFreeSlotTimes.data + _uVIPFreeSlotTimes.data;

    /// <summary>Turns that he has paid with gems.</summary>
    [Saved] public RandomData._UINT _uGemSlotTimes;

    [Saved("slotData")] SlotRewardData? _slotRewardData;

    /// <summary>Turns, and new prizes, that he can still have today for watching a film.</summary>
    public int VideosForWheel => GameSwitch._adSlotTimes > 0 ? _adSlotTimes.data : 0;

    public int VideosForRedraws => GameSwitch._nSlotRefreshTime > 0 ? _nSlotRefreshTime.data : 0;

    /// <summary>The next single turn costs him a film.</summary>
    public bool IsFilmNextOnWheel => GetTotalFreeSlotTime() == 0 && VideosForWheel > 0;

    /// <summary>Something waits in the booth that costs nothing.</summary>
    public bool HasLuckGift => HasWheelGift || HasSummonGift || CanDrawArtifacts && IsArtifactDrawFree;

    /// <summary>He has looked at the wheel since the game began, and knows of the turns for films.</summary>
    public bool HasSeenWheel { get; set; }

    public bool HasWheelGift => GetTotalFreeSlotTime() > 0 || VideosForWheel > 0 && !HasSeenWheel;

    uint WheelLayer => Math.Max(1, GetMaxMapLev());

    /// <summary>The prizes that lie on the wheel now; null while nobody knows the time.</summary>
    public SlotRewardData? GetWheel() =>
        _slotRewardData is { } set && set.Suits(WheelLayer) && set.GetTimeLeft(GameApplication.Instance.GetServerTime()) > 0 ? set : RedrawWheel();

    /// <summary>Lays out new prizes. The way to the big one goes on.</summary>
    public SlotRewardData? RedrawWheel()
    {
        if (SlotRewardData.Random(WheelLayer) is not { } fresh)
            return null;
        fresh._uSlotTime.data = _slotRewardData?._uSlotTime.data ?? 0;
        _slotRewardData = fresh;
        DataManager.Instance().SaveUserData();
        return fresh;
    }

    /// <summary>The gems for new prizes.</summary>
    public static int RedrawPrice => DataManager.Instance().GetEventPrice(eEventSlot, DataManager.Instance().GetGameConfig()._slotRefreshGem.data);

    /// <summary>Has new prizes laid out for gems.</summary>
    /// <param name="agreed">The price that he was told: a feast may have ended since.</param>
    public void BuyRedraw(int agreed)
    {
        if (GetWheel() is not null && Pay(Math.Min(agreed, RedrawPrice), nameof(BuyRedraw)))
            RedrawWheel();
    }

    public void RedrawForVideo()
    {
        if (VideosForRedraws > 0 && RedrawWheel() is not null)
            _nSlotRefreshTime.data--;
    }

    /// <param name="turns">1 or 3; three together cost less.</param>
    public SpinBill GetSpinBill(int turns)
    {
        var config = DataManager.Instance().GetGameConfig();
        int one = DataManager.Instance().GetEventPrice(eEventSlot, config._slot1NeedGem.data);
        int all = turns == 1 ? one : DataManager.Instance().GetEventPrice(eEventSlot, config._slot3NeedGem.data);
        int free = (int)Math.Min(turns, GetTotalFreeSlotTime()), rest = Math.Max(0, all - one * free);
        return new(free, rest, rest > 0 ? turns - free : 0);
    }

    /// <summary>Why he can't turn the wheel now, as a text's id; null if he can.</summary>
    public string? WhyNotSpin(int turns)
    {
        var bill = GetSpinBill(turns);
        return WhyNotTurn(turns)
            ?? (bill.Paid > 0 && _uRefreshTimes[(int)_eRefreshType.Slot] < (turns == Triple ? Triple : bill.Paid) ? "1693"
            : GetSlotTicket() < bill.Tickets ? LackOf(Resource.SlotTickets)
            : null);
    }

    /// <summary>Turns the wheel once or three times. Null, and nothing has changed, if he can't.</summary>
    /// <returns>Where the pointer stops, and what he has got there.</returns>
    public List<(int Place, Item Prize)>? Spin(int turns)
    {
        if (turns is not (1 or Triple) || WhyNotSpin(turns) is not null || !Settle(GetSpinBill(turns)))
            return null;
        return Turn(turns);
    }

    /// <summary>Turns the wheel once for a film that he has watched.</summary>
    public List<(int Place, Item Prize)>? SpinForVideo()
    {
        if (VideosForWheel <= 0 || WhyNotTurn(1) is not null)
            return null;
        _adSlotTimes.data--;
        return Turn(1);
    }

    /// <summary>Why the wheel can't turn for him, whoever pays.</summary>
    public string? WhyNotTurn(int turns) => GetWheel() is null ? "@wheelAsleep" : _itemPackage.GetEmptySlotAmount() < turns ? "1064" : null;

    List<(int Place, Item Prize)> Turn(int turns)
    {
        var wheel = GetWheel()!;
        var stops = new List<(int Place, Item Prize)>();
        for (int turn = 0; turn < turns; turn++)
        {
            int place = wheel.Draw([.. stops.Select(static stop => stop.Place)]);
            wheel.Count();
            stops.Add((place, TakePrize(wheel._arrItemID[place], wheel._arrAmount[place], nameof(Spin))));
        }
        Did(Deed.SpunWheel, turns);
        return stops;
    }

    /// <summary>Gives him wheel tickets for gems, one for one. False if he has too few.</summary>
    public bool BuySlotTickets(int count)
    {
        if (count < 1 || !Pay(count, nameof(BuySlotTickets)))
            return false;
        GetReward(Resource.SlotTickets, count, nameof(BuySlotTickets), GainKind.Promised);
        return true;
    }

    bool Settle(SpinBill bill)
    {
        if (!Pay(Resource.SlotTickets, bill.Tickets, nameof(Spin)))
            return false;
        uint service = Math.Min(_uVIPFreeSlotTimes.data, (uint)bill.Free);
        _uVIPFreeSlotTimes.data -= service;
        _uFreeSlotTimes.data -= (uint)bill.Free - service;
        _uGemSlotTimes.data += (uint)bill.Paid;
        _uRefreshTimes[(int)_eRefreshType.Slot] -= bill.Paid;
        return true;
    }
}
