namespace Gloamhold;

/// <summary>How it all began, and what lies behind the last door, line by line. At the title one sees meanwhile what it is about.</summary>
[Window(eUIGameWndType.eDialogStoryType)]
public sealed class uiStory : uiGameWnd
{
    const uint Beginning = 961000, End = 961100; // texts of the first lines
    const float LineSeconds = 1.5f, PageSeconds = 13, FadeSeconds = .5f, Longest = 60; // there are two pages: the first press shows all of one, the next ones turn it and lead out
    const float Low = -262, High = -24; // under the lantern, or in the sky over the tower

    readonly Widget _night = null!, _sky = null!, _lines = null!;
    readonly Widget[] _arrTxt = null!;

    uint _firstLine = Beginning;
    int _page;
    float _fElapseTime;
    Action? _then;

    public override IEnumerable<(string Name, Action Show)> Samples => [("", () => ShowPage(Beginning, 0)), ("end", () => ShowPage(End, 1))];

    /// <summary>Tells how it began, and then lets something else happen, however the window was closed.</summary>
    public void Tell(Action then) => Tell(Beginning, then);

    /// <summary>The same for whoever stands at the last door.</summary>
    public void TellEnd(Action then) => Tell(End, then);

    public override void Refresh()
    {
        bool seesTower = Windows.Of<uiHome>().IsArriving;
        (_night.Active, _sky.Active) = (!seesTower, seesTower);
        _lines.Position = _lines.Position with { Y = seesTower ? High : Low };
        foreach (var (line, text) in _arrTxt.Index())
            text.Text = Data.GetGameText(_firstLine + (uint)(_page * _arrTxt.Length + line), "");
    }

    public override void Show()
    {
        if (!Root.Active)
            Turn(0);
        base.Show();
    }

    public override void Hide()
    {
        base.Hide();
        var then = _then;
        (_firstLine, _then) = (Beginning, null); // a link leads there, too
        then?.Invoke();
    }

    protected override void OnFrame()
    {
        _fElapseTime += Scene.Clock.Delta;
        float leaves = _page > 0 ? 1 : Math.Clamp((PageSeconds - _fElapseTime) / FadeSeconds, 0, 1);
        foreach (var (line, text) in _arrTxt.Index())
            text.Alpha = leaves * Math.Clamp(_fElapseTime / LineSeconds - line, 0, 1);
        if (leaves == 0)
            Turn(1);
        else if (_fElapseTime >= Longest)
            Close();
    }

    void Turn(int page)
    {
        (_page, _fElapseTime) = (page, 0);
        Refresh();
    }

    void Tell(uint firstLine, Action then)
    {
        _firstLine = firstLine;
        Windows.Show(this);
        _then = then;
    }

    void ShowPage(uint firstLine, int page)
    {
        Tell(firstLine, static () => { });
        Turn(page);
        ShowLines();
    }

    void ShowLines() => _fElapseTime = _arrTxt.Length * LineSeconds;

    void OnClickFinish()
    {
        bool whole = _fElapseTime >= _arrTxt.Length * LineSeconds;
        if (whole && _page > 0)
        {
            Close();
            return;
        }
        if (whole)
            Turn(1);
        ShowLines(); // who is in a hurry reads fast
    }
}
