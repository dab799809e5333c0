/*
 * Tests how long messages stay, what may replace or hide them, and where hints are placed. Each
 * test starts the game, shows something through HintText or one of the windows, plays on and looks
 * at the widgets. The widgets are looked up in the windows of the current game, mostly through the
 * Hint property and _briefParts.
 */
namespace Gloamhold.Tests;

/// <summary>Hints, gains and news, which appear for a moment and disappear by themselves.</summary>
[Collection("game")]
public sealed class BriefTests : GameTests
{
    /// <summary>
    /// Pairs a way to find the widget of each message with a way to show it. The values are
    /// functions because the dictionary is static, while the windows exist only once a test has
    /// made its game.
    /// </summary>
    static readonly Dictionary<string, (Func<uiManager, Widget> Part, Action<uiManager> Show)> _briefParts = new()
    {
        ["a hint"] = (static windows => windows.Of<uiNotify>().Root.AllParts().First(static part => part.Skin == "tip"), static windows => windows.HintText("1064")),
        ["gains"] = (static windows => windows.Of<uiGains>().Root, static windows => windows.Of<uiGetTips>().ShowRewards([new(Resource.Gems, 5)])),
        ["power"] = (static windows => windows.Of<uiNotify>().Root.AllParts().First(static part => part.Icon == "swords").ParentWidget!, static windows => windows.Of<uiNotify>().ShowFightValueChange(0)),
    };

    public static TheoryData<string> All => [.. _briefParts.Keys];

    [Theory]
    [MemberData(nameof(All))]
    public void A_repeated_message_stays_as_long_as_the_first_one(string what)
    {
        uiAgreement.Agree(); // otherwise its window opens as soon as all assets are read, and hides the power
        _game.Begin();
        _game.BeginAtOnce();
        var (part, show) = (_briefParts[what].Part(_game.Windows), _briefParts[what].Show);
        // Both rounds look 1.3 seconds after their own show, so the second message may not inherit
        // the time that the first has used.
        for (int time = 0; time < 2; time++)
        {
            show(_game.Windows);
            Wait(1.3f);
            Assert.Equal((true, 1), (part.Active, part.Alpha));
        }
        Wait(3);
        Assert.False(part.Active);
    }

    [Fact]
    public void A_hint_of_two_lines_stays_twice_as_long_as_one_line()
    {
        _game.Begin();
        _game.BeginAtOnce();
        _game.Windows.HintText("@tapToWalk");
        Wait(3.5f);
        // An alpha of 1 means that the hint hasn't begun to fade after 3.5 seconds.
        Assert.Equal((true, 1), (Hint.Active, Hint.Alpha));
    }

    /// <summary>Several answers of the server can arrive in the same frame, each with something to tell.</summary>
    [Fact]
    public void No_hint_replaces_another_before_it_could_be_read()
    {
        _game.Begin();
        _game.BeginAtOnce();
        foreach (string text in (string[])["1064", "1065", "1064"])
            _game.Scene.Post(() => _game.Windows.HintText(text));
        Wait(.5f);
        Assert.True(Tells("1064"));
        // Not the Press of the base class, which would run a frame between the key and the hint.
        _game.Input.Press(Key.Tab);
        _game.Windows.HintText("8078"); // the result of what the player does is shown at once
        Wait(.5f);
        Assert.True(Tells("8078"));
        // The hint that 8078 cut short comes back before 1065 gets its turn.
        PlayUntil(() => Tells("1064"));
        PlayUntil(() => Tells("1065"));
        Wait(6);
        Assert.False(Hint.Active);

        // Compares the id of the text and not its words, so the language doesn't matter.
        bool Tells(string text) => Hint.Active && Hint.AllParts().Any(line => line.TextId == text);
    }

    [Fact]
    public void An_interrupted_hint_does_not_come_again_where_the_hero_has_left()
    {
        _game.Begin();
        _game.BeginAtOnce();
        _game.EnterGame(1);
        Wait(5);
        _game.Windows.HintText("1064");
        Wait(.5f);
        _game.Input.Press(Key.Tab);
        _game.Windows.HintText("8078");
        Wait(.5f);
        // 1064 was cut short and would come back, as in the test above; leaving the layer has to
        // drop it.
        _game.LeaveGame(bDead: false);
        // Looks each tenth of a second for 6 seconds, since a hint could come and go between
        // distant checks.
        for (int tenth = 0; tenth < 60; tenth++)
        {
            Wait(.1f);
            Assert.False(Hint.Active && Hint.AllParts().Any(static line => line.TextId == "1064"));
        }
    }

    [Fact]
    public void A_full_store_is_told_once_on_each_layer_not_after_each_fight()
    {
        _game.BeginAtOnce();
        var hero = SampleHero.Enter(_game);
        _game.Windows.Show<uiNotify>();
        // Fills the store, so that each bag of money found below meets a full one.
        hero.AddMoney(hero.Mines[0].StoreRoom);
        string message = _game.Texts.Format("@storeFull", hero.Mines[0].Data!.getName()), told = "";
        foreach (uint layer in (ReadOnlySpan<uint>)[4, 5])
        {
            _game.GoTo(layer);
            for (int find = 0; find < 3; find++)
            {
                // Five seconds let the last hint disappear; otherwise the check after this find
                // would take it for a new one.
                Wait(5);
                hero.OnDropTable(_game.Run!.Map.Config.MoneyBagDrop, "moneybag");
                told += Hint.Active && Hint.AllParts().Any(line => line.Text == message) ? "told " : "- ";
            }
        }
        Assert.Equal("told - - told - - ", told);
    }

    [Fact]
    public void A_hint_in_a_fight_does_not_cover_the_bars_of_the_boss()
    {
        _game.BeginAtOnce();
        var hero = SampleHero.Enter(_game);
        _game.EnterGame(10);
        _game.Run!.Map.OnEnter(hero, _game.Run.Map.Blocks.First(static block => block.Kind == eBlockFuncType.eBFTypeMonsterDoor), bRealEnter: false);
        PlayUntil(() => _game.Fight is not null);
        _game.Windows.Show<uiNotify>();
        _game.Windows.HintText("1064");
        Wait();
        var states = _game.Windows.Of<uiGame>().HintObstacle!;
        // The smaller Y of the widget and its parent counts, so the hint keeps clear of both.
        Assert.True(Hint.Box.Top <= Math.Min(states.Box.Y, states.ParentWidget!.Box.Y));
    }

    [Fact]
    public void A_hint_on_a_layer_does_not_cover_an_explanation()
    {
        _game.BeginAtOnce();
        SampleHero.Enter(_game);
        _game.EnterGame(1);
        PlayUntil(() => !_game.Windows.SkipsRefresh);
        _game.Windows.Show<uiNotify>();
        var window = _game.Windows.Of<uiGame>();
        window.Explain(_game.Data.GetStatusData(MapLevelConfig.FirstRune)!);
        _game.Windows.HintText("1064");
        Wait();
        Assert.True(Hint.Box.Top <= window.HintObstacle!.Box.Y);
    }

    [Fact]
    public void Gains_and_power_do_not_cover_a_question_that_opens_above_a_window()
    {
        _game.BeginAtOnce();
        SampleHero.Enter(_game);
        var notes = _game.Windows.Show<uiNotify>();
        _game.Windows.Show<uiBackPackage>();
        Wait();
        notes.ShowGain(Resource.Gold, 77);
        notes.ShowFightValueChange(0);
        Wait(.2f);
        // Both have to be seen first, or their absence below would prove nothing.
        Assert.Equal((true, true), (ShowsGain(), ShowsPower()));
        _game.Windows.Of<uiTip>().Ask("1064", "1065", static () => { });
        Wait(.2f);
        Assert.Equal((false, false), (ShowsGain(), ShowsPower()));
        notes.ShowFightValueChange(0); // what the answer has changed
        _game.Windows.Of<uiTip>().Close();
        Wait(.2f);
        // The change came while the question was open, and must still be shown once it is closed.
        Assert.True(ShowsPower());

        bool ShowsGain() => notes.Root.VisibleParts().Any(static part => part.Text.Contains("+77"));
        bool ShowsPower() => _briefParts["power"].Part(_game.Windows).Active;
    }

    [Fact]
    public void News_for_one_hero_are_not_shown_to_the_next()
    {
        _game.BeginAtOnce();
        SampleHero.Enter(_game);
        var notes = _game.Windows.Of<uiNotify>();
        _game.Windows.Show(notes);
        notes.AddNotifyTips(new() { ["action"] = "maplevel", ["who"] = "Marigold", ["level"] = "42" }, isOwnFeat: true);
        Wait();
        Assert.True(IsTold());
        Assert.True(_game.SwitchHero(new() { Hero = SampleHero.Make(_game.Data) }, "another"));
        Wait();
        Assert.False(IsTold());

        // Asks for uiNotify again instead of using notes, so it looks at the window that the game
        // has after the switch.
        bool IsTold() => _game.Windows.Of<uiNotify>().Root.VisibleParts().Any(static part => part.Skin == "toast");
    }

    [Fact]
    public void Even_queued_news_are_shown_in_the_current_language()
    {
        _game.BeginAtOnce();
        SampleHero.Enter(_game);
        var notes = _game.Windows.Of<uiNotify>();
        _game.Windows.Show(notes);
        foreach (string layer in (string[])["42", "43"])
            notes.AddNotifyTips(new() { ["action"] = "maplevel", ["who"] = "Marigold", ["level"] = layer }, isOwnFeat: true);
        // No frame has run since the news were added. Text fixed at that moment would be in the
        // old language and never match below.
        _game.Texts.Language = Language.Russian;
        foreach (string layer in (string[])["42", "43"])
            PlayUntil(() => notes.Root.VisibleParts().Any(part => part.Text.Contains("Marigold") && part.Text.Contains(layer) && part.Text.Contains("этаж")));
    }

    /// <summary>
    /// AllParts also returns hidden widgets, which the tests need when they check that the hint has
    /// gone.
    /// </summary>
    Widget Hint => _game.Windows.Of<uiNotify>().Root.AllParts().First(static part => part.Skin == "tip");
}
