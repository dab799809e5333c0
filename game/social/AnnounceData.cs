namespace Gloamhold;

/// <summary>Something that the town hall announces to heroes of some depths.</summary>
public sealed class AnnounceData(CsvRow row)
{
    const int Languages = 4;

    public readonly uint _id = row.Uint(0);
    public readonly uint _fromLayer = row.Uint(1), _toLayer = row.Uint(2); // the last one is too deep
    public readonly uint _times = row.Uint(3); // so often each hero sees it
    public readonly string[] _title = [.. Enumerable.Range(4, Languages).Select(place => Engine.Texts.Read(row.Text(place)))];
    public readonly string[] _text = [.. Enumerable.Range(4 + Languages, Languages).Select(place => Engine.Texts.Read(row.Text(place)))];

    public static bool Load(List<AnnounceData> list) => Records.Load("@announce", list, row => new(row));
}
