using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>A question over everything else, answered with yes or no.</summary>
public sealed class uiTip(GameApplication game, string title, string question, Action yes, Action? no = null) : uiGameWnd(game)
{
    readonly Widget _title = null!, _text = null!;

    public override void OnLaidOut() => (_title.TextId, _text.TextId) = (title, question);

    void OnClickYes()
    {
        Close();
        yes();
    }

    void OnClickNo()
    {
        Close();
        no?.Invoke();
    }
}
