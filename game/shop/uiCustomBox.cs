namespace Gloamhold;

/// <summary>A store box whose contents the player chooses: one item from each group.</summary>
public sealed class uiCustomBox : uiGameWnd
{
    const int NotChosen = -1;
    const float HeightWithoutGroups = 276, GroupHeight = 132;

    readonly Widget _card = null!, _title = null!;
    readonly ListView _groups = null!;
    readonly Button _take = null!;

    GiftBoxData? _box;
    int[] _picks = [];

    public override int Floor => 1;

    public override IEnumerable<(string Name, Action Show)> Samples => [("", () => Offer(Data._arrGiftBoxData.Find(static box => box.IsCustomBox())!))];

    /// <summary>Opens a box. If it is the same as the last time, the player's choices are kept.</summary>
    public void Offer(GiftBoxData box)
    {
        if (box != _box)
            (_box, _picks) = (box, [.. box._listCustomGift.Select(static _ => NotChosen)]);
        Windows.Show(this);
    }

    public override void Refresh()
    {
        _title.Text = _box?.GetName() ?? "";
        _card.Height = HeightWithoutGroups + _picks.Length * GroupHeight;
        _groups.Count = _picks.Length;
        _take.Grey = _picks.Contains(NotChosen); // but not disabled, because a click says what is missing
    }

    protected override void OnLaidOut() => _groups.FillCell = (group, line) =>
    {
        line["picks"].Children.OfType<Slot>().Fill(_box!._listCustomGift[group]._listCustom, (slot, thing, i) =>
        {
            slot.Show(thing);
            slot.LongPressed = slot.Clicked; // a click chooses the item, so its details need a long press
            slot.Clicked = () => _picks[group] = i;
            slot.Mark("select", _picks[group] == i);
        });
    };

    void OnclickBuyCustom()
    {
        if (_picks.Contains(NotChosen))
        {
            Windows.HintText("80096", bad: true);
            return;
        }
        if (Game.IAPBuy(_box!._sProductId, _picks))
            Close();
    }
}
