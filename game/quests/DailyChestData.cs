namespace Gloamhold;

/// <summary>One of the five chests of a day: the activity that opens it, and what is in it for somebody who has been so deep.</summary>
public sealed class DailyChestData(CsvRow row)
{
    public const int Chests = 5;

    public readonly int _chest = row.Int(1); // from 0
    public readonly uint _layer = row.Uint(2);
    public readonly uint _need = row.Uint(3);
    public readonly List<CItemInfo> _prizes = [.. row.Items(4), .. RecordCells.ItemsOrNone(row[5])];
    public readonly int _special = RecordCells.ItemsOrNone(row[5]).Count; // so many of them, the last ones

    public static bool Load(List<DailyChestData> list) => Records.Load("@dialychest", list, row => new(row));
}
