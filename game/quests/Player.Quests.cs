namespace Gloamhold;

// Reports what the hero does to everything that counts it.
public sealed partial class Player
{
    static readonly Dictionary<eChestType, Deed> _chests = new()
    {
        [eChestType.eChestNormal] = Deed.OpenedPlainChest,
        [eChestType.eChestSilver] = Deed.OpenedSilverChest,
        [eChestType.eChestGold] = Deed.OpenedGoldChest,
        [eChestType.eChestRMB] = Deed.OpenedJewelChest,
        [eChestType.eChestSNS] = Deed.OpenedFriendsChest,
    };

    [Saved("task")] readonly Quests.Task _task;
    [Saved("dialytask")] readonly DialyTask _dialyTask;
    [Saved("archievement")] readonly Archievement _archievement;
    [Saved("exploretask")] readonly ExploreTask _exploreTask;

    /// <summary>Reports a deed of the hero, or a value that he has reached.</summary>
    /// <param name="amount">How often or how much; for a value, the value itself.</param>
    /// <param name="what">The id of the item, monster or layer, if the deed has one.</param>
    public void Did(Deed deed, long amount = 1, uint what = 0)
    {
        var tally = Tally.Of(deed);
        if (tally.Mission is { } mission)
            _task.Count(mission, amount, what, tally.Reached);
        if (tally.Daily is { } daily)
            _dialyTask.OnEvent(daily, amount);
        if (tally.Pass is { } pass)
            _exploreTask.AddTaskVal(pass, amount);
        if (tally is { Achievement: { } reached, Reached: true })
            _archievement.OnValChange(reached, amount);
        else if (tally.Achievement is { } achievement)
            _archievement.OnValAdd(achievement, amount);
        DeedDone?.Invoke(deed, amount, what);
    }

    /// <summary>Raised for every deed, with its amount and id.</summary>
    public event Action<Deed, long, uint>? DeedDone;

    /// <summary>Reports a fight. Only a victory counts.</summary>
    /// <param name="countsAsBoss">True if the foe counts as a boss for the daily task in any case.</param>
    public void DidFight(FightResult result, uint foe, bool countsAsBoss = false)
    {
        if (result != FightResult.Won)
            return;
        Did(Deed.WonFight);
        bool boss = DataManager.Instance().GetMonsterData(foe)?.IsBoss == true;
        if (boss)
            Did(Deed.WonBossFight);
        if (boss || countsAsBoss)
            Did(Deed.WonDailyBossFight);
    }

    /// <summary>Reports a monster that the hero has beaten on a layer, and the kind of its block.</summary>
    public void DidKill(eBlockFuncType place, MonsterData foe)
    {
        if (foe._uSpawnLoopTime != 0)
            _killTimes[foe._id] = GameApplication.Instance.GetServerTime();
        CountBeatenFoe(place, foe);
        switch (place)
        {
            case eBlockFuncType.eBFTypeMonsterNormal or eBlockFuncType.eBFTypeMonsterKey: Did(Deed.KilledCommon); break;
            case eBlockFuncType.eBFTypeMonsterRare: Did(Deed.KilledGilded); break;
            case eBlockFuncType.eBFTypeMonsterElite: Did(Deed.KilledElite); break;
            case var _ when foe.IsBoss: Did(Deed.KilledBoss); break;
        }
    }

    /// <summary>Reports an opened chest. A trap, with a monster or rune in it, doesn't count for its kind.</summary>
    public void DidOpen(GameMapBlock chest)
    {
        Did(Deed.OpenedChest);
        if (!chest.IsTrappedChest && _chests.TryGetValue(chest.Chest, out var deed))
            Did(deed);
    }

    public void DidFindMoneyBag(long gold)
    {
        Did(Deed.OpenedMoneyBag);
        if (gold > 0)
            Did(Deed.FoundGold, gold);
    }

    public Quests.Task GetTask() => _task;

    public DialyTask GetDialyTask() => _dialyTask;

    public Archievement GetArchievement() => _archievement;

    public ExploreTask GetExploreTask() => _exploreTask;

    /// <summary>Reports how far the hero has come. His power and attributes are left out during fights, which change them for a while.</summary>
    void ReportProgress()
    {
        Did(Deed.ReachedLevel, GetLevel());
        Did(Deed.ReachedLayer, GetMaxMapLev());
        if (_bFightingStatus || GameApplication.Instance.Fight is Duel)
            return;
        Did(Deed.ReachedPower, GetFightVaule());
        Did(Deed.ReachedStrength, GetStrengthVal());
        Did(Deed.ReachedIntellect, GetIntellectVal());
        Did(Deed.ReachedAgility, GetAgillityVal());
        Did(Deed.ReachedVitality, GetVitalityVal());
    }
}
