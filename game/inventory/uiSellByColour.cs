using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>Sells gear by its colour: what lies in the storage, or in the dungeon in his bag. The choice is kept for the next time.</summary>
public sealed class uiSellByColour : uiGameWnd
{
    readonly Button[] _colours = null!;
    readonly Widget _count = null!;
    readonly Button _sell = null!;

    public override int Floor => 1;

    public override void Refresh()
    {
        foreach (var (i, colour) in _colours.Index())
            colour["on"].Active = Hero._oneKeySell[i];
        int count = Hero.GearByColour(out _).Length;
        _count.Text = Game.Texts.Format("@piecesToSell", count);
        _sell.Enabled = count > 0;
    }

    protected override void OnLaidOut()
    {
        foreach (var (i, colour) in _colours.Index())
            colour.Clicked = () => Hero._oneKeySell[i] ^= true;
    }

    void OnClickSell()
    {
        var gear = Hero.GearByColour(out bool keeps);
        Hero.Sell(gear);
        Game.Sound.Interface.Play("getcoin");
        if (keeps)
            Windows.HintText("90000", bad: true);
        Close();
    }
}
