namespace Gloamhold;

/// <summary>An announcement of the server to heroes within a range of layers.</summary>
public sealed class AnnounceData(CsvRow row)
{
    const int Languages = 4;

    public readonly uint _id = row.Uint(0);
    public readonly uint _fromLayer = row.Uint(1), _toLayer = row.Uint(2); // the range of layers, without the last one
    public readonly uint _times = row.Uint(3); // how often each hero sees the announcement
    public readonly string[] _title = [.. Enumerable.Range(4, Languages).Select(place => Engine.Texts.DecodeCell(row.Text(place)))];
    public readonly string[] _text = [.. Enumerable.Range(4 + Languages, Languages).Select(place => Engine.Texts.DecodeCell(row.Text(place)))];

    public static bool Load(List<AnnounceData> list) => Records.Load("@announce", list, row => new(row));
}
