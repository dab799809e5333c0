namespace Gloamhold;

/// <summary>Asks before a film whether the player watches it, skips it, or buys the pass that replaces all films. Closing the window gives no reward.</summary>
[Window(eUIGameWndType.eDialogSkipAd)]
public sealed class uiSkipAd : uiGameWnd
{
    readonly Widget _txtRedPackTips = null!, _pass = null!, _about = null!, _icon = null!;
    readonly Button _go = null!, _watch = null!, _offer = null!;
    readonly CheckBox _box = null!;

    Action _watched = static () => { };

    public override int Floor => 7;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", () => Ask(static () => { })),
        ("watch", () =>
        {
            Hero._curSkipAdTimes.data = GameSwitch._skipADTimes;
            Ask(static () => { });
        }),
    ];

    /// <param name="watched">Called when the film is over, or not necessary.</param>
    public void Ask(Action watched)
    {
        _watched = watched;
        _box.On = Hero.VideoSkips == 0; // "Don't ask again today" is only ticked if no skips are left, because the player can use them only here
        Windows.Show(this);
    }

    public override void Refresh()
    {
        _txtRedPackTips.Active = GameSwitch._skipADTimes > 0;
        _txtRedPackTips.Text = Game.Texts.Format("40090052", GameSwitch._skipADTimes, Hero.VideoSkips);
        _go["txt"].Say(Hero.VideoSkips > 0 ? "@skipFilm" : "@watchFilm");
        _watch.Active = Hero.VideoSkips > 0; // a player who can skip the film may want to watch it
        if (Data.GetGiftBoxByProductID(Player.FilmPass) is not { } giftBox)
            return;
        _offer.Active = Hero.WhyNotBuy(giftBox) is null;
        (_pass.Text, _about.Text, _icon.Icon) = (giftBox.GetName(), giftBox.GetDesc(0), giftBox._iconMain);
    }

    public override void Hide()
    {
        base.Hide();
        if (!_box.On)
            return;
        Data._hideSkipADUI = Game.GetTodayTime();
        Data.SaveCacheData();
    }

    void OnClickShowAd()
    {
        Close();
        Windows.Of<uiVideo>().SkipOrShowFilm(_watched);
    }

    void OnClickWatch()
    {
        Close();
        Windows.Of<uiVideo>().ShowFilm(_watched);
    }

    void OnClickBuyAdCard()
    {
        Close();
        Windows.Of<uiOffsale>().ShowGiftBox(Data.GetGiftBoxByProductID(Player.FilmPass)!._id, _watched); // the pass replaces this film, too
    }
}
