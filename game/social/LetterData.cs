namespace Gloamhold;

/// <summary>A letter to the hero from one of the town's people.</summary>
public sealed class LetterData(CsvRow row)
{
    public readonly uint _id = row.Uint(0);
    public readonly uint _title = row.Uint(1);
    public readonly uint _text = row.Uint(2);
    public readonly List<CItemInfo> _gifts = row.Items(3);
    public readonly string _code = row.Text(4); // the code word that brings the letter; empty if it needs none
    public readonly uint _place = row.UintOr0(5); // for prizes: the last place in the ranking that gets the letter; else 0
    public readonly eEventType _event = (eEventType)row.UintOr0(6); // for prizes: the event with the ranking
    public readonly string _from = row.Text(7); // the portrait of the sender

    /// <summary>True if the letter needs no code and is no prize. One of these comes each week.</summary>
    public bool IsWeekly => _code.Length == 0 && _place == 0;

    public static bool Load(List<LetterData> list) => Records.Load("@letter", list, row => new(row));
}
