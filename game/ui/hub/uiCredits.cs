using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>Whose letters, icons and libraries the game is made with.</summary>
public sealed class uiCredits(GameApplication game) : uiGameWnd(game)
{
    readonly Widget _text = null!;

    public override void OnLaidOut() => _text.Text = Game.Assets.Text("credits.txt") ?? "";

    void OnClickClose() => Close();
}
