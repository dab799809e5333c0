using static Gloamhold.eEventType;

namespace Gloamhold;

// Madam Maybe's wheel. The hero has his prizes before the hand moves; the window only shows them.
public sealed partial class Player
{
    const int Triple = 3;

    /// <summary>The number of free turns left today, of films for new prizes, and of films for turns.</summary>
    [Saved] public RandomData._UINT _uFreeSlotTimes;
    [Saved("slotref")] public RandomData._INT _nSlotRefreshTime;
    [Saved("adSlot")] public RandomData._INT _adSlotTimes;

    /// <summary>Returns the free turns left today, including those of the VIP service.</summary>
    public uint GetTotalFreeSlotTime() => _uFreeSlotTimes.data + _uVIPFreeSlotTimes.data;

    /// <summary>The number of turns paid with tickets.</summary>
    [Saved] public RandomData._UINT _uGemSlotTimes;

    [Saved("slotData")] SlotRewardData? _slotRewardData;

    /// <summary>The number of turns left today for watching a film.</summary>
    public int VideosForWheel => GameSwitch._adSlotTimes > 0 ? _adSlotTimes.data : 0;

    public int VideosForRedraws => GameSwitch._nSlotRefreshTime > 0 ? _nSlotRefreshTime.data : 0;

    /// <summary>True if the next single turn costs a film.</summary>
    public bool IsFilmNextOnWheel => GetTotalFreeSlotTime() == 0 && VideosForWheel > 0;

    /// <summary>True if something in the booth is free now.</summary>
    public bool HasFreeDraw => HasWheelGift || HasSummonGift || CanDrawArtifacts && IsArtifactDrawFree;

    /// <summary>True if the player has opened the wheel since the game started, and so has seen that films pay for turns.</summary>
    public bool HasSeenWheel { get; set; }

    public bool HasWheelGift => GetTotalFreeSlotTime() > 0 || VideosForWheel > 0 && !HasSeenWheel;

    uint LayerForWheel => Math.Max(1, GetMaxMapLev());

    /// <summary>Returns the prizes on the wheel, after replacing outdated ones; null if the server time is unknown.</summary>
    public SlotRewardData? GetWheel() =>
        _slotRewardData is { } set && set.SuitsLayer(LayerForWheel) && set.GetTimeLeft(GameApplication.Instance.GetServerTime()) > 0 ? set : RedrawWheel();

    /// <summary>Replaces the prizes. The count towards the guaranteed big prize goes on.</summary>
    public SlotRewardData? RedrawWheel()
    {
        if (SlotRewardData.Random(LayerForWheel) is not { } fresh)
            return null;
        fresh._uSlotTime.data = _slotRewardData?._uSlotTime.data ?? 0;
        _slotRewardData = fresh;
        DataManager.Instance().SaveUserData();
        return fresh;
    }

    /// <summary>The price for new prizes, in gems.</summary>
    public static int RedrawPrice => DataManager.Instance().GetEventPrice(eEventSlot, DataManager.Instance().GetGameConfig()._slotRefreshGem.data);

    /// <param name="shownPrice">The price that the player was shown. He never pays more, even if an event has ended since.</param>
    public void BuyRedraw(int shownPrice)
    {
        if (GetWheel() is not null && Pay(Math.Min(shownPrice, RedrawPrice), nameof(BuyRedraw)))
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
        int singlePrice = DataManager.Instance().GetEventPrice(eEventSlot, config._slot1NeedGem.data);
        int fullPrice = turns == 1 ? singlePrice : DataManager.Instance().GetEventPrice(eEventSlot, config._slot3NeedGem.data);
        int free = (int)Math.Min(turns, GetTotalFreeSlotTime()), tickets = Math.Max(0, fullPrice - singlePrice * free);
        return new(free, tickets, tickets > 0 ? turns - free : 0);
    }

    /// <summary>Returns the text id of the reason why the hero can't turn the wheel now; null if he can.</summary>
    public string? WhyNotSpin(int turns)
    {
        var bill = GetSpinBill(turns); // only paid turns have a daily limit, but three turns at once need three of it
        return WhyNotSpinFree(turns)
            ?? (bill.PaidTurns > 0 && _uRefreshTimes[(int)_eRefreshType.Slot] < (turns == Triple ? Triple : bill.PaidTurns) ? "1693"
            : GetSlotTicket() < bill.Tickets ? MissingMessage(Resource.SlotTickets)
            : null);
    }

    /// <summary>Turns the wheel once or three times. Returns null and changes nothing if the hero can't.</summary>
    /// <returns>For each turn, the place where the hand stops and the prize.</returns>
    public List<(int Place, Item Prize)>? Spin(int turns)
    {
        if (turns is not (1 or Triple) || WhyNotSpin(turns) is not null || !PaySpins(GetSpinBill(turns)))
            return null;
        return SpinWheel(turns);
    }

    /// <summary>Turns the wheel once, after the player has watched a film for it.</summary>
    public List<(int Place, Item Prize)>? SpinForVideo()
    {
        if (VideosForWheel <= 0 || WhyNotSpinFree(1) is not null)
            return null;
        _adSlotTimes.data--;
        return SpinWheel(1);
    }

    /// <summary>Returns the text id of the reason why even a free turn is impossible; null if there is none.</summary>
    public string? WhyNotSpinFree(int turns) => GetWheel() is null ? "@wheelAsleep" : _itemPackage.GetEmptySlotAmount() < turns ? "1064" : null;

    List<(int Place, Item Prize)> SpinWheel(int turns)
    {
        var wheel = GetWheel()!;
        var stops = new List<(int Place, Item Prize)>();
        for (int turn = 0; turn < turns; turn++)
        {
            int place = wheel.DrawPlace([.. stops.Select(static stop => stop.Place)]);
            wheel.CountTurn();
            stops.Add((place, TakePrize(wheel._arrItemID[place], wheel._arrAmount[place], nameof(Spin))));
        }
        Did(Deed.SpunWheel, turns);
        return stops;
    }

    /// <summary>Buys wheel tickets, one for each gem. Returns false if the hero has too few gems.</summary>
    public bool BuySlotTickets(int count)
    {
        if (count < 1 || !Pay(count, nameof(BuySlotTickets)))
            return false;
        GetReward(Resource.SlotTickets, count, nameof(BuySlotTickets), GainKind.Promised);
        return true;
    }

    bool PaySpins(SpinBill bill)
    {
        if (!Pay(Resource.SlotTickets, bill.Tickets, nameof(Spin)))
            return false;
        uint service = Math.Min(_uVIPFreeSlotTimes.data, (uint)bill.FreeTurns);
        _uVIPFreeSlotTimes.data -= service;
        _uFreeSlotTimes.data -= (uint)bill.FreeTurns - service;
        _uGemSlotTimes.data += (uint)bill.PaidTurns;
        _uRefreshTimes[(int)_eRefreshType.Slot] -= bill.PaidTurns;
        return true;
    }
}
