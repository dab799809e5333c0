namespace Gloamhold;

/// <summary>The console for testers. Its commands change the hero and the game. Tab completes a command, and the arrow keys bring back earlier ones.</summary>
public sealed class uiConsole : uiGameWnd
{
    const int MaxLogLines = 16, MaxSuggestions = 6;

    readonly TextField _line = null!;
    readonly Widget _said = null!, _offers = null!;

    readonly List<string> _log = [], _history = [];
    int _historyIndex; // the index of the earlier line that the arrow keys have brought back

    public override int Floor => 8;

    public override bool Pops => false;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        .. base.Samples,
        ("said", () =>
        {
            Windows.Show(this);
            RunLine("ADDITEM");
            RunLine("ADDGEM 5");
            SetLine("RESET");
        }),
    ];

    /// <summary>Runs a command, and shows it with its answer.</summary>
    public void RunLine(string line)
    {
        _history.Remove(line);
        _history.Add(line);
        _historyIndex = _history.Count;
        _log.Add($"> {line}");
        if (Windows.RunCMD(line) is { Length: > 0 } answer)
            _log.AddRange(answer.Split('\n'));
        _log.RemoveRange(0, Math.Max(0, _log.Count - MaxLogLines));
        _said.Text = string.Join('\n', _log.Select(Markup.Escape));
    }

    public override void Show()
    {
        base.Show();
        SetLine("");
    }

    protected override void OnLaidOut()
    {
        (_line.KeepsKeys, _line.Changed, _line.Finished) = (true, ShowSuggestions, Finish);
        ShowSuggestions("");
    }

    protected override void OnFrame()
    {
        Game.Canvas.Focus ??= _line;
        if (Game.Input.Pressed(Key.Tab))
            Complete();
        else if (Game.Input.Pressed(Key.Up))
            Recall(-1);
        else if (Game.Input.Pressed(Key.Down))
            Recall(1);
    }

    void Finish(string line)
    {
        if (line.Length == 0)
            return;
        SetLine("");
        RunLine(line);
    }

    /// <summary>Shows the commands that begin like the typed line, or the arguments of the typed command.</summary>
    void ShowSuggestions(string line)
    {
        string word = line.Split(' ')[0];
        var matching = line.Contains(' ') ? Commands.Find(word) is { } one ? [one] : [] : Commands.FindMatching(word);
        _offers.Text = Markup.Escape(string.Join('\n', matching.Take(MaxSuggestions).Select(static command => command.ToString()).Concat(matching.Length > MaxSuggestions ? [$"… {matching.Length}"] : [])));
    }

    /// <summary>Completes the typed word as far as all matching commands have the same letters.</summary>
    void Complete()
    {
        if (_line.Text.Contains(' ') || Commands.FindMatching(_line.Text) is not [var first, ..] matching)
            return;
        int commonLength = first.Word.Length;
        while (!matching.All(command => command.Word.StartsWith(first.Word[..commonLength], StringComparison.OrdinalIgnoreCase)))
            commonLength--;
        if (commonLength >= _line.Text.Length)
            SetLine(matching.Length == 1 ? $"{first.Word} " : first.Word[..commonLength]);
    }

    void Recall(int step)
    {
        _historyIndex = Math.Clamp(_historyIndex + step, 0, _history.Count);
        SetLine(_history.ElementAtOrDefault(_historyIndex) ?? "");
    }

    void SetLine(string line) => (_line.Text, Game.Canvas.Focus) = (line, _line);
}
