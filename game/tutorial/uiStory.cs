namespace Gloamhold;

/// <summary>Tells the beginning of the story, or what is behind the last door, line by line. At the title, the player sees the tower meanwhile.</summary>
[Window(eUIGameWndType.eDialogStoryType)]
public sealed class uiStory : uiGameWnd
{
    const uint BeginningText = 961000, EndText = 961100; // ids of the first lines
    const float LineSeconds = 1.5f, PageSeconds = 13, FadeSeconds = .5f, MaxSeconds = 60; // seconds; the first click shows the whole page, the next ones lead to the second page and out
    const float LanternTextY = -262, SkyTextY = -24; // the text is under the lantern, or in the sky above the tower

    readonly Widget _night = null!, _sky = null!, _lines = null!;
    readonly Widget[] _arrTxt = null!;

    uint _firstLine = BeginningText;
    int _page;
    float _fElapseTime;
    Action? _closed;

    public override IEnumerable<(string Name, Action Show)> Samples => [("", () => ShowPage(BeginningText, page: 0)), ("end", () => ShowPage(EndText, page: 1))];

    /// <summary>Tells the beginning of the story. Calls back when the window is closed in any way.</summary>
    public void Tell(Action then) => Tell(BeginningText, then);

    /// <summary>Tells what is behind the last door. Calls back when the window is closed in any way.</summary>
    public void TellEnd(Action then) => Tell(EndText, then);

    public override void Refresh()
    {
        bool seesTower = Windows.Of<uiHome>().IsArriving;
        (_night.Active, _sky.Active) = (!seesTower, seesTower);
        _lines.Position = _lines.Position with { Y = seesTower ? SkyTextY : LanternTextY };
        foreach (var (line, text) in _arrTxt.Index())
            text.Text = Data.GetGameText(_firstLine + (uint)(_page * _arrTxt.Length + line), "");
    }

    public override void Show()
    {
        if (!Root.Active)
            BeginPage(0);
        base.Show();
    }

    public override void Hide()
    {
        base.Hide();
        var then = _closed;
        (_firstLine, _closed) = (BeginningText, null); // a link that opens this window shows the beginning
        then?.Invoke();
    }

    protected override void OnFrame()
    {
        _fElapseTime += Scene.Clock.Delta;
        float pageAlpha = _page > 0 ? 1 : Math.Clamp((PageSeconds - _fElapseTime) / FadeSeconds, 0, 1);
        foreach (var (line, text) in _arrTxt.Index())
            text.Alpha = pageAlpha * Math.Clamp(_fElapseTime / LineSeconds - line, 0, 1);
        if (pageAlpha == 0)
            BeginPage(1);
        else if (_fElapseTime >= MaxSeconds)
            Close();
    }

    void BeginPage(int page)
    {
        (_page, _fElapseTime) = (page, 0);
        Refresh();
    }

    void Tell(uint firstLine, Action then)
    {
        _firstLine = firstLine;
        Windows.Show(this);
        _closed = then;
    }

    void ShowPage(uint firstLine, int page)
    {
        Tell(firstLine, static () => { });
        BeginPage(page);
        ShowLines();
    }

    void ShowLines() => _fElapseTime = _arrTxt.Length * LineSeconds;

    void OnClickFinish()
    {
        bool isPageShown = _fElapseTime >= _arrTxt.Length * LineSeconds;
        if (isPageShown && _page > 0)
        {
            Close();
            return;
        }
        if (isPageShown)
            BeginPage(1);
        ShowLines(); // a player who clicks reads fast
    }
}
