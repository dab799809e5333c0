namespace Gloamhold;

// The road is the first week of a new hero. Each day has a reward for playing, targets, discounts, and a gift for a store pack.
public sealed partial class Player
{
    public const int RoadDays = 7;

    const int RewardsADay = 6, OffersADay = 5;
    const int Unsold = -1, Sold = 0;
    const ulong RoadOver = 1UL << RoadDays * RewardsADay;
    const uint NoRank = 9_999_999;
    const uint RoadTitle = 1475, RoadText = 1476;

    [Saved("ROHD1")] ulong _uRoadOfHeroData1; // a bit for each reward taken, and one for the end of the road
    [Saved("ROHD3_2")] public RandomData._UINT _uRoadOfHeroData3; // a bit for each day whose store gift was taken

    [Saved("ROHD2")] readonly ArrayTemplate_INT _arrRoadOfHeroData2 = ArrayTemplate_INT.Of(RoadDays * OffersADay, Unsold); // for each offer, 0 if it is sold

    /// <summary>The hero's day on the road, from 0; null after its end, and until the server has said when he was created.</summary>
    public int? RoadDay => DaysOnRoad is >= 0 and < RoadDays and var day ? day : null;

    /// <summary>When the road ends, in server time.</summary>
    public uint RoadEnd => Calendar.StartOf(Calendar.DayOf(_createTime.data) + RoadDays);

    public bool HasRoadReward => CanTakeRoadGift || Enumerable.Range(0, RoadDay + 1 ?? 0).Any(HasRewardOfRoadDay);

    /// <summary>True if the hero has taken a store pack today, but not yet the gift for it.</summary>
    public bool CanTakeRoadGift => RoadDay is { } day && !HasHadRoadGift(day) && PurchaseDay == day;

    public bool IsRoadOfHeroData1Got(int day, int index) => (_uRoadOfHeroData1 >> (day * RewardsADay + index) & 1) != 0;

    public void SetRoadOfHeroData1Got(int day, int index) => _uRoadOfHeroData1 |= 1UL << (day * RewardsADay + index);

    /// <summary>Returns 0 if the hero has bought an offer, and -1 if not.</summary>
    public int GetRoadOfHeroData2Count(int day, int index) => _arrRoadOfHeroData2[day * OffersADay + index];

    public void SetRoadOfHeroData2Count(int day, int index, int count) => _arrRoadOfHeroData2[day * OffersADay + index] = count;

    /// <summary>Returns the hero's value for a type of target.</summary>
    public uint GetNewPlayer1Value(_eNewPlayerType type) => type switch
    {
        _eNewPlayerType.Layer => GetMaxMapLev(),
        _eNewPlayerType.Level => GetLevel(),
        _eNewPlayerType.Power => GetFightVaule(),
        _eNewPlayerType.Strengthen => (uint)Enumerable.Range(0, (int)UIEquipmentType.eEquipMax).Sum(place => GetEquipmentStrengthen((uint)place)),
        _eNewPlayerType.Tower => _uTowerPVELevMax.data,
        _eNewPlayerType.PVP => _uPVPRankMax.data is not 0 and var rank ? rank : NoRank,
        _eNewPlayerType.Pet => _listPet.Select(static pet => IPlayer.CalaculateFightValue(pet.GetRoleAttr(JustCurrentStar: false), bEquipment: true)).DefaultIfEmpty().Max(),
        _ => 0,
    };

    public bool HasRewardOfRoadDay(int day) => CNewPlayerData1.GetData(day)?.Rewards is { } rewards
        && Enumerable.Range(0, rewards.Length).Any(index => CanTakeRoadReward(day, index, rewards[index]));

    /// <summary>Takes a reward of a day: index 0 is for playing, the others are for targets. Returns false if the hero can't have it or his bag is too full.</summary>
    public bool TakeRoadReward(int day, int index)
    {
        if (CNewPlayerData1.GetData(day)?.Rewards.ElementAtOrDefault(index) is not { } reward || !CanTakeRoadReward(day, index, reward) || Refuses(reward._items))
            return false;
        SetRoadOfHeroData1Got(day, index);
        TakeGifts(reward._items, nameof(TakeRoadReward));
        return true;
    }

    /// <summary>Takes all earned rewards that fit into the bag, and returns them.</summary>
    public List<CItemInfo> TakeRoadRewards()
    {
        var got = new List<CItemInfo>();
        for (int day = 0; day <= RoadDay; day++)
            foreach (var (index, reward) in (CNewPlayerData1.GetData(day)?.Rewards ?? []).Index())
                if (TakeRoadReward(day, index))
                    got.AddRange(reward._items);
        return MergeRewards(got);
    }

    public bool CanTakeRoadReward(int day, int index, CNewPlayerData1.CTarget reward) => day <= RoadDay && IsEarned(day, index, reward);

    /// <summary>Buys an offer of a day that has begun. Each can be bought once. Returns false if that is impossible.</summary>
    public bool BuyRoadOffer(int day, int index)
    {
        if (!(day <= RoadDay))
        {
            uiManager.Instance.HintText("@roadGiftGone", bad: true); // the road ended while the window was open
            return false;
        }
        if (GetRoadOfHeroData2Count(day, index) == Sold || CNewPlayerData2.GetData(day)?._items.ElementAtOrDefault(index) is not { Currency: not 0 } offer)
            return false;
        var item = new Item();
        item.Create(offer._itemID, this);
        return Trade(item, (uint)offer._count.data, offer.Currency, offer._curPrice.data, () => SetRoadOfHeroData2Count(day, index, Sold));
    }

    public bool HasHadRoadGift(int day) => (_uRoadOfHeroData3.data >> day & 1) != 0;

    /// <summary>Takes the gift for today's store pack. Returns false if there is none or the bag is too full.</summary>
    public bool TakeRoadGift()
    {
        if (!CanTakeRoadGift || CNewPlayerData3.GetData(RoadDay!.Value) is not { } gift || Refuses(gift._items))
            return false;
        _uRoadOfHeroData3.data |= 1u << RoadDay.Value;
        TakeGifts(gift._items, nameof(TakeRoadGift));
        return true;
    }

    /// <summary>Mails rewards that the hero has earned but not taken: the gift for a store pack on a later day, all others at the end of the road.</summary>
    public void CheckUnreceiveItem()
    {
        if (PurchaseDay is >= 0 and < RoadDays and var day && day < DaysOnRoad && !HasHadRoadGift(day) && CNewPlayerData3.GetData(day) is { } gift)
        {
            _uRoadOfHeroData3.data |= 1u << day;
            SendMail(_eLocalMailID.RoadOfHeroMin + day, RoadTitle, RoadText, gift._items);
        }
        bool over = DaysOnRoad >= RoadDays;
        if (DaysOnRoad < 0 || over == (_uRoadOfHeroData1 >= RoadOver))
            return;
        _uRoadOfHeroData1 ^= RoadOver; // also clears the bit again: a clock that was ahead doesn't end the road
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

    /// <summary>The number of midnights since the hero was created; -1 while that is unknown.</summary>
    int DaysOnRoad => GameSwitch._bSwitchRoadOfHero && _createTime.data != 0 && GameApplication.Instance.GetServerTime() != 0 ? (int)GetCreateDurationDays() : -1;

    /// <summary>The day of the road on which the hero last took a store pack.</summary>
    int PurchaseDay => (int)(Calendar.DayOf(_uLastIAPTime.data) - Calendar.DayOf(_createTime.data));

    bool IsEarned(int day, int index, CNewPlayerData1.CTarget reward) => !IsRoadOfHeroData1Got(day, index) && reward.CanFinish(GetNewPlayer1Value(reward._type));
}
