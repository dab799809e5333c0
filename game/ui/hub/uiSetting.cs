using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>The settings of this machine: picture, sound, language, and the way out.</summary>
[Window(eUIGameWndType.eDialogSettingType)]
public sealed class uiSetting : uiGameWnd
{
    static readonly Quality[] _qualities = [.. Quality.All.Reverse()]; // from the quickest to the most beautiful

    readonly Toggle[] _quality = null!;
    readonly CheckBox _soundOn = null!, _musicOn = null!;

    protected override void OnLaidOut()
    {
        _soundOn.Changed = static on => Game.Settings.SoundOn = on;
        _musicOn.Changed = static on => Game.Settings.MusicOn = on;
        foreach (var (choice, quality) in _quality.Zip(_qualities))
            choice.Changed = on =>
            {
                if (on)
                    Game.Settings.Quality = quality;
            };
    }

    public override void Refresh()
    {
        (_soundOn.On, _musicOn.On) = (Game.Settings.SoundOn, Game.Settings.MusicOn);
        _quality[_qualities.IndexOf(Game.Settings.Quality)].On = true;
    }

    void OnClickQuit() => Game.AskQuit();
}
