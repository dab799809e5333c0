namespace Gloamhold;

/// <summary>A notice on the town hall's board, with a gift for reading it.</summary>
public sealed class NoticeData(CsvRow row)
{
    public readonly uint _id = row.Uint(0);
    public readonly uint _layer = row.Uint(1); // the layer that the hero must have reached
    public readonly uint _text = row.Uint(2);
    public readonly List<CItemInfo> _gifts = row.Items(3);

    public static bool Load(List<NoticeData> list) => Records.Load("@notice", list, row => new(row));
}
