using System.Numerics;
using static Gloamhold.eEventType;

namespace Gloamhold;

// What events add to what he gains from a fight, and what they give him step by step.
public sealed partial class Player
{
    const uint Decade = 10; // layers

    /// <summary>The event of the new year that he takes part in, and how deep he had come when it met him.</summary>
    [Saved("NewYearID")] public RandomData._UINT _uNewYearID;
    [Saved("NewYearLayer")] public RandomData._UINT _uNewYearLayer;

    /// <summary>Seconds of an event's bonus that he has fetched and not used yet.</summary>
    [Saved] public RandomData._FLOAT _fMultiEventTime;

    /// <summary>When that event ends.</summary>
    [Saved] public RandomData._UINT _uMultiEndTime;

    /// <summary>The steps of each event whose gifts he has taken, a bit for each.</summary>
    [Saved("eventsteps")] readonly Dictionary<uint, BigInteger> _eventSteps = [];

    public bool HaveGetReward(uint uEventID, int nIndex) => !(_eventSteps.GetValueOrDefault(uEventID) >> nIndex).IsEven;

    /// <summary>He has done what a step of an event takes, and not taken its gifts yet.</summary>
    public bool CanGetReward(CEventData data, int nIndex) =>
        !HaveGetReward(data._uID, nIndex) && IsToldOf(data, nIndex) && IsActive(data) && GetWay(data, nIndex) is var (has, takes) && has >= takes;

    /// <summary>Some steps are a surprise for whoever has taken much from the store today. No step leads below the last layer.</summary>
    public bool IsToldOf(CEventData data, int nIndex) => (!data._layerOffset || GetStepLayer(data, nIndex) <= DataManager.Instance().GetGameConfig()._maxMapLevel)
        && data._ListEventReward[nIndex].fAmoutTotal.data is var today
        && (today <= 0 || HaveGetReward(data._uID, nIndex) || GetAllBuyAmout(GameApplication.Instance.GetTodayTime(), uint.MaxValue) >= today);

    /// <summary>What a step of an event takes, and how much of it he has: VIP points from the store while it goes on, or layers.</summary>
    public (uint Has, uint Takes) GetWay(CEventData data, int nIndex) => data._eEventType == eEventRecharge
        ? ((uint)_ListBuyRecord.Where(record => data._uStartTime <= record._Time && record._Time <= data._uEndTime).Sum(static record => PointsFor((uint)record._fAmount)),
            PointsFor(1) * (uint)data._ListEventReward[nIndex].fAmout.data)
        : (GetMaxMapLev(), GetStepLayer(data, nIndex));

    /// <summary>The product that opens the steps of one of the two events that never end.</summary>
    public static string FundOf(eEventType kind) => kind == eEventLifeLong ? "iap_liftlongfund" : "iap_growthfund";

    /// <summary>He has done what it takes to have anything of an event. A fund pays only whoever has it, and a new year may ask him to take something from the store first.</summary>
    public bool IsActive(CEventData data) => data._eEventType switch
    {
        eEventNewPlayer or eEventLifeLong => IsBuy(FundOf(data._eEventType)),
        eEventNewYear => GetAllBuyAmout(data._uStartTime, data._uEndTime) >= data._activeRecharge.data,
        _ => true,
    };

    /// <summary>The layer that a step of such an event takes. It may count from the ten layers among which the event met him.</summary>
    public uint GetStepLayer(CEventData data, int nIndex) => (uint)data._ListEventReward[nIndex].fAmout.data + (data._layerOffset ? _uNewYearLayer.data / Decade * Decade : 0);

    /// <summary>Gifts of the event of this kind wait for him.</summary>
    public bool HaveEventRewardToGet(eEventType eType) => Running(eType) is { } data && Enumerable.Range(0, data._ListEventReward.Count).Any(step => CanGetReward(data, step));

    /// <summary>Takes the gifts of a step. False if he can't, or his bag is too full, which he is told.</summary>
    public bool TakeEventReward(CEventData data, int nIndex)
    {
        if (!CanGetReward(data, nIndex) || Refuses(data._ListEventReward[nIndex]._ListItemInfo))
            return false;
        _eventSteps[data._uID] = _eventSteps.GetValueOrDefault(data._uID) | BigInteger.One << nIndex;
        TakeGifts(data._ListEventReward[nIndex]._ListItemInfo, nameof(TakeEventReward), data._eEventType == eEventRecharge ? GainKind.Bought : GainKind.Promised);
        return true;
    }

    /// <summary>Takes the gifts of all steps that he has reached and has room for. Gives what that was.</summary>
    public List<CItemInfo> TakeEventRewards(CEventData data) =>
        Joined(data._ListEventReward.Index().Where(step => TakeEventReward(data, step.Index)).SelectMany(static step => step.Item._ListItemInfo).ToArray());

    /// <summary>Seconds for which the bonus that he has fetched still works; 0 once its event is over.</summary>
    public float BonusLeft => FetchedBonus() is null ? 0 : _fMultiEventTime.data;

    /// <summary>Seconds until he can fetch the bonus of an event again; 0 if he can now.</summary>
    public uint GetBonusWait(CEventData data) => TurnOf(data) is var (begun, next) && Had(Soups + begun / Calendar.Minute) ? next - GameApplication.Instance.GetServerTime() : 0;

    /// <summary>Fetches the bonus of the event that goes on, once in each of its turns. What he has left of it stays.</summary>
    public bool FetchBonus(CEventData data)
    {
        if (!IsOn(data) || GetBonusWait(data) > 0)
            return false;
        _fMultiEventTime.data = BonusLeft + data._nMultiGetTime;
        _uMultiEndTime.data = data._uEndTime;
        IsFirst(Soups + TurnOf(data).Begun / Calendar.Minute);
        DataManager.Instance().SaveUserData();
        return true;
    }

    static (uint Begun, uint Next) TurnOf(CEventData data)
    {
        uint turn = Math.Max(Calendar.Minute, (uint)data._nMultiIntervalTime.data);
        uint begun = data._uStartTime + (GameApplication.Instance.GetServerTime() - data._uStartTime) / turn * turn;
        return (begun, begun + turn);
    }

    /// <summary>How many times over he learns and finds on a layer, and for how many seconds more; 0 if nothing is multiplied.</summary>
    public (int Exp, int Loot, uint Seconds) Bounty
    {
        get
        {
            var feast = BountyFeast;
            return (1 + ExpAgain(feast), 1 + Again(FetchedBonus()) + Again(Running(eEventAllDayMulti)),
                feast is null ? 0 : feast._eEventType == eEventMulti ? (uint)MathF.Ceiling(_fMultiEventTime) : feast._uEndTime - GameApplication.Instance.GetServerTime() + 1);
        }
    }

    /// <summary>The feast to which he owes most of that: the one from which he learns more.</summary>
    public CEventData? BountyFeast
    {
        get
        {
            var (fetched, always) = (FetchedBonus(), Running(eEventAllDayMulti));
            return fetched is null || ExpAgain(always) > ExpAgain(fetched) ? always : fetched;
        }
    }

    /// <summary>Something of an event waits for him: its bonus, or the first and best of all that it gives for finds; on its last day anything.</summary>
    public bool HasWaiting(CEventData data) => data._eEventType switch
    {
        eEventMulti => GetBonusWait(data) == 0,
        eEventNewYear or eEventNewPlayer or eEventRecharge => HaveEventRewardToGet(data._eEventType),
        eEventRedPack => GetRedPacks(data) is var packs && packs.Layer(data) is not null && packs.Opened.Contains(null),
        eEventDropItem => data.Deals.Take(data._uEndTime - GameApplication.Instance.GetServerTime() < Calendar.Day ? int.MaxValue : 1).Any(CanTrade),
        _ => false,
    };

    /// <summary>What a beaten monster leaves: what an event adds, and its own. While loot is multiplied it leaves all of that again.</summary>
    void DropLoot(MonsterData monster)
    {
        var added = EventDrop(monster);
        Drop();
        OnDropMonsterChip(monster);
        for (int again = Again(FetchedBonus()) + Again(Running(eEventAllDayMulti)); again > 0; again--)
            Drop();

        void Drop()
        {
            if (added is not null)
                OnDropTable(added._uDropTableID, "monster", added._uDisappearTime);
            OnDropTable(monster._idDropTable, "monster");
        }
    }

    /// <summary>How often a monster leaves its loot again.</summary>
    static int Again(CEventData? data) => GameApplication.Instance.IsInGame && data is not null ? Math.Max(0, data._nMulitDropItem / 100 - 1) : 0;

    /// <summary>How many times more an event lets him learn.</summary>
    int EventExp() => ExpAgain(BountyFeast);

    static int ExpAgain(CEventData? data) => data is not null && data._nMutliExp > 100 ? data._nMutliExp / 100 : 0;

    /// <summary>The event whose bonus he has fetched and not used up.</summary>
    CEventData? FetchedBonus() => _fMultiEventTime.data <= 0 ? null
        : _uMultiEndTime.data == 0 ? Running(eEventMulti) : DataManager.Instance().GetCurEvent(eEventMulti, _uMultiEndTime.data);

    static CDropEventItemInfo? EventDrop(MonsterData monster)
    {
        if (!GameApplication.Instance.IsInGame || Running(eEventDropItem)?._DropItemInfo is not { } drop)
            return null;
        uint rate = monster._uType switch { 0 => drop._uNormalDropRate, 1 => drop._uElitDropRate, 2 => drop._uBossDropRate, _ => 0 };
        return GameApplication.Instance.GetRandom().Whole(0, AllChances) < rate ? drop : null;
    }

    static bool IsOn(CEventData data) => Running(data._eEventType)?._uID == data._uID;

    static CEventData? Running(eEventType kind) => DataManager.Instance().GetCurEvent(kind);
}
