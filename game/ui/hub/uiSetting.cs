using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>The settings of this machine: picture, sound, language, and the way out.</summary>
public sealed class uiSetting(GameApplication game) : uiGameWnd(game)
{
    readonly Toggle[] _quality = null!;
    readonly CheckBox _soundOn = null!, _musicOn = null!;

    public override void OnLaidOut()
    {
        var settings = Game.Settings;
        _soundOn.On = settings.SoundOn;
        _musicOn.On = settings.MusicOn;
        _soundOn.Changed = on => settings.SoundOn = on;
        _musicOn.Changed = on => settings.MusicOn = on;
        for (int i = 0; i < _quality.Length; i++)
        {
            var quality = Quality.All[^(i + 1)]; // from the quickest to the most beautiful
            _quality[i].On = settings.Quality == quality;
            _quality[i].Changed = on =>
            {
                if (on)
                    settings.Quality = quality;
            };
        }
    }

    void OnClickLanguage() => Game.Windows.Show(new uiLanguage(Game));

    void OnClickCredits() => Game.Windows.Show(new uiCredits(Game));

    void OnClickQuit() => Game.AskQuit();

    void OnClickClose() => Close();
}
