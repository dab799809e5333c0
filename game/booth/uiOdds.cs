namespace Gloamhold;

/// <summary>The rules of a draw and all possible prizes with their chances, or the contents of a chest.</summary>
public sealed class uiOdds : uiGameWnd
{
    const int Columns = 5;
    const float Line = 150, Most = 640, Around = 24, Above = 62, Below = 50;
    const float Column = 118, Edges = 18, Odds = 36;

    readonly Widget _title = null!, _card = null!, _rules = null!, _well = null!;
    readonly ListView _prizes = null!;

    string _text = "";
    Prospect[] _odds = [];

    public override int Floor => 1;

    public override IEnumerable<(string Name, Action Show)> Samples =>
        [("", () => Tell("80189", Data._arrCallData.Select(static row => new Prospect(row._itemID, row._count.data, row._showRate))))];

    /// <param name="rules">A text, or its id.</param>
    public void Tell(string rules, IEnumerable<Prospect> odds, string title = "@odds")
    {
        (_text, _odds) = (rules, [.. odds]);
        _title.Say(title);
        Windows.Show(this);
    }

    public override void Show()
    {
        base.Show();
        Refresh(); // the height of the text is only known now
    }

    public override void Refresh()
    {
        _rules.Say(_text);
        bool sure = _odds.All(static prize => prize.Chance.Length == 0);
        _rules.Align = sure ? Align.Top : Align.Left | Align.Top;
        _prizes.Width = Column * Math.Min(Columns, _odds.Length) + Edges; // a short row is centred
        _prizes.Position = _prizes.Position with { Y = sure ? -Odds / 2 : 0 };
        _prizes.Count = _odds.Length;
        float well = MathF.Min(Most, (_odds.Length + Columns - 1) / Columns * Line + Around);
        (_well.Height, _card.Height) = (well, Above + _rules.Size.Y + well + Below);
    }

    protected override void OnLaidOut() => _prizes.FillCell = (index, cell) =>
    {
        var (id, count, chance, colour) = _odds[index];
        var slot = cell.Get<Slot>("slot");
        if (colour > 0)
            slot.Show(Data.GetArtifactData(id)!, colour);
        else
            slot.Show(id, count);
        cell["chance"].Text = chance;
    };
}
