namespace Gloamhold;

/// <summary>A notice of the town hall, and the gift of whoever reads it.</summary>
public sealed class NoticeData(CsvRow row)
{
    public readonly uint _id = row.Uint(0);
    public readonly uint _layer = row.Uint(1); // so deep he must have been
    public readonly uint _text = row.Uint(2);
    public readonly List<CItemInfo> _gifts = row.Items(3);

    public static bool Load(List<NoticeData> list) => Records.Load("@notice", list, row => new(row));
}
