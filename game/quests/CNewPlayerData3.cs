namespace Gloamhold;

/// <summary>The pack that a new hero can buy on one of the first days.</summary>
public sealed class CNewPlayerData3(CsvRow row)
{
    public readonly uint _id = row.Uint(0);
    public readonly uint _idTitle = row.Uint(1);
    public readonly string _pic = row.Text(2);
    public readonly uint _idDesc = row.Uint(3);
    public readonly List<CItemInfo> _items = RecordCells.ItemsOrNone(row[4]);

    public static CNewPlayerData3? GetData(int day) => NewPlayerTable.Find("@newplayer3", day, row => new CNewPlayerData3(row));

    /// <summary>The room in the bag that the pack takes.</summary>
    public int NeedEmptySlotAmount() => RecordCells.SlotsFor(_items);
}
