namespace Gloamhold;

/// <summary>Sells gear by its colour: what lies in the storage, or in the dungeon in his bag. The choice with which he has sold is kept for the next time.</summary>
public sealed class uiSellByColour : uiGameWnd
{
    readonly Button[] _colours = null!;
    readonly Widget _count = null!, _better = null!, _sums = null!;
    readonly Button _sell = null!;

    bool[] _kept = [];

    public override int Floor => 1;

    public override IEnumerable<(string Name, Action Show)> Samples => [("", () =>
    {
        foreach (uint sword in (ReadOnlySpan<uint>)[111003, 111012, 111106])
            Hero.GetReward(sword, 1, "sample", shows: false);
        Array.Fill(Hero._oneKeySell, true);
        Windows.Show(this);
    })];

    public override void Show()
    {
        base.Show();
        _kept = [.. Hero._oneKeySell];
    }

    public override void Hide()
    {
        base.Hide();
        _kept.CopyTo(Hero._oneKeySell, 0);
    }

    public override void Refresh()
    {
        foreach (var (i, colour) in _colours.Index())
            colour["on"].Active = Hero._oneKeySell[i];
        var gear = Hero.GearByColour(out _);
        _sums.ShowSums(gear);
        int better = gear.Count(ItemSlots.IsBetter);
        _count.Text = Game.Texts.Format("@piecesToSell", gear.Length);
        _better.Text = better > 0 ? Game.Texts.Format("@betterToSell", better) : "";
        _sell.Enabled = gear.Length > 0;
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
        _kept = [.. Hero._oneKeySell];
        Game.Sound.Interface.Play("getcoin");
        if (keeps)
            Windows.HintText("90000", bad: true);
        Close();
    }
}
