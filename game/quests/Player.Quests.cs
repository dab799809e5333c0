namespace Gloamhold;

// What he does, told to all who count it.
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

    /// <summary>He did something, or something of his has reached a value.</summary>
    /// <param name="amount">How often or how much; for what is reached, the value.</param>
    /// <param name="what">What it was done with or to, where that counts.</param>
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
        Done?.Invoke(deed, amount, what);
    }

    /// <summary>For others who count.</summary>
    public event Action<Deed, long, uint>? Done;

    /// <summary>He won a fight against somebody and those beside him, or lost it.</summary>
    /// <param name="host">Whoever that was, he will do for the day's boss.</param>
    public void DidFight(FightResult result, uint foe, bool host = false)
    {
        if (result != FightResult.Won)
            return;
        Did(Deed.WonFight);
        bool boss = DataManager.Instance().GetMonsterData(foe)?.IsBoss == true;
        if (boss)
            Did(Deed.WonBossFight);
        if (boss || host)
            Did(Deed.BeatHost);
    }

    /// <summary>He beat one of those who stood in a place of a layer.</summary>
    public void DidKill(eBlockFuncType place, MonsterData foe)
    {
        if (foe._uSpawnLoopTime != 0)
            _killTimes[foe._id] = GameApplication.Instance.GetServerTime();
        HarvestFoe(place, foe);
        switch (place)
        {
            case eBlockFuncType.eBFTypeMonsterNormal or eBlockFuncType.eBFTypeMonsterKey: Did(Deed.KilledCommon); break;
            case eBlockFuncType.eBFTypeMonsterRare: Did(Deed.KilledGilded); break;
            case eBlockFuncType.eBFTypeMonsterElite: Did(Deed.KilledElite); break;
            case var _ when foe.IsBoss: Did(Deed.KilledBoss); break;
        }
    }

    /// <summary>He opens a chest. One with nothing but trouble in it isn't what it looks like.</summary>
    public void DidOpen(GameMapBlock chest)
    {
        Did(Deed.OpenedChest);
        if (!chest.IsTrick && _chests.TryGetValue(chest.Chest, out var deed))
            Did(deed);
    }

    public void DidFindPurse(long gold)
    {
        Did(Deed.OpenedPurse);
        if (gold > 0)
            Did(Deed.FoundGold, gold);
    }

    public Quests.Task GetTask() => _task;

    public DialyTask GetDialyTask() => _dialyTask;

    public Archievement GetArchievement() => _archievement;

    public ExploreTask GetExploreTask() => _exploreTask;

    /// <summary>How far he has come. What he is worth is told outside of fights: their fury doesn't count, nor what a duel lends him.</summary>
    void TellStrength()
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
