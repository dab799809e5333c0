using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>The four languages, each in its own words. A choice shows at once.</summary>
public sealed class uiLanguage(GameApplication game) : uiGameWnd(game)
{
    readonly Toggle[] _languages = null!;

    public override void OnLaidOut()
    {
        for (int i = 0; i < _languages.Length; i++)
        {
            var language = (Language)(i + 1);
            _languages[i].On = Game.Settings.Language == language;
            _languages[i].Changed = on =>
            {
                if (on)
                    Game.Settings.Language = language;
            };
        }
    }

    void OnClickClose() => Close();
}
