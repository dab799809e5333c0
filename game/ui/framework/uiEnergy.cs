/*
 * Refresh reads all that is shown from the hero, and the button only asks him to buy.
 */
using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>His energy, when the next point comes, and more of it for gems.</summary>
public sealed class uiEnergy : uiGameWnd
{
    readonly Widget _left = null!, _full = null!, _amount = null!, _price = null!;
    readonly Countdown _next = null!;
    readonly Button _buy = null!;

    public override void Refresh()
    {
        var (energy, gems) = Hero.NextEnergy;
        // Energy above the maximum, such as 130/100, also counts as full and hides the countdown.
        bool full = Hero.GetEnergy() >= Hero.GetEnergyMax();
        _left.Text = $"{Hero.GetEnergy()}/{Hero.GetEnergyMax()}";
        (_next.Active, _full.Active) = (!full, full);
        _next.Remaining = Hero.GetNextEnergyTime();
        _amount.Text = $"+{energy}";
        _price["txt"].Text = gems.ToString();
        _buy.Enabled = Hero.CanAddEnergy(energy);
    }

    /// <summary>
    /// The end of the countdown is reported as a change, so that Refresh reads the energy again.
    /// </summary>
    protected override void OnLaidOut() => _next.Ended = Windows.Changed;

    void OnClickBuy() => Hero.BuyEnergy();
}
