using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>How it all began, and what lies behind the last door, line by line.</summary>
[Window(eUIGameWndType.eDialogStoryType)]
public sealed class uiStory : uiGameWnd
{
    const uint Beginning = 961000, End = 961100; // texts of the first lines
    const float LineSeconds = 1.5f, Ahead = 12, Longest = 60; // the first press leads ahead, the second one out

    readonly Widget[] _arrTxt = null!;

    uint _firstLine = Beginning;
    float _fElapseTime;
    Action? _then;

    public override IEnumerable<(string Name, Action Show)> Samples => [("", () => ShowAll(Beginning)), ("end", () => ShowAll(End))];

    /// <summary>Tells how it began, and then lets something else happen, however the window was closed.</summary>
    public void Tell(Action then) => Tell(Beginning, then);

    /// <summary>The same for whoever stands at the last door.</summary>
    public void TellEnd(Action then) => Tell(End, then);

    public override void Refresh()
    {
        foreach (var (line, text) in _arrTxt.Index())
            text.Text = Data.GetGameText(_firstLine + (uint)line, "");
    }

    public override void Show()
    {
        if (!Root.Active)
            _fElapseTime = 0;
        base.Show();
    }

    public override void Hide()
    {
        base.Hide();
        var then = _then;
        _then = null;
        then?.Invoke();
    }

    protected override void OnFrame()
    {
        _fElapseTime += Scene.Clock.Delta;
        foreach (var (line, text) in _arrTxt.Index())
            text.Alpha = Math.Clamp(_fElapseTime / LineSeconds - line, 0, 1);
        if (_fElapseTime >= Longest)
            Close();
    }

    void Tell(uint firstLine, Action then)
    {
        _firstLine = firstLine;
        Windows.Show(this);
        _then = then;
    }

    void ShowAll(uint firstLine)
    {
        Tell(firstLine, static () => { });
        _fElapseTime = Ahead + _arrTxt.Length * LineSeconds;
    }

    void OnClickFinish()
    {
        if (_fElapseTime >= Ahead)
            Close();
        else
            _fElapseTime = Ahead;
    }
}
