using System.Diagnostics;

namespace Gloamhold;

// The title, which covers the town until everything is loaded and the player starts.
public sealed partial class uiHome
{
    const float MaskFadeTime = .5f, PulseTime = 1.1f, PulseDepth = .55f;
    const float HeldSaveTimeout = 30; // seconds to wait for a save that another program keeps open

    static readonly TimeSpan _loadingBudget = TimeSpan.FromMilliseconds(8); // in each frame

    readonly Widget _uiLoadingMaskWnd = null!, _loading = null!, _uiLoadingPercent = null!, _uiLoadingTips = null!, _start = null!, _who = null!, _version = null!;
    readonly ProgressBar _uiLoadingBar = null!;

    bool _hasEntered;

    /// <summary>True when everything is loaded and the player can start.</summary>
    public bool Loaded { get; private set; }

    /// <summary>True while the camera flies from the title into the town.</summary>
    public bool IsArriving => _hasEntered && Game.IsAtTitle;

    /// <summary>Leads from the title into the town, or to the layer on which the last session ended.</summary>
    public void Enter()
    {
        if (!Loaded || _hasEntered)
            return;
        _hasEntered = true;
        Game.Settings.IsFirstStart = false;
        Windows.CloseDialogs();
        var hero = Game.StartPlaying();
        if (Game.ResumeGame()) // the hero is on the layer where the last session ended
        {
            _uiLoadingMaskWnd.Active = false;
            return;
        }
        _uiLoadingMaskWnd.FadeTo(0, MaskFadeTime).Real().Then(() => _uiLoadingMaskWnd.Active = false);
        hero.Sweep.CollectDoneRounds();
        _town.Alpha = .001f; // invisible until the flight ends, but already drawn: the first time takes longest
        _hud.Active = hero.HasName;
        if (hero.HasName)
            FlyToTown();
        else
            Windows.Of<uiStory>().Tell(then: FlyToTown); // a new hero hears the story first, with the tower in view
        RequestGuests();
        Windows.Changed();
    }

    protected override void OnStarted()
    {
        _version.Text = $"{CommonDefine._showBuildVersion}{CommonDefine._buildversion}";
        Game.Sound.Music.Play("title");
        Run(Load());
    }

    // Checks the asset bundle in another thread, while each frame reads some of the tables. The bar shows the progress of both.
    IEnumerator<Wait> Load()
    {
        float checkedShare = 0, secondsHeld = 0;
        string? tip = _uiLoadingTips.TextId;
        var reading = Task.Run(() => Game.Assets.Check(share => checkedShare = share));
        while (!reading.IsFaulted && !(reading.IsCompleted && Game.Data.IsLoadingFinish()))
        {
            long begun = Stopwatch.GetTimestamp();
            do
                Game.Data.UpdateLoading();
            while (!Game.Data.IsLoadingFinish() && !Game.Data.IsSaveLocked && Stopwatch.GetElapsedTime(begun) < _loadingBudget);
            if (Game.Data.IsSaveLocked)
            {
                _uiLoadingTips.TextId = "@heldSave";
                if ((secondsHeld += Scene.Clock.RealDelta) > HeldSaveTimeout)
                    Game.Data.GiveUpLockedSave();
            }
            ShowProgress((checkedShare + Game.Data.GetLoadingPercent()) / 2);
            yield return Wait.Frame;
        }
        reading.GetAwaiter().GetResult();
        _uiLoadingTips.TextId = tip; // the wait for the save is over
        ShowProgress(1);
        yield return Wait.Frame;
        Loaded = true;
        ShowLoaded();
        Windows.Changed();
        if (Game.GetPlayer() is { } hero)
            Game.Title?.Show(hero);
        if (Game.IsAtTitle && !uiAgreement.IsAgree)
            Windows.Show<uiAgreement>();
        Game.OfferKnownHeroes();
        Game.Rehearse();
    }

    void FlyToTown()
    {
        Game.Sound.Music.Play("home");
        Game.Title!.FlyToTown(Hero, EndFlight);
    }

    void EndFlight()
    {
        Game.Title!.Node.Destroy();
        _town.FadeTo(1, MaskFadeTime).Real();
        _hud.Active = true;
        AskName();
        Windows.Changed();
    }

    /// <summary>Tells a new hero the story of the town, and asks for his name.</summary>
    public static void GreetNewHero() => Windows.Of<uiStory>().Tell(then: AskName);

    static void AskName()
    {
        if (!Hero.HasName)
            Windows.Show<uiRename>();
    }

    void ShowProgress(float part)
    {
        _uiLoadingBar.Jump(part); // no animation: the progress is already even
        _uiLoadingPercent.Text = $"{part * 100:0}%";
    }

    void ShowLoaded()
    {
        _loading.Active = !Loaded;
        _hud.Active = Loaded;
        _start.Active = Loaded && uiAgreement.IsAgree;
        if (Loaded)
            _start.FadeTo(PulseDepth, PulseTime).Ease(Ease.InOutSine).PingPong().Real();
    }

    void ShowHeroName() => _who.Text = Loaded && Game.GetPlayer() is { HasName: true } hero ? $"{Markup.Escape(hero.GetName())}   {Phrases.Level(hero.GetLevel())}" : "";

    void OnClickStart() => Enter();
}
