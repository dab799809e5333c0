namespace Gloamhold;

/// <summary>Whose letters, icons and libraries the game is made with.</summary>
public sealed class uiCredits : uiGameWnd
{
    readonly Widget _text = null!;

    protected override void OnLaidOut() => _text.Text = Game.Assets.Text("credits.txt") ?? "";
}
