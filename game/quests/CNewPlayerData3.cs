namespace Gloamhold;

/// <summary>The gift for a new hero who takes a store pack on one of his first seven days.</summary>
public sealed class CNewPlayerData3(CsvRow row)
{
    public readonly uint _idTitle = row.Uint(1);
    public readonly string _pic = row.Text(2);
    public readonly uint _idDesc = row.Uint(3);
    public readonly List<CItemInfo> _items = RecordCells.ItemsOrNone(row[4]);

    public static CNewPlayerData3? GetData(int day) => DataManager.Instance()._roadGifts.GetValueOrDefault((uint)day + 1);

    public static bool Load(Dictionary<uint, CNewPlayerData3> map) => Records.Load("@newplayer3", map, row => new(row));
}
