using static Gloamhold.eEventType;

namespace Gloamhold;

// What events add to what he gains from a fight.
public sealed partial class Player
{
    /// <summary>Seconds of an event's bonus that he has fetched and not used yet.</summary>
    [Saved] public RandomData._FLOAT _fMultiEventTime;

    /// <summary>When that event ends, and from when on he can fetch its bonus again.</summary>
    [Saved] public RandomData._UINT _uMultiEndTime, _uNextGetMultiTime;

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

    CEventData? FetchedBonus() => _fMultiEventTime.data > 0 ? Running(eEventMulti) : null;

    static CDropEventItemInfo? EventDrop(MonsterData monster)
    {
        if (!GameApplication.Instance.IsInGame || Running(eEventDropItem)?._DropItemInfo is not { } drop)
            return null;
        uint rate = monster._uType switch { 0 => drop._uNormalDropRate, 1 => drop._uElitDropRate, 2 => drop._uBossDropRate, _ => 0 };
        return GameApplication.Instance.GetRandom().Whole(0, AllChances) < rate ? drop : null;
    }

    static CEventData? Running(eEventType kind) => DataManager.Instance() is var data && data.GetCurEventIDByType(kind) is not 0 and var id ? data.GetEventData(id) : null;
}
