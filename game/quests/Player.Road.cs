namespace Gloamhold;

// The road of a new hero: for seven days there is something for coming, there are targets, things for less, and a gift for whoever was at the store.
public sealed partial class Player
{
    public const int RoadDays = 7;

    const int RewardsADay = 6, OffersADay = 5;
    const int Unsold = -1, Sold = 0;
    const ulong RoadOver = 1UL << RoadDays * RewardsADay;
    const uint NoRank = 9_999_999;
    const uint RoadTitle = 1475, RoadText = 1476;

    [Saved("ROHD1")] ulong _uRoadOfHeroData1; // a bit for each reward, and one once the road is over
    [Saved("ROHD3_2")] public RandomData._UINT _uRoadOfHeroData3; // a bit for each gift for a purchase

    [Saved("ROHD2")] readonly ArrayTemplate_INT _arrRoadOfHeroData2 = ArrayTemplate_INT.Of(RoadDays * OffersADay, Unsold); // of each offer, how often he can still take it

    /// <summary>The day of the road on which he is, from 0. Null once they are over, and while nobody knows when he set out.</summary>
    public int? RoadDay => RoadAge is >= 0 and < RoadDays and var day ? day : null;

    /// <summary>When the road ends, by the server's clock.</summary>
    public uint RoadEnd => Calendar.StartOf(Calendar.DayOf(_createTime.data) + RoadDays);

    /// <summary>Something that he has earned on the road waits for him.</summary>
    public bool HasRoadReward => CanTakeRoadGift || Enumerable.Range(0, RoadDay + 1 ?? 0).Any(HasRewardOfRoadDay);

    /// <summary>He was at the store today, and hasn't taken what comes on top of it.</summary>
    public bool CanTakeRoadGift => RoadDay is { } day && !HasHadRoadGift(day) && PurchaseDay == day;

    public bool IsRoadOfHeroData1Got(int day, int index) => (_uRoadOfHeroData1 >> (day * RewardsADay + index) & 1) != 0;

    public void SetRoadOfHeroData1Got(int day, int index) => _uRoadOfHeroData1 |= 1UL << (day * RewardsADay + index);

    /// <summary>How often he can still take an offer; -1 as long as he hasn't.</summary>
    public int GetRoadOfHeroData2Count(int day, int index) => _arrRoadOfHeroData2[day * OffersADay + index];

    public void SetRoadOfHeroData2Count(int day, int index, int count) => _arrRoadOfHeroData2[day * OffersADay + index] = count;

    /// <summary>How far he has come in what a target measures.</summary>
    public uint GetNewPlayer1Value(_eNewPlayerType type) => type switch
    {
        _eNewPlayerType.Layer => GetMaxMapLev(),
        _eNewPlayerType.Level => GetLevel(),
        _eNewPlayerType.Power => GetFightVaule(),
        _eNewPlayerType.Strengthen => (uint)Enumerable.Range(0, (int)UIEquipmentType.eEquipMax).Sum(place => GetEquipmentStrengthen((uint)place)),
        _eNewPlayerType.Tower => _uTowerPVELevMax.data,
        _eNewPlayerType.PVP => _uPVPRankMax.data is not 0 and var rank ? rank : NoRank,
        _eNewPlayerType.Pet => _listPet.Select(static pet => IPlayer.CalaculateFightValue(pet.GetRoleAttr(false), true)).DefaultIfEmpty().Max(),
        _ => 0,
    };

    public bool HasRewardOfRoadDay(int day) => CNewPlayerData1.GetData(day)?.Rewards is { } rewards
        && Enumerable.Range(0, rewards.Length).Any(index => CanTakeRoadReward(day, index, rewards[index]));

    /// <summary>Takes what a day has for coming, which is its first reward, or for a target. False if he hasn't earned it, has had it, or has no room for it, which he is told.</summary>
    public bool TakeRoadReward(int day, int index)
    {
        if (CNewPlayerData1.GetData(day)?.Rewards.ElementAtOrDefault(index) is not { } reward || !CanTakeRoadReward(day, index, reward) || Refuses(reward._items))
            return false;
        SetRoadOfHeroData1Got(day, index);
        TakeGifts(reward._items, nameof(TakeRoadReward));
        return true;
    }

    /// <summary>Takes all that he has earned on the road and has room for. Gives what that was.</summary>
    public List<CItemInfo> TakeRoadRewards()
    {
        var got = new List<CItemInfo>();
        for (int day = 0; day <= RoadDay; day++)
            foreach (var (index, reward) in (CNewPlayerData1.GetData(day)?.Rewards ?? []).Index())
                if (TakeRoadReward(day, index))
                    got.AddRange(reward._items);
        return Joined(got);
    }

    public bool CanTakeRoadReward(int day, int index, CNewPlayerData1.CTarget reward) => day <= RoadDay && IsEarned(day, index, reward);

    /// <summary>Buys one of the offers of a day that has come; each can be had once. If he can't, he is told why, and nothing changes.</summary>
    public bool BuyRoadOffer(int day, int index)
    {
        if (!(day <= RoadDay))
        {
            uiManager.Instance.HintText("@roadGiftGone", bad: true); // the road ended while he looked at it
            return false;
        }
        if (GetRoadOfHeroData2Count(day, index) == Sold || CNewPlayerData2.GetData(day)?._items.ElementAtOrDefault(index) is not { Currency: not 0 } offer)
            return false;
        var item = new Item();
        item.Create(offer._itemID, this);
        return Trade(item, (uint)offer._count.data, offer.Currency, offer._curPrice.data, () => SetRoadOfHeroData2Count(day, index, Sold));
    }

    public bool HasHadRoadGift(int day) => (_uRoadOfHeroData3.data >> day & 1) != 0;

    /// <summary>Takes the gift for today's purchase. False if there is none, or no room for it, which he is told.</summary>
    public bool TakeRoadGift()
    {
        if (!CanTakeRoadGift || CNewPlayerData3.GetData(RoadDay!.Value) is not { } gift || Refuses(gift._items))
            return false;
        _uRoadOfHeroData3.data |= 1u << RoadDay.Value;
        TakeGifts(gift._items, nameof(TakeRoadGift));
        return true;
    }

    /// <summary>Sends him what he has earned and not taken: the gift for a purchase on the day after it, all else when the road is over.</summary>
    public void CheckUnreceiveItem()
    {
        if (PurchaseDay is >= 0 and < RoadDays and var day && day < RoadAge && !HasHadRoadGift(day) && CNewPlayerData3.GetData(day) is { } gift)
        {
            _uRoadOfHeroData3.data |= 1u << day;
            SendMail(_eLocalMailID.RoadOfHeroMin + day, RoadTitle, RoadText, gift._items);
        }
        bool over = RoadAge >= RoadDays;
        if (RoadAge < 0 || over == (_uRoadOfHeroData1 >= RoadOver))
            return;
        _uRoadOfHeroData1 ^= RoadOver; // a clock that was ahead ends no road
        var left = new List<CItemInfo>();
        for (int at = 0; over && at < RoadDays; at++)
            foreach (var (index, reward) in (CNewPlayerData1.GetData(at)?.Rewards ?? []).Index())
                if (IsEarned(at, index, reward))
                {
                    SetRoadOfHeroData1Got(at, index);
                    left.AddRange(reward._items);
                }
        if (left.Count > 0)
            SendMail(_eLocalMailID.RoadOfHeroEnd, RoadTitle, RoadText, left);
    }

    /// <summary>How many midnights have passed since he set out; less than 0 while nobody knows.</summary>
    int RoadAge => GameSwitch._bSwitchRoadOfHero && _createTime.data != 0 && GameApplication.Instance.GetServerTime() != 0 ? (int)GetCreateDurationDays() : -1;

    /// <summary>On which day of the road he was last at the store.</summary>
    int PurchaseDay => (int)(Calendar.DayOf(_uLastIAPTime.data) - Calendar.DayOf(_createTime.data));

    bool IsEarned(int day, int index, CNewPlayerData1.CTarget reward) => !IsRoadOfHeroData1Got(day, index) && reward.CanFinish(GetNewPlayer1Value(reward._type));
}
