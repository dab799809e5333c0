namespace Gloamhold;

// What his run has brought him so far.
public sealed partial class Player
{
    /// <summary>The kinds of runes, foes and chests that are told apart.</summary>
    public const int HarvestKinds = 5;

    /// <summary>What he had when he set out.</summary>
    [Saved("runlevel")] RandomData._UINT _startLevel;

    /// <inheritdoc cref="_startLevel"/>
    [Saved("runexp")] RandomData._INT64 _startExp;

    /// <summary>All the gold that he had ever gained by then: what he spends on the way was a find all the same.</summary>
    [Saved("rungained")] RandomData._INT64 _startGold;

    [Saved("runrunes")] public readonly ArrayTemplate_UINT _arrRuneTypeAmount = new(HarvestKinds);

    /// <summary>Common ones, elites, gilded ones, bosses, gatekeepers.</summary>
    [Saved("runkills")] public readonly ArrayTemplate_UINT _arrMonsterTypeAmount = new(HarvestKinds);

    /// <summary>Plain, silver, gold and jewelled ones, and those of friends.</summary>
    [Saved("runchests")] public readonly ArrayTemplate_UINT _arrChestTypeAmount = new(HarvestKinds);

    /// <summary>Things that he has found on this run, and how many of each.</summary>
    [Saved("runfinds")] readonly Dictionary<uint, uint> _runFinds = [];

    /// <summary>His last runs, the newest at the end.</summary>
    [Saved("runlog")] public readonly List<GameResult> _arrGameResultLog = [];

    /// <summary>Experience of this run, over all levels that he has risen.</summary>
    public long RunExp => ExpSince(_startLevel.data, _startExp);

    public long RunGold => Math.Max(0, GetPurse(Resource.Gold)!.Gained - _startGold);

    /// <summary>What he has learned since he had this level and experience.</summary>
    internal long ExpSince(uint level, long exp)
    {
        long more = GetExp() - exp;
        for (level = Math.Max(1, level); level < GetLevel(); level++)
            more += DataManager.Instance().GetUpgradeNeedExp(level);
        return Math.Max(0, more);
    }

    /// <summary>He sets out: all is counted anew.</summary>
    internal void BeginHarvest()
    {
        _startLevel.data = GetLevel();
        _startExp.data = GetExp();
        _startGold.data = GetPurse(Resource.Gold)!.Gained;
        _runFinds.Clear();
        for (int kind = 0; kind < HarvestKinds; kind++)
            _arrRuneTypeAmount[kind] = _arrMonsterTypeAmount[kind] = _arrChestTypeAmount[kind] = 0;
    }

    /// <summary>He comes home: what the run has brought is kept for him to read.</summary>
    internal void EndHarvest(uint layer)
    {
        var finds = _runFinds.OrderByDescending(static find => DataManager.Instance().GetItemData(find.Key)?._uNoEquipColorLev).Select(static find => (find.Key, find.Value));
        uint levels = GetLevel() - Math.Min(GetLevel(), _startLevel.data);
        _arrGameResultLog.Add(new(GameApplication.Instance.GetServerTime(), layer, RunExp, levels, RunGold, [.. finds.Take(CommonDefine._maxGameResultItems)]));
        if (_arrGameResultLog.Count > CommonDefine._maxGameResultLogAmount)
            _arrGameResultLog.RemoveAt(0);
    }

    /// <summary>Counts a block that has given him what it held.</summary>
    internal void Harvest(GameMapBlock block)
    {
        switch (block.Cell.Kind)
        {
            case eBlockFuncType.eBFTypeStatusFlag when block.Rune - MapLevelConfig.FirstRune < HarvestKinds:
                _arrRuneTypeAmount[(int)(block.Rune - MapLevelConfig.FirstRune)]++;
                break;
            case eBlockFuncType.eBFTypeSNSChest when block.Chest != eChestType.eChestNone: // else somebody has stood there in its place
                _arrChestTypeAmount[HarvestKinds - 1]++;
                break;
            case eBlockFuncType.eBFTypeChest when !block.IsTrick:
                _arrChestTypeAmount[block.Chest <= eChestType.eChestRMB ? (int)block.Chest - 1 : 0]++;
                break;
        }
    }

    /// <summary>Counts one of those who stood on a block, if he is on a run. A boss is more than the gatekeeper whose place he takes.</summary>
    void HarvestFoe(eBlockFuncType place, MonsterData foe)
    {
        if (GameApplication.Instance.Run is not null && GameMapBlock.IsMonster(place))
            _arrMonsterTypeAmount[place switch
            {
                eBlockFuncType.eBFTypeMonsterDoor => foe.IsBoss ? HarvestKinds - 2 : HarvestKinds - 1,
                >= eBlockFuncType.eBFTypeMonsterElite and <= eBlockFuncType.eBFTypeMonsterBoss => place - eBlockFuncType.eBFTypeMonsterNormal,
                _ => 0,
            }]++;
    }
}
