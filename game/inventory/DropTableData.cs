namespace Gloamhold;

/// <summary>The loot of a monster or a chest: gold, food and pearls for pets, and up to five items.</summary>
public sealed class DropTableData(CsvRow row)
{
    const int MaxDrops = CommonDefine._dropTableMaxItem;

    public readonly uint _id = row.Uint(0);
    public readonly RandomData._UINT _moneyMin = row.Uint(1).Guarded();
    public readonly RandomData._UINT _moneyMax = row.Uint(2).Guarded();
    public readonly RandomData._UINT _uPetFoodsMin = row.Uint(3).Guarded();
    public readonly RandomData._UINT _uPetFoodsMax = row.Uint(4).Guarded();
    public readonly RandomData._UINT _uPetBallsMin = row.Uint(5).Guarded();
    public readonly RandomData._UINT _uPetBallsMax = row.Uint(6).Guarded();
    public readonly ArrayTemplate_UINT _arrDropConType = row.GuardedColumns(7, MaxDrops, step: 4); // entries with another number than 0 are never drawn
    public readonly ArrayTemplate_UINT _arrDropConData = row.GuardedColumns(8, MaxDrops, step: 4); // chance in ten-thousandths
    public readonly ArrayTemplate_UINT _arrDropMixID = row.GuardedColumns(9, MaxDrops, step: 4); // an item, or a group from 1000 to 9999 of which one item is drawn
    public readonly ArrayTemplate_UINT _arrDropCnt = row.GuardedColumns(10, MaxDrops, step: 4);

    public static bool Load(List<DropTableData> list) => Records.Load("@droptable", list, row => new(row));

    /// <summary>Returns the greatest number of different items that can be drawn.</summary>
    public uint GetMaxItemCnt() => (uint)_arrDropMixID.Count(static id => id != 0);
}
