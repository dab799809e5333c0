namespace Gloamhold;

/// <summary>One of the five daily chests: the activity that opens it, and its contents for heroes from a certain layer on.</summary>
public sealed class DailyChestData(CsvRow row)
{
    public const int Chests = 5;

    public readonly int _chest = row.Int(1); // 0 to 4
    public readonly uint _layer = row.Uint(2);
    public readonly uint _need = row.Uint(3);
    public readonly List<CItemInfo> _prizes = [.. row.Items(4), .. RecordCells.ItemsOrNone(row[5])];
    public readonly int _special = RecordCells.ItemsOrNone(row[5]).Count; // the number of special prizes, which come last

    public static bool Load(List<DailyChestData> list) => Records.Load("@dialychest", list, row => new(row));
}
