/*
 * Shows one of three pages in a window and holds back results while an animation runs. The tabs
 * decide the page: ShowPage switches one on, PageIndex reads them back, and Refresh makes the
 * matching page visible and refreshes only that one. The pages share one BoothAnimation, which a
 * change of tab, the skip box, the back button and Hide all finish. OnLaidOut creates the
 * animation, the dialog and the pages, so it has to run before the other methods.
 */
namespace Gloamhold;

/// <summary>Madam Maybe's booth, with a page each for the wheel, the summons and the artifact draw.</summary>
[Window(eUIGameWndType.eDialogSlotType)]
public sealed partial class uiSlot : uiGameWnd
{
    const string SkipKey = "SkipSlotAnim";

    readonly Widget[] _pages = null!;
    readonly Tab[] _tabs = null!;
    readonly Widget _skipLine = null!, _turnsLeft = null!, _dlgExchange = null!;
    readonly CheckBox _skip = null!;
    readonly Button _soulShop = null!;

    BoothAnimation _animation = null!;
    TicketDialog _ticketDialog = null!;
    WheelPage _wheel = null!;
    SummonPage _summon = null!;
    ArtifactPage _artifacts = null!;

    BoothPage CurrentPage => PageIndex switch { 0 => _wheel, 1 => _summon, _ => _artifacts };

    /// <summary>
    /// A tab counts only if it is both on and active. If none does, FindIndex gives -1 and Max
    /// turns that into 0, the wheel; this happens when the only tab that is on belongs to a page
    /// the hero can't use yet.
    /// </summary>
    int PageIndex => Math.Max(0, Array.FindIndex(_tabs, static tab => tab is { On: true, Active: true }));

    public void OnClickShowSlotUI() => ShowPage(0);

    public void OnClickShowCallUI() => ShowPage(1);

    public void OnClickShowArtifactUI() => ShowPage(2);

    public override void OnHrefAnalysis(string[] param)
    {
        if (param is [_, "SubWnd", "0", ..])
            OnClickShowSlotUI();
        else if (param is [_, "SubWnd", "1", ..])
            OnClickShowCallUI();
    }

    public override void Show()
    {
        _wheel.Greet();
        base.Show();
    }

    public override void Refresh()
    {
        if (_animation.IsPlaying)
            return; // the result stays hidden until the animation has ended
        (_tabs[1].Active, _tabs[2].Active) = (Hero.CanSummon, Hero.CanDrawArtifacts);
        // Read after the tabs' Active flags are set, because PageIndex depends on them; read
        // earlier, it could pick a page that has just been locked.
        int page = PageIndex;
        Hero.HasSeenWheel |= page == 0;
        Hero.HasSeenSummons |= page == 1;
        _tabs[0]["new"].Active = Hero.HasWheelGift;
        _tabs[1]["new"].Active = Hero.HasSummonGift;
        _tabs[2]["new"].Active = Hero.IsArtifactDrawFree;
        foreach (var (i, view) in _pages.Index())
            view.Active = i == page;
        (_soulShop.Active, _turnsLeft.Active, _skipLine.Active, _skip.On) = (page == 1, page == 0, page < 2, Game.Preferences.Get(SkipKey, 0) == 1);
        _turnsLeft.Text = Game.Texts.Format("@turnsLeft", Hero._uRefreshTimes[(int)_eRefreshType.Slot]);
        CurrentPage.Refresh();
    }

    /// <summary>The first press ends an animation or closes the ticket dialog; only the next one closes the window.</summary>
    public override bool CanOnPressBack()
    {
        // Has to be read before the calls below end what it tests.
        bool free = !_animation.IsPlaying && !_ticketDialog.IsOpen;
        _animation.Finish();
        _ticketDialog.Close();
        return free;
    }

    public override void Hide()
    {
        _animation.Finish();
        _ticketDialog.Close();
        _artifacts.Clear();
        base.Hide();
    }

    protected override void OnLaidOut()
    {
        (_animation, _ticketDialog) = (new(_skip), new(_dlgExchange));
        // The pages take the dialog and the animation in their constructors, so both have to exist
        // by now.
        _wheel = _pages[0].Add(new WheelPage(_pages[0], _ticketDialog, _animation));
        _summon = _pages[1].Add(new SummonPage(_pages[1], _animation));
        _artifacts = _pages[2].Add(new ArtifactPage(_pages[2], _animation));
        // Refresh returns early while an animation plays, so without this a change of tab could
        // leave the old page in view.
        foreach (var tab in _tabs)
            tab.Changed = _ => _animation.Finish();
        _skip.Changed = on =>
        {
            BoothAnimation.SaveChoice(SkipKey, on);
            if (on)
                _animation.Finish();
        };
    }

    void ShowPage(int page)
    {
        _tabs[page].On = true;
        Windows.Show(this);
    }

    void OnClickShowOdds() => Windows.Of<uiOdds>().ShowOdds(CurrentPage.RulesAndPrizes.Rules, CurrentPage.RulesAndPrizes.Odds);

    void OnClickCallShop()
    {
        _animation.Finish();
        Windows.Show<uiSoulShop>();
    }
}
