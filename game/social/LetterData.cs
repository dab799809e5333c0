namespace Gloamhold;

/// <summary>A letter that somebody of the town writes to the hero.</summary>
public sealed class LetterData(CsvRow row)
{
    public readonly uint _id = row.Uint(0);
    public readonly uint _title = row.Uint(1);
    public readonly uint _text = row.Uint(2);
    public readonly List<CItemInfo> _gifts = row.Items(3);
    public readonly string _code = row.Text(4); // only who sends this word gets it
    public readonly uint _place = row.UintOr0(5); // only who has come so far among those who took part gets it …
    public readonly eEventType _event = (eEventType)row.UintOr0(6); // … in this
    public readonly string _from = row.Text(7); // whose portrait stands on it

    /// <summary>It comes by itself; there is one a week.</summary>
    public bool IsWeekly => _code.Length == 0 && _place == 0;

    public static bool Load(List<LetterData> list) => Records.Load("@letter", list, row => new(row));
}
