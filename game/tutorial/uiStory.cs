using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>How it all began, line by line.</summary>
[Window(eUIGameWndType.eDialogStoryType)]
public sealed class uiStory : uiGameWnd
{
    const uint FirstLine = 961000; // text
    const float LineSeconds = 1.5f, Ahead = 12, Longest = 60; // the first press leads ahead, the second one out

    readonly Widget[] _arrTxt = null!;

    float _fElapseTime;
    Action? _then;

    public override IEnumerable<(string Name, Action Show)> Samples => [("", () =>
    {
        Windows.Show(this);
        _fElapseTime = Ahead + _arrTxt.Length * LineSeconds;
    })];

    /// <summary>Tells the story, and then lets something else happen, however it was closed.</summary>
    public void Tell(Action then)
    {
        Windows.Show(this);
        _then = then;
    }

    public override void Refresh()
    {
        foreach (var (line, text) in _arrTxt.Index())
            text.Text = Data.GetGameText(FirstLine + (uint)line, "");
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

    void OnClickFinish()
    {
        if (_fElapseTime >= Ahead)
            Close();
        else
            _fElapseTime = Ahead;
    }
}
