namespace Gloamhold;

/// <summary>The monsters and prizes of the whole tower, for heroes in one range of layers.</summary>
public sealed class TowerPveData
{
    public const int TOWERPVE_MAX = 15; // floors
    public const int TOWERPVE_REWARD_MAX = 3; // rewards on each floor

    const int FirstFloorColumn = 3, ColumnsPerFloor = 1 + 2 * TOWERPVE_REWARD_MAX;

    public readonly uint _id, _uLimitLevLow, _uLimitLevHigh;
    public readonly uint[] _arrMonsterID;
    public readonly ArrayTemplate_DUINT _arrRewardItemID = new(TOWERPVE_MAX, TOWERPVE_REWARD_MAX);
    public readonly ArrayTemplate_DUINT _arrRewardItemAmount = new(TOWERPVE_MAX, TOWERPVE_REWARD_MAX);

    public TowerPveData(CsvRow row)
    {
        (_id, _uLimitLevLow, _uLimitLevHigh) = (row.Uint(0), row.Uint(1), row.Uint(2));
        _arrMonsterID = row.UintColumns(FirstFloorColumn, TOWERPVE_MAX, ColumnsPerFloor);
        for (int floor = 0; floor < TOWERPVE_MAX; floor++)
            for (int i = 0, column = FirstFloorColumn + floor * ColumnsPerFloor + 1; i < TOWERPVE_REWARD_MAX; i++, column += 2)
                (_arrRewardItemID[floor, i], _arrRewardItemAmount[floor, i]) = (row.Uint(column), row.Uint(column + 1));
    }

    /// <summary>Returns the monster of a floor, counted from 1; null if there is no such floor.</summary>
    public MonsterData? MonsterOf(uint floor) => floor is 0 or > TOWERPVE_MAX ? null : DataManager.Instance().GetMonsterData(_arrMonsterID[floor - 1]);

    public CItemInfo Prize(uint floor, int prize) => new(_arrRewardItemID[(int)floor - 1, prize], (int)_arrRewardItemAmount[(int)floor - 1, prize]);

    public static bool Load(List<TowerPveData> list) => Records.Load("@towerpve", list, row => new(row));
}
