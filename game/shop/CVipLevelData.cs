namespace Gloamhold;

public sealed class CVipLevelData(CsvRow row)
{
    public readonly uint _idLevel = row.Uint(0);
    public readonly RandomData._UINT _uNeedPoint = row.Uint(1).Guarded();
    public readonly List<CItemInfo> _ListReward = row.Items(2);
    public readonly uint[] _ListRight = row.Uints(3);
    public readonly bool _ShowCondition = row.Flag(4); // true to hide the level until the hero has the one before

    public static bool Load(Dictionary<uint, CVipLevelData> map) => Records.Load("@viplevel", map, row => new(row));
}
