namespace Gloamhold;

// What the current run has brought, and the log of earlier runs.
public sealed partial class Player
{
    /// <summary>The number of kinds of runes, monsters and chests that are counted apart.</summary>
    public const int CountedKinds = 5;

    /// <summary>The hero's level and experience at the start of the run.</summary>
    [Saved("runlevel")] RandomData._UINT _startLevel;

    /// <inheritdoc cref="_startLevel"/>
    [Saved("runexp")] RandomData._INT64 _startExp;

    /// <summary>All gold that the hero had ever gained at the start of the run. His purse won't do: gold that he spends on the way was still found.</summary>
    [Saved("rungained")] RandomData._INT64 _startGold;

    [Saved("runrunes")] public readonly ArrayTemplate_UINT _arrRuneTypeAmount = new(CountedKinds);

    /// <summary>Beaten monsters by kind: common, elite, gilded, boss, gatekeeper.</summary>
    [Saved("runkills")] public readonly ArrayTemplate_UINT _arrMonsterTypeAmount = new(CountedKinds);

    /// <summary>Opened chests by kind: plain, silver, gold, jewelled, from friends.</summary>
    [Saved("runchests")] public readonly ArrayTemplate_UINT _arrChestTypeAmount = new(CountedKinds);

    /// <summary>The count of each item found on this run, by item id.</summary>
    [Saved("runfinds")] readonly Dictionary<uint, uint> _runFinds = [];

    /// <summary>The results of the last runs, the newest at the end.</summary>
    [Saved("runlog")] public readonly List<GameResult> _arrGameResultLog = [];

    /// <summary>The experience gained on this run, across all level-ups.</summary>
    public long RunExp => ExpSince(_startLevel.data, _startExp);

    public long RunGold => Math.Max(0, GetPurse(Resource.Gold)!.Gained - _startGold);

    /// <summary>Returns the experience that the hero has gained since he had this level and experience.</summary>
    internal long ExpSince(uint level, long exp)
    {
        long more = GetExp() - exp;
        for (level = Math.Max(1, level); level < GetLevel(); level++)
            more += DataManager.Instance().GetUpgradeNeedExp(level);
        return Math.Max(0, more);
    }

    /// <summary>Resets the counters at the start of a run.</summary>
    internal void ResetRunCounters()
    {
        _startLevel.data = GetLevel();
        _startExp.data = GetExp();
        _startGold.data = GetPurse(Resource.Gold)!.Gained;
        _runFinds.Clear();
        for (int kind = 0; kind < CountedKinds; kind++)
            _arrRuneTypeAmount[kind] = _arrMonsterTypeAmount[kind] = _arrChestTypeAmount[kind] = 0;
    }

    /// <summary>Adds the result of the run to the log.</summary>
    internal void LogRun(uint layer)
    {
        var finds = _runFinds.OrderByDescending(static find => DataManager.Instance().GetItemData(find.Key)?._uNoEquipColorLev).Select(static find => (find.Key, find.Value));
        uint levels = GetLevel() - Math.Min(GetLevel(), _startLevel.data);
        _arrGameResultLog.Add(new(GameApplication.Instance.GetServerTime(), layer, RunExp, levels, RunGold, [.. finds.Take(CommonDefine._maxGameResultItems)]));
        if (_arrGameResultLog.Count > CommonDefine._maxGameResultLogAmount)
            _arrGameResultLog.RemoveAt(0);
    }

    /// <summary>Counts a rune or chest that the hero has used up.</summary>
    internal void CountUsedBlock(GameMapBlock block)
    {
        switch (block.Cell.Kind)
        {
            case eBlockFuncType.eBFTypeStatusFlag when block.Rune - MapLevelConfig.FirstRune < CountedKinds:
                _arrRuneTypeAmount[(int)(block.Rune - MapLevelConfig.FirstRune)]++;
                break;
            case eBlockFuncType.eBFTypeSNSChest when block.Chest != eChestType.eChestNone: // such a block can also hold a stranger instead of a chest
                _arrChestTypeAmount[CountedKinds - 1]++;
                break;
            case eBlockFuncType.eBFTypeChest when !block.IsTrappedChest:
                _arrChestTypeAmount[block.Chest <= eChestType.eChestRMB ? (int)block.Chest - 1 : 0]++;
                break;
        }
    }

    /// <summary>Counts a monster beaten on a run. A boss in the gatekeeper's place counts as a boss.</summary>
    void CountBeatenFoe(eBlockFuncType place, MonsterData foe)
    {
        if (GameApplication.Instance.Run is not null && GameMapBlock.IsMonster(place))
            _arrMonsterTypeAmount[place switch
            {
                eBlockFuncType.eBFTypeMonsterDoor => foe.IsBoss ? CountedKinds - 2 : CountedKinds - 1,
                >= eBlockFuncType.eBFTypeMonsterElite and <= eBlockFuncType.eBFTypeMonsterBoss => place - eBlockFuncType.eBFTypeMonsterNormal,
                _ => 0,
            }]++;
    }
}
