/*
 * Shows the hero's energy and offers two ways to get more. Refresh derives all texts and button
 * states from the hero and keeps none of its own, while the click handlers only pass the request
 * on. When the countdown ends, the windows are told of a change.
 */
namespace Gloamhold;

/// <summary>The window for energy: the amount, the time until the next point, and more for gems or films.</summary>
public sealed class uiEnergy : uiGameWnd
{
    const float HeightWithFilms = 600, HeightWithoutFilms = 470;

    readonly Widget _card = null!, _left = null!, _full = null!, _note = null!, _amount = null!, _price = null!, _videos = null!, _videoAmount = null!;
    readonly Countdown _next = null!;
    readonly Button _buy = null!, _watch = null!;

    public override bool Overshoots => true;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        .. base.Samples,
        ("some", () =>
        {
            // Leaves the hero one point short of full: at 30 of 100 it adds 69.
            Hero.AddEnergy(Hero.GetEnergyMax() - 1 - Hero.GetEnergy());
            Windows.Show(this);
        }),
        ("watched", () =>
        {
            Hero.AddEnergy(-Hero.GetEnergy());
            // Takes film rewards until one is refused, which uses up the films.
            while (Hero.OnVideoReward(gem: false))
            {
            }
            Windows.Show(this);
        }),
    ];

    public override void Refresh()
    {
        var (energy, gems) = Hero.NextEnergy;
        // Energy above the maximum counts as full too.
        bool full = Hero.GetEnergy() >= Hero.GetEnergyMax();
        _left.Text = $"{Hero.GetEnergy()}/{Hero.GetEnergyMax()}";
        (_next.Active, _full.Active) = (!full, full);
        _next.Remaining = Hero.GetNextEnergyTime();
        _amount.Text = $"+{energy}";
        _price["txt"].Text = gems.ToString();
        _buy.Enabled = Hero.CanAddEnergy(energy);
        // If the hero isn't full but the purchase is refused, the note gives the room left, such
        // as 5 at 95 of 100.
        _note.Text = full || _buy.Enabled ? Game.Texts["@wayDownCosts"] : Game.Texts.Format("@energyRoom", Hero.GetEnergyMax() - Hero.GetEnergy());
        // With no films left the button disappears and the card shrinks; with some left it may
        // still be disabled.
        _watch.Active = Hero.VideosForEnergy > 0;
        _card.Height = _watch.Active ? HeightWithFilms : HeightWithoutFilms;
        _watch.Enabled = Hero.CanWatchForEnergy;
        _videoAmount.Text = $"+{Data.GetGameConfig()._uVideoADRewardEnergy.data}";
        _videos.Text = Game.Texts.Format("1692", Hero.VideosForEnergy);
    }

    protected override void OnLaidOut() => _next.Ended = Windows.Changed;

    void OnClickBuy() => Hero.BuyEnergy();

    void OnClickWatch() => Windows.Of<uiVideo>().Watch(static () => Hero.OnVideoReward(gem: false));
}
