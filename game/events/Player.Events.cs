using System.Numerics;
using static Gloamhold.eEventType;

namespace Gloamhold;

// What events add to the hero's experience and loot, and the rewards for their steps.
public sealed partial class Player
{
    const uint LayerRounding = 10;

    /// <summary>The new year event that the hero takes part in, and his deepest layer when it began for him.</summary>
    [Saved("NewYearID")] public RandomData._UINT _uNewYearID;
    [Saved("NewYearLayer")] public RandomData._UINT _uNewYearLayer;

    /// <summary>The seconds of event bonus that the hero has fetched and not used yet.</summary>
    [Saved] public RandomData._FLOAT _fMultiEventTime;

    /// <summary>When the event of the fetched bonus ends, in server time.</summary>
    [Saved] public RandomData._UINT _uMultiEndTime;

    /// <summary>The steps of each event whose rewards the hero has taken, a bit for each.</summary>
    [Saved("eventsteps")] readonly Dictionary<uint, BigInteger> _eventSteps = [];

    public bool HaveGetReward(uint uEventID, int nIndex) => !(_eventSteps.GetValueOrDefault(uEventID) >> nIndex).IsEven;

    /// <summary>True if the hero has reached a step of an event, and not taken its reward yet.</summary>
    public bool CanGetReward(CEventData data, int nIndex) =>
        !HaveGetReward(data._uID, nIndex) && IsStepVisible(data, nIndex) && IsActive(data) && GetStepProgress(data, nIndex) is var (has, takes) && has >= takes;

    /// <summary>True if the player sees a step. Steps beyond the game's last layer stay hidden; some others appear once the hero has taken enough from the store today.</summary>
    public bool IsStepVisible(CEventData data, int nIndex) => (!data._layerOffset || GetStepLayer(data, nIndex) <= DataManager.Instance().GetGameConfig()._maxMapLevel)
        && data._ListEventReward[nIndex].fAmoutTotal.data is var today
        && (today <= 0 || HaveGetReward(data._uID, nIndex) || GetAllBuyAmout(GameApplication.Instance.GetTodayTime(), uint.MaxValue) >= today);

    /// <summary>Returns the hero's progress in a step of an event, and its target: VIP points from the store during the event, or layers.</summary>
    public (uint Has, uint Takes) GetStepProgress(CEventData data, int nIndex) => data._eEventType == eEventRecharge
        ? ((uint)_ListBuyRecord.Where(record => data._uStartTime <= record._Time && record._Time <= data._uEndTime).Sum(static record => VipPointsFor((uint)record._fAmount)),
            VipPointsFor(1) * (uint)data._ListEventReward[nIndex].fAmout.data)
        : (GetMaxMapLev(), GetStepLayer(data, nIndex));

    /// <summary>Returns the store product that opens the steps of a fund.</summary>
    public static string FundOf(eEventType kind) => kind == eEventLifeLong ? "iap_liftlongfund" : "iap_growthfund";

    /// <summary>True if the hero meets an event's conditions: he has the fund, or has taken enough from the store during a new year event.</summary>
    public bool IsActive(CEventData data) => data._eEventType switch
    {
        eEventNewPlayer or eEventLifeLong => IsBuy(FundOf(data._eEventType)),
        eEventNewYear => GetAllBuyAmout(data._uStartTime, data._uEndTime) >= data._activeRecharge.data,
        _ => true,
    };

    /// <summary>Returns the layer to reach for a step. In some events it counts from the hero's layer when the event began for him, rounded down to tens.</summary>
    public uint GetStepLayer(CEventData data, int nIndex) => (uint)data._ListEventReward[nIndex].fAmout.data + (data._layerOffset ? _uNewYearLayer.data / LayerRounding * LayerRounding : 0);

    public bool HaveEventRewardToGet(eEventType eType) => CurrentEvent(eType) is { } data && Enumerable.Range(0, data._ListEventReward.Count).Any(step => CanGetReward(data, step));

    /// <summary>Takes the reward of a step. Returns false if the hero can't have it or his bag is too full.</summary>
    public bool TakeEventReward(CEventData data, int nIndex)
    {
        if (!CanGetReward(data, nIndex) || Refuses(data._ListEventReward[nIndex]._ListItemInfo))
            return false;
        _eventSteps[data._uID] = _eventSteps.GetValueOrDefault(data._uID) | BigInteger.One << nIndex;
        TakeGifts(data._ListEventReward[nIndex]._ListItemInfo, nameof(TakeEventReward), data._eEventType == eEventRecharge ? GainKind.Bought : GainKind.Promised);
        return true;
    }

    /// <summary>Takes the rewards of all steps reached that fit into the bag, and returns them.</summary>
    public List<CItemInfo> TakeEventRewards(CEventData data) =>
        MergeRewards(data._ListEventReward.Index().Where(step => TakeEventReward(data, step.Index)).SelectMany(static step => step.Item._ListItemInfo).ToArray());

    /// <summary>The seconds for which the fetched bonus still works; 0 once its event is over.</summary>
    public float BonusLeft => FetchedBonus() is null ? 0 : _fMultiEventTime.data;

    /// <summary>Returns the seconds until the hero can fetch an event's bonus again; 0 if he can now.</summary>
    public uint GetBonusWait(CEventData data) => BonusIntervalOf(data) is var (begun, next) && IsMarked(EventBonusMarks + begun / Calendar.Minute) ? next - GameApplication.Instance.GetServerTime() : 0;

    /// <summary>Fetches the bonus of the current event, once in each interval. Seconds left from the last time are kept.</summary>
    public bool FetchBonus(CEventData data)
    {
        if (!IsRunning(data) || GetBonusWait(data) > 0)
            return false;
        _fMultiEventTime.data = BonusLeft + data._nMultiGetTime;
        _uMultiEndTime.data = data._uEndTime;
        TryMark(EventBonusMarks + BonusIntervalOf(data).Begun / Calendar.Minute); // an interval is marked by its first minute
        DataManager.Instance().SaveUserData();
        return true;
    }

    static (uint Begun, uint Next) BonusIntervalOf(CEventData data)
    {
        uint interval = Math.Max(Calendar.Minute, (uint)data._nMultiIntervalTime.data);
        uint begun = data._uStartTime + (GameApplication.Instance.GetServerTime() - data._uStartTime) / interval * interval;
        return (begun, begun + interval);
    }

    /// <summary>The factors for experience and loot on a layer, and the seconds left; 0 seconds if nothing is multiplied.</summary>
    public (int Exp, int Loot, uint Seconds) Bounty
    {
        get
        {
            var bountyEvent = BountyEvent;
            return (1 + ExtraExp(bountyEvent), 1 + ExtraDrops(FetchedBonus()) + ExtraDrops(CurrentEvent(eEventAllDayMulti)),
                bountyEvent is null ? 0 : bountyEvent._eEventType == eEventMulti ? (uint)MathF.Ceiling(_fMultiEventTime) : bountyEvent._uEndTime - GameApplication.Instance.GetServerTime() + 1);
        }
    }

    /// <summary>The event that gives the hero the most experience; null if none does.</summary>
    public CEventData? BountyEvent
    {
        get
        {
            var (fetched, always) = (FetchedBonus(), CurrentEvent(eEventAllDayMulti));
            return fetched is null || ExtraExp(always) > ExtraExp(fetched) ? always : fetched;
        }
    }

    /// <summary>True if an event has something for the hero: a bonus, a reward, a packet, or its best offer if he can pay it; on its last day any offer.</summary>
    public bool HasEventGift(CEventData data) => data._eEventType switch
    {
        eEventMulti => GetBonusWait(data) == 0,
        eEventNewYear or eEventNewPlayer or eEventRecharge => HaveEventRewardToGet(data._eEventType),
        eEventRedPack => GetRedPacks(data) is var packs && packs.ContentsFor(data) is not null && packs.Opened.Contains(null),
        eEventDropItem => data.Deals.Take(data._uEndTime - GameApplication.Instance.GetServerTime() < Calendar.Day ? int.MaxValue : 1).Any(CanTrade),
        _ => false,
    };

    /// <summary>Drops the loot of a beaten monster, with what an event adds. An event that multiplies loot drops all of it again.</summary>
    void DropLoot(MonsterData monster)
    {
        var added = EventDrop(monster);
        Drop();
        OnDropMonsterChip(monster);
        for (int again = ExtraDrops(FetchedBonus()) + ExtraDrops(CurrentEvent(eEventAllDayMulti)); again > 0; again--)
            Drop();

        void Drop()
        {
            if (added is not null)
                OnDropTable(added._uDropTableID, "monster", added._uDisappearTime);
            OnDropTable(monster._idDropTable, "monster");
        }
    }

    /// <summary>Returns how many extra times a monster drops its loot: 1 doubles it.</summary>
    static int ExtraDrops(CEventData? data) => GameApplication.Instance.IsInGame && data is not null ? Math.Max(0, data._nMulitDropItem / 100 - 1) : 0;

    /// <summary>Returns how many extra times the hero gets experience: 1 doubles it.</summary>
    int EventExp() => ExtraExp(BountyEvent);

    static int ExtraExp(CEventData? data) => data is not null && data._nMutliExp > 100 ? data._nMutliExp / 100 : 0;

    /// <summary>The event whose bonus the hero has fetched and not used up.</summary>
    CEventData? FetchedBonus() => _fMultiEventTime.data <= 0 ? null
        : _uMultiEndTime.data == 0 ? CurrentEvent(eEventMulti) : DataManager.Instance().GetCurEvent(eEventMulti, _uMultiEndTime.data);

    static CDropEventItemInfo? EventDrop(MonsterData monster)
    {
        if (!GameApplication.Instance.IsInGame || CurrentEvent(eEventDropItem)?._DropItemInfo is not { } drop)
            return null;
        uint rate = monster._uType switch { 0 => drop._uNormalDropRate, 1 => drop._uElitDropRate, 2 => drop._uBossDropRate, _ => 0 };
        return GameApplication.Instance.GetRandom().Whole(0, ChanceScale) < rate ? drop : null;
    }

    static bool IsRunning(CEventData data) => CurrentEvent(data._eEventType)?._uID == data._uID;

    static CEventData? CurrentEvent(eEventType kind) => DataManager.Instance().GetCurEvent(kind);
}
