namespace Gloamhold;

/// <summary>The credits: the fonts, icons and libraries that the game uses.</summary>
public sealed class uiCredits : uiGameWnd
{
    readonly Widget _text = null!;

    protected override void OnLaidOut() => _text.Text = Game.Assets.Text("credits.txt") ?? "";
}
