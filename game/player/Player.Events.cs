using static Gloamhold.eEventType;

namespace Gloamhold;

// What events add to what he gains from a fight, and what they give him step by step.
public sealed partial class Player
{
    /// <summary>Seconds of an event's bonus that he has fetched and not used yet.</summary>
    [Saved] public RandomData._FLOAT _fMultiEventTime;

    /// <summary>When that event ends, and from when on he can fetch its bonus again.</summary>
    [Saved] public RandomData._UINT _uMultiEndTime, _uNextGetMultiTime;

    /// <summary>The steps of each event whose gifts he has taken, a bit for each.</summary>
    [Saved("eventsteps")] readonly Dictionary<uint, uint> _eventSteps = [];

    public bool HaveGetReward(uint uEventID, int nIndex) => (_eventSteps.GetValueOrDefault(uEventID) >> nIndex & 1) != 0;

    /// <summary>He has done what a step of an event takes, and not taken its gifts yet.</summary>
    public bool CanGetReward(CEventData data, int nIndex) => !HaveGetReward(data._uID, nIndex) && data._eEventType switch
    {
        eEventNewPlayer => IsBuy("iap_growthfund") && GetMaxMapLev() >= (uint)data._ListEventReward[nIndex].fAmout.data,
        eEventLifeLong => IsBuy("iap_liftlongfund") && GetMaxMapLev() >= (uint)data._ListEventReward[nIndex].fAmout.data,
        _ => GetAllBuyAmout(data._uStartTime, false, data._uEndTime) > data._ListEventReward[nIndex].fAmout.data,
    };

    /// <summary>Gifts of the event of this kind wait for him.</summary>
    public bool HaveEventRewardToGet(eEventType eType) => Running(eType) is { } data && Enumerable.Range(0, data._ListEventReward.Count).Any(step => CanGetReward(data, step));

    /// <summary>Takes the gifts of a step. False if he can't, or his bag is too full, which he is told.</summary>
    public bool TakeEventReward(CEventData data, int nIndex)
    {
        if (!CanGetReward(data, nIndex) || !HasSlotsFor(data._ListEventReward[nIndex]._ListItemInfo))
            return false;
        _eventSteps[data._uID] = _eventSteps.GetValueOrDefault(data._uID) | 1u << nIndex;
        foreach (var gift in data._ListEventReward[nIndex]._ListItemInfo)
            GetReward(gift._uItemID, gift._nItemNum, nameof(TakeEventReward), GainKind.Promised, shows: false);
        return true;
    }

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

        static int Again(CEventData? data) => GameApplication.Instance.IsInGame && data is not null ? Math.Max(0, data._nMulitDropItem / 100 - 1) : 0;
    }

    /// <summary>How many times more an event lets him learn.</summary>
    /// <param name="fetched">The bonus that he has fetched counts too.</param>
    int EventExp(bool fetched) => ((fetched ? FetchedBonus() : null) ?? Running(eEventAllDayMulti)) is { } data && data._nMutliExp > 100 ? data._nMutliExp / 100 : 0;

    CEventData? FetchedBonus() => _fMultiEventTime.data > 0 && (_uMultiEndTime.data == 0 || Lasts(_uMultiEndTime)) ? Running(eEventMulti) : null;

    static CDropEventItemInfo? EventDrop(MonsterData monster)
    {
        if (!GameApplication.Instance.IsInGame || Running(eEventDropItem)?._DropItemInfo is not { } drop)
            return null;
        uint rate = monster._uType switch { 0 => drop._uNormalDropRate, 1 => drop._uElitDropRate, 2 => drop._uBossDropRate, _ => 0 };
        return GameApplication.Instance.GetRandom().Whole(0, AllChances) < rate ? drop : null;
    }

    static CEventData? Running(eEventType kind) => DataManager.Instance() is var data && data.GetCurEventIDByType(kind) is not 0 and var id ? data.GetEventData(id) : null;
}
