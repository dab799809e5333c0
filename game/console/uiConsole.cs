namespace Gloamhold;

/// <summary>The console for testers. Its commands change the hero and the game. Tab completes a command, and the arrow keys bring back earlier ones.</summary>
public sealed class uiConsole : uiGameWnd
{
    const int Kept = 16, Offered = 6; // lines

    readonly TextField _line = null!;
    readonly Widget _said = null!, _offers = null!;

    readonly List<string> _log = [], _typed = [];
    int _recalled; // the index of the earlier line that the arrow keys have brought back

    public override int Floor => 8;

    public override bool Pops => false;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        .. base.Samples,
        ("said", () =>
        {
            Windows.Show(this);
            Do("ADDITEM");
            Do("ADDGEM 5");
            Write("RESET");
        }),
    ];

    /// <summary>Runs a command, and shows it with its answer.</summary>
    public void Do(string line)
    {
        _typed.Remove(line);
        _typed.Add(line);
        _recalled = _typed.Count;
        _log.Add($"> {line}");
        if (Windows.RunCMD(line) is { Length: > 0 } answer)
            _log.AddRange(answer.Split('\n'));
        _log.RemoveRange(0, Math.Max(0, _log.Count - Kept));
        _said.Text = string.Join('\n', _log.Select(Markup.Plain));
    }

    public override void Show()
    {
        base.Show();
        Write("");
    }

    protected override void OnLaidOut()
    {
        (_line.KeepsKeys, _line.Changed, _line.Finished) = (true, Offer, Finish);
        Offer("");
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
        Write("");
        Do(line);
    }

    /// <summary>Shows the commands that begin like the typed line, or the arguments of the typed command.</summary>
    void Offer(string line)
    {
        string word = line.Split(' ')[0];
        var fits = line.Contains(' ') ? Commands.Find(word) is { } one ? [one] : [] : Commands.Like(word);
        _offers.Text = Markup.Plain(string.Join('\n', fits.Take(Offered).Select(static command => command.ToString()).Concat(fits.Length > Offered ? [$"… {fits.Length}"] : [])));
    }

    /// <summary>Completes the typed word as far as all matching commands have the same letters.</summary>
    void Complete()
    {
        if (_line.Text.Contains(' ') || Commands.Like(_line.Text) is not [var first, ..] fits)
            return;
        int same = first.Word.Length;
        while (!fits.All(command => command.Word.StartsWith(first.Word[..same], StringComparison.Ordinal)))
            same--;
        if (same >= _line.Text.Length)
            Write(fits.Length == 1 ? $"{first.Word} " : first.Word[..same]);
    }

    void Recall(int step)
    {
        _recalled = Math.Clamp(_recalled + step, 0, _typed.Count);
        Write(_typed.ElementAtOrDefault(_recalled) ?? "");
    }

    void Write(string line)
    {
        (Game.Canvas.Focus, _line.Text) = (null, line);
        Game.Canvas.Focus = _line; // puts the cursor at the end of the text
    }
}
