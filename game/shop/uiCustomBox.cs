namespace Gloamhold;

/// <summary>A box of the store that he packs himself: one thing of every group.</summary>
public sealed class uiCustomBox : uiGameWnd
{
    const int None = -1;
    const float Frame = 276, Group = 132; // heights

    readonly Widget _card = null!, _title = null!;
    readonly ListView _groups = null!;
    readonly Button _take = null!;

    GiftBoxData? _box;
    int[] _picks = [];

    public override int Floor => 1;

    public override IEnumerable<(string Name, Action Show)> Samples => [("", () => Offer(Data._arrGiftBoxData.Find(static box => box.IsCustomBox())!))];

    /// <summary>Lets him choose. What he chose of the same box before is still chosen.</summary>
    public void Offer(GiftBoxData box)
    {
        if (box != _box)
            (_box, _picks) = (box, [.. box._listCustomGift.Select(static _ => None)]);
        Windows.Show(this);
    }

    public override void Refresh()
    {
        _title.Text = _box?.GetName() ?? "";
        _card.Height = Frame + _picks.Length * Group;
        _groups.Count = _picks.Length;
        _take.Grey = _picks.Contains(None); // he can press it, and hears why
    }

    protected override void OnLaidOut() => _groups.FillCell = (group, line) =>
    {
        line["picks"].Children.OfType<Slot>().Fill(_box!._listCustomGift[group]._listCustom, (slot, thing, i) =>
        {
            slot.Show(thing);
            slot.LongPressed = slot.Clicked; // a tap chooses it
            slot.Clicked = () => _picks[group] = i;
            slot.Mark("select", _picks[group] == i);
        });
    };

    void OnclickBuyCustom()
    {
        if (_picks.Contains(None))
        {
            Windows.HintText("80096", bad: true);
            return;
        }
        if (Game.IAPBuy(_box!._sProductId, _picks))
            Close();
    }
}
