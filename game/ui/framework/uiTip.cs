using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>A question over everything else, answered with yes or no.</summary>
[Window(eUIGameWndType.eDialogTipsType)]
public sealed partial class uiTip : uiGameWnd
{
    readonly Widget _title = null!, _text = null!;

    string _question = "", _about = "";
    Action? _yes, _no;

    public override int Floor => 3;

    public override IEnumerable<(string Name, Action Show)> Samples => [("quit", static () => Game.AskQuit())];

    /// <summary>Asks with the text of an id below the title of another one.</summary>
    public void Ask(string about, string question, Action yes, Action? no = null)
    {
        (_about, _question, _yes, _no) = (about, question, yes, no);
        Windows.Show(this);
    }

    public override void Refresh() => (_title.TextId, _text.TextId) = (_about, _question);

    public override void Hide()
    {
        base.Hide();
        var no = _no;
        (_yes, _no) = (null, null);
        no?.Invoke();
    }

    void OnClickYes()
    {
        var yes = _yes;
        _no = null;
        Close();
        yes?.Invoke();
    }
}
