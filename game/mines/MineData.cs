namespace Gloamhold;

/// <summary>One kind of mine: what a miner digs there, and what each of its levels costs and holds.</summary>
public sealed class MineData(CsvRow row)
{
    const int FirstLevelCell = 5, CellsPerLevel = 3;

    public readonly uint _id = row.Uint(0), _idNameTxt = row.Uint(1), _idDescTxt = row.Uint(2);

    /// <summary>The amount that one miner digs per minute.</summary>
    public readonly float _fPerWorkPerMinuteProductValue = row.Float(4);

    /// <summary>The price in gold and the duration in seconds of each upgrade, beginning with the one from level 1 to 2.</summary>
    public readonly uint[] _arrUpgradeNeedGold = ReadLevels(row, 0), _arrUpgradeNeedTimeSec = ReadLevels(row, 1);

    /// <summary>The limit of the store on each level, from 1 on.</summary>
    public readonly uint[] _arrMineMaxStoreValue = ReadLevels(row, 2);

    public string getName() => Records.Text(_idNameTxt);

    public string getDesc() => Records.Text(_idDescTxt);

    static uint[] ReadLevels(CsvRow row, int cell) => [.. Enumerable.Range(0, CommonDefine._maxMineMaxLevel).Select(level => row.Uint(FirstLevelCell + level * CellsPerLevel + cell))];
}
