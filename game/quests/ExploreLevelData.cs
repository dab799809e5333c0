namespace Gloamhold;

/// <summary>A level of the explorer pass: the experience that it takes, and its prizes in both rows.</summary>
public sealed class ExploreLevelData(CsvRow row)
{
    public readonly uint _level = row.Uint(0);
    public readonly uint _exp = row.UintOr0(1);
    public readonly uint _days = row.UintOr0(2); // only in seasons of this many days
    public readonly (uint Id, uint Count) _prize = (row.UintOr0(3), row.UintOr0(4));
    public readonly (uint Id, uint Count) _morePrize = (row.UintOr0(5), row.UintOr0(6));

    public static bool Load(List<ExploreLevelData> list) => Records.Load("@explorelevel", list, row => new(row));
}
