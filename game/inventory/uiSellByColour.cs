/*
 * Sells the reachable gear of the chosen colours in one go, after showing the number of pieces,
 * the better ones among them and the sums. The choice lives in _chosenColours, a copy of the
 * hero's saved _oneKeySell, which Refresh makes on opening and Hide drops. Only a sale writes it
 * back.
 */
namespace Gloamhold;

/// <summary>Sells gear within reach by its colour. The colours of the last sale are saved.</summary>
public sealed class uiSellByColour : uiGameWnd
{
    readonly Button[] _colours = null!;
    readonly Widget _count = null!, _better = null!, _sums = null!;
    readonly Button _sell = null!;

    bool[]? _chosenColours; // null while the window is closed

    public override int Floor => 1;

    public override IEnumerable<(string Name, Action Show)> Samples => [("", () =>
    {
        foreach (uint sword in (ReadOnlySpan<uint>)[111003, 111012, 111106])
            Hero.GetReward(sword, 1, "sample", shows: false);
        Array.Fill(Hero._oneKeySell, true);
        Windows.Show(this);
    })];

    public override void Hide()
    {
        base.Hide();
        _chosenColours = null;
    }

    public override void Refresh()
    {
        // Copied once per opening: later refreshes keep the player's changes, and closing without
        // a sale leaves the saved colours alone.
        _chosenColours ??= [.. Hero._oneKeySell];
        foreach (var (i, colour) in _colours.Index())
            colour["on"].Active = _chosenColours[i];
        var gear = Hero.GearByColour(_chosenColours, out _);
        _sums.ShowSaleSums(gear);
        int better = gear.Count(ItemSlots.IsBetter);
        _count.Text = Game.Texts.Format("@piecesToSell", gear.Length);
        _better.Text = better > 0 ? Game.Texts.Format("@betterToSell", better) : "";
        _sell.Enabled = gear.Length > 0;
    }

    protected override void OnLaidOut()
    {
        // Relies on Refresh having made the copy before a click can come.
        foreach (var (i, colour) in _colours.Index())
            colour.Clicked = () => _chosenColours![i] ^= true;
    }

    void OnClickSell()
    {
        _chosenColours!.CopyTo(Hero._oneKeySell, 0);
        // The gear is gathered again at the click, so what is sold is what is within reach now. If
        // keeps comes back true, a hint follows.
        Hero.Sell(Hero.GearByColour(_chosenColours, out bool keeps));
        Game.Sound.Interface.Play("getcoin");
        if (keeps)
            Windows.HintText("90000", bad: true);
        // Comes last, because hiding the window clears the colours used above.
        Close();
    }
}
