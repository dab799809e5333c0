using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>The town's window. It is there from the first moment; until all is loaded and the player comes in, the title picture covers the town.</summary>
public sealed class uiHome(GameApplication game) : uiGameWnd(game)
{
    const int Tips = 7; // texts 0 to 6; the first one is for the very first start
    const float MaskFadeTime = .5f;

    readonly Widget _hud = null!, _uiLoadingMaskWnd = null!, _loading = null!, _uiLoadingPercent = null!, _uiLoadingTips = null!, _start = null!;
    readonly ProgressBar _uiLoadingBar = null!;

    bool _loaded, _arrived;

    public override void OnLaidOut()
    {
        _uiLoadingTips.TextId = (Game.Settings.FirstStart ? 0 : Game.Scene.Dice.Whole(1, Tips)).ToString();
        _uiLoadingMaskWnd.Active = !_arrived;
        _hud.Active = _arrived;
        ShowLoaded();
    }

    public override void OnPressBack() => Game.AskQuit();

    protected override void OnStarted() => Run(Load());

    // The bar shows how much of the bundle has been read and found whole.
    IEnumerator<Wait> Load()
    {
        float read = 0;
        var reading = Task.Run(() => Game.Assets.Check(share => read = share));
        while (!reading.IsCompleted)
        {
            ShowProgress(read);
            yield return Wait.Frame;
        }
        reading.GetAwaiter().GetResult();
        ShowProgress(1);
        yield return Wait.Frame;
        Game.EnterTown();
        _loaded = true;
        ShowLoaded();
    }

    void ShowProgress(float part)
    {
        _uiLoadingBar.Jump(part); // it already moves evenly
        _uiLoadingPercent.Text = $"{part * 100:0}%";
    }

    void ShowLoaded()
    {
        _loading.Active = !_loaded;
        _start.Active = _loaded;
    }

    void OnClickStart()
    {
        if (!_loaded || _arrived)
            return;
        _arrived = true;
        Game.Settings.FirstStart = false;
        Game.Sound.Music.Play("home");
        _uiLoadingMaskWnd.FadeTo(0, MaskFadeTime).Real().Then(() => _uiLoadingMaskWnd.Active = false);
        _hud.Active = true;
    }

    void OnClickSetting() => Game.Windows.Show(new uiSetting(Game));

    void OnClickLanguage() => Game.Windows.Show(new uiLanguage(Game));
}
