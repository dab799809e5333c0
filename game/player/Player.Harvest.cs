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

    /// <inheritdoc cref="_startLevel"/>
    [Saved("rungold")] RandomData._INT64 _startGold;

    [Saved("runrunes")] public readonly ArrayTemplate_UINT _arrRuneTypeAmount = new(HarvestKinds);

    /// <summary>Common ones, elites, gilded ones, bosses, gatekeepers.</summary>
    [Saved("runkills")] public readonly ArrayTemplate_UINT _arrMonsterTypeAmount = new(HarvestKinds);

    /// <summary>Plain, silver, gold and jewelled ones, and those of friends.</summary>
    [Saved("runchests")] public readonly ArrayTemplate_UINT _arrChestTypeAmount = new(HarvestKinds);

    /// <summary>Experience of this run, over all levels that he has risen.</summary>
    public long RunExp => ExpSince(_startLevel.data, _startExp);

    public long RunGold => Math.Max(0, GetMoney() - _startGold);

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
        _startGold.data = GetMoney();
        for (int kind = 0; kind < HarvestKinds; kind++)
            _arrRuneTypeAmount[kind] = _arrMonsterTypeAmount[kind] = _arrChestTypeAmount[kind] = 0;
    }

    /// <summary>Counts a block that has given him what it held.</summary>
    internal void Harvest(GameMapBlock block)
    {
        switch (block.Cell.Kind)
        {
            case eBlockFuncType.eBFTypeStatusFlag when block.Rune - MapLevelConfig.FirstRune < HarvestKinds:
                _arrRuneTypeAmount[(int)(block.Rune - MapLevelConfig.FirstRune)]++;
                break;
            case eBlockFuncType.eBFTypeSNSChest:
                _arrChestTypeAmount[HarvestKinds - 1]++;
                break;
            case eBlockFuncType.eBFTypeChest:
                _arrChestTypeAmount[block.Chest <= eChestType.eChestRMB ? (int)block.Chest - 1 : 0]++;
                break;
            case eBlockFuncType.eBFTypeMonsterDoor:
                _arrMonsterTypeAmount[HarvestKinds - 1]++;
                break;
            case var kind when GameMapBlock.IsMonster(kind):
                _arrMonsterTypeAmount[kind is >= eBlockFuncType.eBFTypeMonsterElite and <= eBlockFuncType.eBFTypeMonsterBoss ? kind - eBlockFuncType.eBFTypeMonsterNormal : 0]++;
                break;
        }
    }
}
