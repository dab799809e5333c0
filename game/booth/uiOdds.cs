/*
 * Lists prizes in a grid of up to five columns together with a text, on a card that grows with
 * both. ShowOdds stores text and prizes and shows the window; Refresh measures the text and sets
 * the sizes, and FillCell draws each cell from _odds by its index.
 */
namespace Gloamhold;

/// <summary>The rules of a draw and all possible prizes with their chances, or the contents of a chest.</summary>
public sealed class uiOdds : uiGameWnd
{
    const int Columns = 5;
    const float RowHeight = 150, MaxPrizesHeight = 640, PrizesMargin = 24, HeaderHeight = 62, FooterHeight = 50;
    const float ColumnWidth = 118, SideMargins = 18, ChanceHeight = 36;

    readonly Widget _title = null!, _card = null!, _rules = null!, _well = null!;
    readonly ListView _prizes = null!;

    string _text = "";
    PossiblePrize[] _odds = [];

    public override int Floor => 1;

    public override IEnumerable<(string Name, Action Show)> Samples =>
        [("", () => ShowOdds("80189", Data._arrCallData.Select(static row => new PossiblePrize(row._itemID, row._count.data, row._showRate))))];

    /// <param name="rules">A text, or its id.</param>
    public void ShowOdds(string rules, IEnumerable<PossiblePrize> odds, string title = "@odds")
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
        // True if no prize has a chance text, which an empty list also satisfies; the grid then
        // shifts by half the height of the missing chance line.
        bool isChest = _odds.All(static prize => prize.Chance.Length == 0);
        _rules.Align = isChest ? Align.Top : Align.Left | Align.Top;
        _prizes.Width = ColumnWidth * Math.Min(Columns, _odds.Length) + SideMargins; // a short row is centred
        _prizes.Position = _prizes.Position with { Y = isChest ? -ChanceHeight / 2 : 0 };
        _prizes.Count = _odds.Length;
        // Adding Columns - 1 rounds the rows up: 7 prizes make 11 / 5 = 2 rows, 324 high. Four
        // rows take 624, so from 21 prizes on the cap of 640 holds.
        float well = MathF.Min(MaxPrizesHeight, (_odds.Length + Columns - 1) / Columns * RowHeight + PrizesMargin);
        (_well.Height, _card.Height) = (well, HeaderHeight + _rules.Size.Y + well + FooterHeight);
    }

    protected override void OnLaidOut() => _prizes.FillCell = (index, cell) =>
    {
        var (id, count, chance, colour) = _odds[index];
        var slot = cell.Get<Slot>("slot");
        // A colour above 0 marks the id as an artifact's, which is looked up apart from the items.
        if (colour > 0)
            slot.Show(Data.GetArtifactData(id)!, colour);
        else
            slot.Show(id, count);
        cell["chance"].Text = chance;
    };
}
