namespace Gloamhold;

/// <summary>A rung of the training ladder.</summary>
public sealed class TrainPveData(CsvRow row)
{
    public readonly uint id = row.Uint(0);
    public readonly uint idMonster = row.UintOr0(1);
    public readonly uint[] _AI = row.Uints(2); // the ids of the monster's tricks
    public readonly List<CItemInfo> _reward = row.Items(3);

    public static bool Load(Dictionary<uint, TrainPveData> map) => Records.Load("@trainpve", map, row => new(row));
}
