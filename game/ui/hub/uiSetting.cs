/*
 * Ties the controls of the window to Game.Settings and Hero in both directions. OnLaidOut attaches
 * handlers that write each choice straight through, with no separate confirm step, while Refresh
 * copies the stored values back into the controls. Between refreshes, OnFrame redraws only the
 * clock and the frame rate, and only when they differ from the values last shown.
 */
using System.Globalization;

namespace Gloamhold;

/// <summary>Shows the hero and the settings of this machine, and lets the player quit.</summary>
[Window(eUIGameWndType.eDialogSettingType)]
public sealed class uiSetting : uiGameWnd
{
    /// <summary>
    /// The order must match the toggles in _quality: OnLaidOut pairs the two by position, and
    /// Refresh uses an index found here to pick the toggle.
    /// </summary>
    static readonly Quality[] _qualities = [.. Quality.All.Reverse()]; // from the fastest to the best-looking

    const float ScaleStep = .1f;
    const float HeightWithoutHero = 736, HeightWithHero = 1004; // units; without a hero his part is missing

    readonly Widget _popup = null!, _hero = null!, _face = null!, _name = null!, _id = null!, _txtGameTime = null!, _txtDays = null!, _TextVersion = null!;
    readonly Widget _frameRate = null!, _scale = null!, _gift = null!, _controls = null!;
    readonly Toggle[] _quality = null!, _control = null!;
    readonly CheckBox _soundOn = null!, _musicOn = null!, _fillsScreen = null!, _reminds = null!;

    /// <summary>
    /// The values last drawn, which OnFrame compares with the current ones. ShowClock and
    /// ShowFrameRate store them as they draw.
    /// </summary>
    uint _shownTime;
    float _shownRate;

    protected override void OnLaidOut()
    {
        _soundOn.Changed = static on => Game.Settings.SoundOn = on;
        _musicOn.Changed = static on => Game.Settings.MusicOn = on;
        _fillsScreen.Changed = static on => Game.Settings.FillsScreen = on;
        _reminds.Changed = static on => Game.Settings.RemindersOn = on;
        foreach (var (control, choice) in _control.Index())
            choice.Changed = on =>
            {
                // The toggle that goes off is ignored, and so is a choice that Hero already has,
                // such as the one ShowHero selects.
                if (on && Hero.Control != (HeroControl)control)
                    Hero.Control = (HeroControl)control;
            };
        foreach (var (choice, quality) in _quality.Zip(_qualities))
            choice.Changed = on =>
            {
                // Compares names only, because ChangeScale alters the scale under the same name.
                // Selecting the current quality again thus keeps a scale set by hand; another
                // quality replaces it.
                if (!on || Game.Settings.Quality.Name == quality.Name)
                    return;
                Game.Settings.Quality = quality;
                ShowScale();
            };
        (_scale["dec"].Clicked, _scale["add"].Clicked) = (() => ChangeScale(-ScaleStep), () => ChangeScale(ScaleStep));
    }

    public override void Refresh()
    {
        (_soundOn.On, _musicOn.On, _fillsScreen.On, _reminds.On) = (Game.Settings.SoundOn, Game.Settings.MusicOn, Game.Settings.FillsScreen, Game.Settings.RemindersOn);
        // Found by name, since the scale may differ from the listed one. The current name must be
        // in _qualities: FindIndex would otherwise give -1, which is no valid index.
        _quality[Array.FindIndex(_qualities, static quality => quality.Name == Game.Settings.Quality.Name)].On = true;
        ShowScale();
        _hero.Active = _controls.Active = _gift.Active = Game.GetPlayer() is not null; // without a hero nobody would get the gift
        _popup.Height = _hero.Active ? HeightWithHero : HeightWithoutHero;
        if (_hero.Active)
            ShowHero();
        ShowClock();
        ShowFrameRate();
    }

    protected override void OnFrame()
    {
        if (Game.GetServerTime() != _shownTime)
            ShowClock();
        if (Game.FrameRate.Now != _shownRate)
            ShowFrameRate();
    }

    /// <summary>Changes the resolution of the world, as a share of the window's.</summary>
    void ChangeScale(float by)
    {
        var quality = Game.Settings.Quality;
        // Copies the quality with only the scale changed, so its name still matches a toggle. The
        // range holds at both ends: .95 plus .1 becomes 1, not 1.05.
        Game.Settings.Quality = quality with { Scale = Math.Clamp(quality.Scale + by, Quality.LeastScale, 1) };
        ShowScale();
    }

    void ShowScale()
    {
        float scale = Game.Settings.Quality.Scale;
        // Rounding hides the small errors that repeated steps of .1 leave in a float. The buttons
        // below compare the exact scale, which works because clamping lands precisely on the
        // limits.
        _scale.Text = $"{MathF.Round(scale * 100)}%";
        (_scale.Get<Button>("dec").Enabled, _scale.Get<Button>("add").Enabled) = (scale > Quality.LeastScale, scale < 1);
    }

    void ShowFrameRate()
    {
        _shownRate = Game.FrameRate.Now;
        _frameRate.Text = _shownRate == 0 ? "" : Game.Texts.Format("@frameRate", _shownRate.ToString("f2", CultureInfo.InvariantCulture));
    }

    void ShowHero()
    {
        _control[(int)Hero.Control].On = true;
        _face.ShowFace(Hero.Face, Hero.Frame);
        _name.Text = $"{Hero.GetName()}   {Phrases.Level(Hero.GetLevel())}";
        _id.Text = $"{Records.Text(9940011)}{Hero._idServer}#{Hero._idPlayer}";
        // Total hours are used so that days are not lost: 93,900 seconds give 26 hours and 5
        // minutes, where the Hours part alone would be 2.
        var played = TimeSpan.FromSeconds(Hero._fGameTime);
        _txtGameTime.Text = Game.Texts.Format("8081", (int)played.TotalHours, played.Minutes);
        _txtDays.Text = Game.Texts.Format("8080", Hero._uContinuousLogin + 1); // the saved number counts the days before today
    }

    /// <summary>Shows the game's version, and the clock by which the days begin, once the time is known.</summary>
    void ShowClock()
    {
        _shownTime = Game.GetServerTime();
        var time = DateTime.UnixEpoch.AddSeconds(Calendar.ToGameTime(_shownTime));
        // A time of 0 leaves the clock empty, but the version still appears. The invariant culture
        // keeps digits, separators and calendar the same on every machine.
        string clock = _shownTime == 0 ? "" : Game.Texts.Format("@townClock", time.ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture));
        _TextVersion.Text = $"{CommonDefine.Version}   {clock}";
    }

    /// <summary>Closes the window first, so that the picture shows the game.</summary>
    void OnClickSaveScreenShot()
    {
        Close();
        Game.SaveScreenShot();
    }

    void OnClickShowScreenRateHelp() => Windows.HintText("@sharpnessAbout");

    void OnClickShowSystemExplain() => Windows.Of<uiExplanation>().ShowSystemExplain("@keys", "@keysHelp");

    void OnClickQuit() => Game.AskQuit();
}
