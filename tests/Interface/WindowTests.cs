/*
 * Runs the game's sample windows against a live game and gathers what goes wrong in one list, so
 * that a test reports many faults at once instead of stopping at the first. The tests enter a
 * hero, open a window through Show, let time pass with Wait and then inspect the widget tree or
 * click in it. Errors raised by the scene meanwhile reach the same list through a handler. The
 * faults are named after a shared context text, so that text must be set before the step that may
 * fail.
 */
using System.Numerics;

namespace Gloamhold.Tests;

/// <summary>Rules for every window of the game, in all its states.</summary>
[Collection("game")]
public sealed class WindowTests : GameTests
{
    /// <summary>
    /// Tests that use this list assert only at their end and print at most 20 entries, so one
    /// broken window can't hide the next.
    /// </summary>
    readonly List<string> _faults = [];

    /// <summary>
    /// The Failed handler reads this at the moment of the error, not when it was subscribed, so a
    /// stale value would blame the wrong window.
    /// </summary>
    string _context = "";

    public WindowTests()
    {
        _game.BeginAtOnce();
        _game.Scene.Failed += (error, _) => _faults.Add($"{_context} stumbles: {error.Message}");
    }

    /// <summary>The newcomer has nothing yet, the other hero has everything and a full bag.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Every_window_can_be_read_and_used(bool rich)
    {
        foreach (var language in Enum.GetValues<Language>())
        {
            // Enter switches back to English, so the language has to be set after it.
            Enter(rich);
            _game.Texts.Language = language; // slow, because all windows write their texts again
            foreach (string sample in WindowSamples.Names)
            {
                // With no waiting time the window is still opening, which the impatient closing
                // below depends on.
                var window = Show(sample, 0);
                _context = $"{sample} in {language}";
                if (language == Language.English && window is { IsDialog: true } and not uiTip)
                    for (int times = 0; times < 2; times++) // an impatient player doesn't wait until the window has opened
                    {
                        window.Close();
                        _game.Windows.Show(window);
                        Wait(0);
                    }
                Wait(window is uiGame ? 1 : .3f); // a mask hides a change of place for a moment
                CheckWidget(window.Root);
                if (language == Language.English)
                {
                    CheckReusedCells(window.Root);
                    CheckRefresh(window.Root);
                }
                window.Close();
            }
        }
        Assert.True(_faults.Count == 0, string.Join('\n', _faults.Take(20)));
    }

    [Fact]
    public void Whatever_is_clicked_in_a_window_does_no_harm()
    {
        foreach (string sample in WindowSamples.Names)
            for (int button = 0; ; button++)
            {
                Enter(rich: true);
                var window = Show(sample);
                if (window.Root.Buttons().ElementAtOrDefault(button) is not { } clicked)
                    break;
                _context = $"{clicked.Path} in {sample}";
                // Remembers what was open before the click, so that only dialogs opened by the
                // click can count as faults.
                var open = _game.Windows.Open.ToHashSet();
                clicked.Click();
                Wait(.2f);
                // If this window is still the current dialog although another one has been added,
                // the new one didn't come to the front.
                if (_game.Windows.Dialog == window && _game.Windows.Open.Any(other => other.IsDialog && !open.Contains(other)))
                    _faults.Add($"{_context} opens something that lies below it");
            }
        Assert.True(_faults.Count == 0, string.Join('\n', _faults.Take(20)));
    }

    [Fact]
    public void A_dialog_that_opens_behind_a_mask_shows_nothing_of_the_last_time()
    {
        Enter(rich: true);
        foreach (string sample in WindowSamples.Names)
        {
            // Nothing is inspected in this test. Its faults come only from the Failed handler,
            // while the window is shown for one frame and closed.
            _game.Windows.SkipsRefresh = true;
            Show(sample, 0).Close();
        }
        Assert.True(_faults.Count == 0, string.Join('\n', _faults.Take(20)));
    }

    [Fact]
    public void Going_back_to_a_window_shows_the_page_that_was_open()
    {
        Enter(rich: true);
        foreach (string sample in (string[])["uiRank", "uiArena", "uiVipStore", "uiMission-daily", "uiMine"])
        {
            var window = Show(sample);
            // The open tabs are noted before the click. The same tab objects are read again
            // afterwards, so the window has to keep its tabs when it comes back.
            Tab[] tabs = [.. window.Root.Buttons().OfType<Tab>()], open = [.. tabs.Where(static tab => tab.On)];
            tabs[^1].Click();
            // The last tab must lead away from this window, or showing it again would prove
            // nothing.
            Assert.False(window.Node.Active);
            _game.Windows.Show(window);
            Assert.Equal(open, tabs.Where(static tab => tab.On));
        }
    }

    [Fact]
    public void The_windows_of_the_games_open_on_their_first_page()
    {
        Enter(rich: true);
        foreach (string sample in (string[])["uiArena-prizes", "uiMonsterAttack-ranks"])
        {
            var window = Show(sample);
            // Here the window is closed by Close and not left through a tab, and then it must
            // start on its first tab, not on the one used last.
            window.Close();
            _game.Windows.Show(window);
            Assert.True(window.Root.Buttons().OfType<Tab>().First().On, sample);
        }
    }

    void Enter(bool rich)
    {
        // Loops over a copy, because hiding a window may change the collection of open ones.
        foreach (var open in _game.Windows.Open.ToArray())
            open.Hide();
        Wait(0); // a frame in which the windows can finish with the last hero
        _game.Texts.Language = Language.English;
        if (rich)
        {
            SampleHero.FillBag(SampleHero.Enter(_game), _game.Data);
            return;
        }
        // The newcomer is made directly in the game data, without the sample hero's belongings.
        _game.Data.Hero = new();
        _game.Data.Hero.Create(null);
    }

    uiGameWnd Show(string sample, float seconds = .3f)
    {
        // Set before the window is made, so that an error while it opens already carries the right
        // name.
        _context = sample;
        _game.SetServerTime(0); // some samples set the clock to a certain day
        var window = WindowSamples.Show(sample);
        Wait(seconds);
        return window;
    }

    /// <summary>
    /// Walks down the tree from the given widget. An inactive or fully transparent widget ends the
    /// walk for its whole branch, so nothing below it is checked.
    /// </summary>
    void CheckWidget(Widget widget)
    {
        if (!widget.Active || widget.Alpha == 0)
            return;
        if (widget.Text.Length > 0 && !widget.TextRun.Fits)
            AddFault($"\"{widget.Text}\" has no room");
        // A longer text that starts with a question mark counts as missing, while a lone "?"
        // passes as a real label.
        if (widget.Text.StartsWith('?') && widget.Text.Length > 1)
            AddFault($"the text {widget.Text} is missing");
        if (widget is Button { Enabled: true } button)
            CheckButton(button);
        foreach (var child in widget.Children.OfType<Widget>())
            CheckWidget(child);

        void AddFault(string fault) => _faults.Add($"{_context}, {widget.Path}: {fault}");

        void CheckButton(Button button)
        {
            // A toggle is exempt, since it changes its own state even when nobody listens.
            if (button is not Toggle && button.Clicked is null && button.LongPressed is null && button.DragBegan is null && button.Pressed is null)
                AddFault("a button does nothing");
            var canvas = _game.Canvas;
            // Only the centre is tested, so a button that is partly covered still passes.
            var middle = button.Box.Centre;
            // This must come first: a button scrolled out of its list may well be off the screen
            // or under something else without being a fault.
            if (IsCutOff(button, middle))
                return; // the player can scroll to the button
            if (!Canvas.Bounds.Has(middle))
                AddFault("a button is off the screen");
            else if (canvas.WidgetAt(middle) is var under && !IsWithin(under, button) && !IsBehindQuestion(under, button))
                AddFault($"a button lies under {under?.Path}");
        }
    }

    /// <summary>Checks that a cell of a list keeps nothing of another row that it has shown.</summary>
    void CheckReusedCells(Widget root)
    {
        // The copies here and below complete the search before FillCell starts to change the
        // cells.
        foreach (var list in root.VisibleParts().OfType<ListView>().ToArray())
        {
            // Neighbours are compared in pairs: rows 4, 5 and 6 give 4 with 5 and 5 with 6. A list
            // that shows fewer than two rows is not tested.
            var cells = list.Visible.ToArray();
            foreach (var ((one, cell), (other, next)) in cells.Zip(cells.Skip(1)))
                if (!LooksTheSame(list, cell, one, other) || !LooksTheSame(list, next, other, one))
                    _faults.Add($"{_context}, {list.Path}: a line keeps something of another one");
        }

        // Fills the cell with the other row and then with its own again. Whatever the second
        // filling doesn't overwrite shows up as a difference.
        static bool LooksTheSame(ListView list, Widget cell, int own, int other)
        {
            string before = Read(cell);
            list.FillCell?.Invoke(other, cell);
            list.FillCell?.Invoke(own, cell);
            return Read(cell) == before;
        }

        // Covers names, texts, skins, icons and alpha of the visible parts. A leftover in another
        // property, such as a position, goes unnoticed.
        static string Read(Widget cell) => string.Join('\n', cell.VisibleParts().Select(static part => $"{part.Name} {part.Text} {part.Skin} {part.Icon} {part.Alpha}"));
    }

    /// <summary>Checks that the buttons outlive a refresh: the player may have selected one, or be pressing it, when the server answers.</summary>
    void CheckRefresh(Widget root)
    {
        // Holds the button objects themselves, so a button replaced by an identical new one is
        // still noticed as lost after the refresh.
        Button[] buttons = [.. root.VisibleParts().OfType<Button>()];
        _game.Windows.Changed();
        Wait(0);
        if (Array.Find(buttons, static button => !button) is { } lost)
            _faults.Add($"{_context}, {lost.Path}: a refresh replaces a button");
    }

    /// <summary>
    /// Starts at the parent, because a widget's own clipping concerns only its children. One
    /// clipping ancestor that doesn't contain the point is enough.
    /// </summary>
    static bool IsCutOff(Widget widget, Vector2 point)
    {
        for (var above = widget.Parent as Widget; above is not null; above = above.Parent as Widget)
            if (above.ClipsChildren && !above.Box.Has(point))
                return true;
        return false;
    }

    /// <summary>True if a question in the button's own window covers the whole screen, and so the button.</summary>
    static bool IsBehindQuestion(Node? under, Button button)
    {
        // Climbs from the covering widget and stops at the first ancestor that also holds the
        // button, since a shared ancestor can't be what covers it. Without a covering widget the
        // answer is false.
        for (var above = under as Widget; above is not null && !IsWithin(button, above); above = above.Parent as Widget)
            if (above.Solid && above.Box.Width >= Canvas.Bounds.Width && above.Box.Height >= Canvas.Bounds.Height)
                return true;
        return false;
    }

    /// <summary>
    /// A node counts as within itself. The climb ends with false when it runs past the root.
    /// </summary>
    static bool IsWithin(Node? node, Node whole) => node == whole || node is not null && IsWithin(node.Parent, whole);
}
