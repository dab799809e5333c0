namespace Gloamhold;

/// <summary>A VIP gift, which costs VIP points from the store. Each level has three, and the hero chooses one.</summary>
public sealed class CReChangePacket(CsvRow row)
{
    public readonly int _nLevel = row.IntOr0(1);
    public readonly RandomData._INT _nAmout = row.IntOr0(3).Guarded(); // dollars; the gift costs the VIP points for a purchase of this value
    public readonly uint _uTitle = row.UintOr0(4);
    public readonly string _strICON = row.Text(5);
    public readonly List<CItemInfo> _ListItem = RecordCells.ItemsOrNone(row[6]);

    public static bool Load(List<CReChangePacket> list) => Records.Load("@vipgift", list, row => new(row));
}
