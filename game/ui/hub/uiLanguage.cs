namespace Gloamhold;

/// <summary>Lets the player choose one of four languages. The choice applies at once.</summary>
public sealed class uiLanguage : uiGameWnd
{
    readonly Toggle[] _languages = null!;

    protected override void OnLaidOut()
    {
        foreach (var (i, choice) in _languages.Index())
            choice.Changed = on =>
            {
                if (on)
                    Game.Settings.Language = (Language)(i + 1);
            };
    }

    public override void Refresh() => _languages[(int)Game.Settings.Language - 1].On = true;
}
