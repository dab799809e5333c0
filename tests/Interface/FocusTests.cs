/*
 * Tests that the game can be played with keys or a stick alone. Some tests drive the whole game
 * through the helpers of GameTests, to walk through dialogs, the title and a layer. Others open a
 * tiny layout with a Hand, where the place of each button is known and the order of selection can
 * be compared as a string. Two feed stick positions directly to PadArrows. The helpers at the end
 * find the buttons of a window, name them in a way that survives scrolling, and try Enter on them
 * without running their actions.
 */
using System.Numerics;

namespace Gloamhold.Tests;

/// <summary>Plays with the keys or a gamepad, without a pointer.</summary>
[Collection("game")]
public sealed class FocusTests : GameTests
{
    /// <summary>
    /// The random walk draws its keys from here, and the test of the trembling thumb counts presses
    /// of any of them.
    /// </summary>
    static readonly Key[] _arrows = [Key.Left, Key.Right, Key.Up, Key.Down];

    /// <summary>One sample of each dialog. The console is left out, because it has keys of its own.</summary>
    public static TheoryData<string> Samples => [.. WindowSamples.Names.DistinctBy(static name => name.Split('-')[0]).Where(static name => name.Split('-')[0] is not ("uiGame" or "uiRace" or "uiHome" or "uiMask" or "uiNotify" or "uiHelp" or "uiGains" or "uiConsole"))];

    /// <summary>
    /// Runs before each test, so that every one starts with a hero in the game and a filled bag.
    /// Tests of the title replace this hero with a new one.
    /// </summary>
    public FocusTests()
    {
        _game.BeginAtOnce();
        SampleHero.FillBag(SampleHero.Enter(_game), _game.Data);
    }

    /// <summary>Presses random arrow keys, and Enter on each new button. Then does the same with Tab alone.</summary>
    [Theory, MemberData(nameof(Samples))]
    public void Every_button_of_a_window_can_be_reached_and_clicked(string sample)
    {
        var window = WindowSamples.Show(sample);
        Wait(.3f);
        var all = NamesOfButtons(window.Root);
        Assert.NotEmpty(all);
        // The fixed seed gives the same walk in each run, so a failure can be repeated.
        var random = new Random(1);
        var arrow = Key.Down;
        // The arrow is drawn anew in only one of four presses, so the walk goes on in one
        // direction for a while and gets to the end of long lists. Except leaves the names of the
        // buttons that were missed, which the failure message then shows.
        Assert.Empty(all.Except(Reached(6000, () => arrow = random.Next(4) == 0 ? _arrows[random.Next(_arrows.Length)] : arrow)));
        foreach (var list in Lists(window.Root))
            list.ScrollPosition = 0;
        // Moving the pointer ends the selection by keys, so the Tab round starts without a
        // selected button.
        _game.Input.Pointer += Vector2.One;
        Wait(0);
        Assert.Null(_game.Canvas.Selected);
        // Twice the number of buttons leaves room for stops at controls that are not buttons.
        Assert.Empty(all.Except(Reached(2 * all.Count, static () => Key.Tab)));

        HashSet<string> Reached(int presses, Func<Key> next)
        {
            var reached = new HashSet<string>();
            for (int i = 0; i < presses && !reached.IsSupersetOf(all); i++)
            {
                Press(next());
                // Add returns true only for a new path, so Enter is tried once per button, however
                // often the walk comes by.
                if (_game.Canvas.Selected is Button button && reached.Add(PathOf(button)))
                    Assert.True(IsClickedByEnter(button), $"{button.Path} can't be clicked.");
            }
            return reached;
        }
    }

    [Fact]
    public void From_the_title_to_the_merchant_without_a_pointer()
    {
        (_game.Data.Hero = new()).Create(null);
        _game.Begin();
        PlayUntil(() => _game.Windows.Of<uiHome>().Loaded);
        Press(Key.Enter);
        PlayUntil(_game.Windows.IsOpen<uiRename>);
        Wait(.3f);

        var field = _game.Canvas.Focus!;
        _game.Input.Typed = "Ad";
        Press(Key.Left);
        _game.Input.Typed = "d";
        Press(Key.Right);
        Assert.Equal((field, "Add"), (_game.Canvas.Focus, field.Text)); // the text field keeps the left and right arrows
        // Up and down leave the text field, unlike left and right, and coming back gives it the
        // focus again.
        Press(Key.Down);
        Assert.Null(_game.Canvas.Focus);
        Press(Key.Up);
        Assert.Equal(field, _game.Canvas.Focus);
        Press(Key.Enter);
        Assert.Equal((false, "Add"), (_game.Windows.IsOpen<uiRename>(), _game.Data.Hero.GetName()));

        PressUntil(Key.Tab, until: () => _game.Canvas.Selected?.Name == "Shop");
        Press(Key.Enter);
        Assert.True(_game.Windows.IsOpen<uiShop>());
        Wait(.3f);
        Press(Key.Down);
        // While the shop is open the arrows must select inside it and not the buttons behind it.
        Assert.StartsWith("Canvas/uiShop", _game.Canvas.Selected!.Path);
        Press(Key.Back);
        Wait(0);
        // Closing the dialog brings back the selection from which it was opened.
        Assert.Equal("Shop", _game.Canvas.Selected?.Name);
        _game.Input.Pointer += Vector2.One;
        Wait(0);
        Assert.Null(_game.Canvas.Selected);
    }

    [Fact]
    public void The_title_can_be_left_after_an_arrow_has_selected_a_button_in_its_corner()
    {
        uiAgreement.Agree();
        (_game.Data.Hero = new()).Create(null);
        _game.Begin();
        PlayUntil(() => _game.Windows.Of<uiHome>().Loaded);
        Wait(.3f);
        Press(Key.Up);
        Assert.Equal("Setting", _game.Canvas.Selected?.Name);
        PressUntil(Key.Down, until: () => _game.Canvas.Selected?.Name == "Start");
        Press(Key.Enter);
        PlayUntil(() => !_game.IsAtTitle);
    }

    [Fact]
    public void Each_press_of_Enter_suggests_another_name_and_accepts_none()
    {
        _game.Windows.Show<uiRename>();
        Wait(.3f);
        var field = _game.Canvas.Focus!;
        // Leaves the text field for a button, so that Enter no longer goes to the field. The
        // suggested names appear as the field's hint.
        Press(Key.Down);
        var names = new HashSet<string>();
        for (int i = 0; i < 5; i++)
        {
            Press(Key.Enter);
            names.Add(field.Hint);
        }
        // Five presses need only three different names, because a suggestion may come twice.
        Assert.True(_game.Windows.IsOpen<uiRename>() && names.Count > 2);
    }

    [Fact]
    public void The_Enter_key_alone_leads_a_newcomer_to_his_first_layer()
    {
        (_game.Data.Hero = new()).Create(null);
        _game.Begin();
        PlayUntil(() => _game.Windows.Of<uiHome>().Loaded);
        PressUntil(Key.Enter, until: () => _game.Run is not null);
        Assert.True(_game.Data.Hero.HasName);
    }

    [Fact]
    public void The_arrow_keys_lead_the_hero_in_all_directions()
    {
        _game.EnterGame(1);
        var run = _game.Run!;
        run.Map.UnmaskAllBlock();
        (int X, int Y) start = run.At;
        var seen = new HashSet<(int, int)>();
        // Walks up to 80 steps each way and stops early at a fight or a dialog, which would take
        // over the keys. Later ways are then skipped too, so the test asks only that both
        // coordinates have changed at some time.
        foreach (var way in (ReadOnlySpan<Vector2>)[Vector2.UnitY, Vector2.UnitX, -Vector2.UnitY, -Vector2.UnitX])
            for (int i = 0; i < 80 && run.Fight is null && !_game.Windows.HasDialog(); i++)
            {
                _game.Input.Stick = way;
                Wait(0);
                seen.Add(run.At);
            }
        Assert.Contains(seen, at => at.Item1 != start.X);
        Assert.Contains(seen, at => at.Item2 != start.Y);
    }

    [Fact]
    public void The_game_pauses_in_the_background_and_the_click_that_brings_it_back_does_nothing_else()
    {
        _game.EnterGame(1);
        Wait(.3f);
        _game.IsInBackground = true;
        double now = _game.Scene.Clock.Now;
        for (int second = 0; second < 9; second++)
            _game.Frame(1); // the system rarely updates a window without focus
        // Nine frames of a second each must neither move the game's clock nor make the machine
        // count as slow.
        Assert.Equal((now, false), (_game.Scene.Clock.Now, _game.FrameRate.IsLow));
        _game.Input.Pointer = _game.Windows.Of<uiGame>().Root.Buttons().First(static button => button.Name == "Mission").Box.Centre;
        Click(); // the click that brings the game's window back
        Assert.False(_game.Windows.IsOpen<uiMission>());
        // After a pause the same click, on the same place, must work as usual.
        Wait(1);
        Click();
        Assert.True(_game.Windows.IsOpen<uiMission>() && _game.Scene.Clock.Now > now);

        void Click()
        {
            _game.IsInBackground = false;
            Wait(0); // the system may report the click a frame after the focus
            _game.Input.Down = true;
            Wait(0);
            _game.Input.Down = false;
            Wait(0);
        }
    }

    [Fact]
    public void A_held_Enter_key_repeats_clicks_like_a_held_pointer()
    {
        var hand = new Hand();
        int clicks = 0;
        var window = hand.Open("""<btn at="c 0 0 100 100" repeat=".05"/>""");
        window.AllParts().OfType<Button>().Single().Clicked = () => clicks++;
        hand.Input.Press(Key.Down);
        hand.Wait();
        // Press reports the moment the key goes down, IsEnterDown that it stays down. A held key
        // needs both.
        hand.Input.IsEnterDown = true;
        hand.Input.Press(Key.Enter);
        hand.Wait(1);
        Assert.True(clicks > 3);
        hand.Input.IsEnterDown = false;
        hand.Wait();
        int all = clicks;
        hand.Wait(1);
        Assert.Equal(all, clicks);

        var cover = new Widget("cover", hand.Canvas) { Size = new(Canvas.Bounds.Width, Canvas.Bounds.Height), Solid = true, Active = false };
        (hand.Input.IsEnterDown, clicks) = (true, 0);
        hand.Input.Press(Key.Enter);
        hand.Wait();
        cover.Active = true; // a dialog covers the button
        hand.Wait(1);
        Assert.Equal(0, clicks);
    }

    [Fact]
    public void A_quick_second_press_of_Enter_does_not_click_what_the_button_has_become()
    {
        var hand = new Hand();
        int clicks = 0;
        var window = hand.Open("""<btn at="c 0 0 100 100"><txt name="label" text="@take"/></btn>""");
        window.AllParts().OfType<Button>().Single().Clicked = () => window.AllParts().First(static part => part.Name == "label").Say(++clicks == 1 ? "@goThere" : "@take");
        hand.Input.Press(Key.Down);
        hand.Wait();
        // The second press comes .1 seconds after the first, when the label has just changed, and
        // must be ignored. The third comes half a second later and counts.
        foreach (var (pause, expected) in new[] { (.1f, 1), (.5f, 1), (.5f, 2) })
        {
            hand.Input.Press(Key.Enter);
            hand.Wait(pause);
            Assert.Equal(expected, clicks);
        }
    }

    [Fact]
    public void Enter_selects_a_button_and_does_not_click_the_background_between_two_cards()
    {
        var hand = new Hand();
        // The cards reach from -350 to -2 and from 2 to 350, which leaves a gap of 4 at the centre
        // of the canvas where only the background lies.
        var window = hand.Open("""<node name="background" solid="1"/><btn at="c -176 0 348 300"/><btn at="c 176 0 348 300"/>""");
        bool closed = false;
        window.AllParts().Single(static part => part.Name == "background").Clicked = () => closed = true;
        hand.Input.Press(Key.Enter);
        hand.Wait();
        Assert.Equal((false, true), (closed, hand.Canvas.Selected is Button));
    }

    [Fact]
    public void On_a_layer_the_keys_are_the_heros_until_a_dialog_opens()
    {
        _game.EnterGame(62); // so deep that the foe survives the first blows
        var (run, hero) = (_game.Run!, _game.Data.Hero!);
        Wait(.3f);
        Press(Key.Down);
        // Without a dialog the arrow belongs to the hero and selects nothing.
        Assert.Null(_game.Canvas.Selected);
        _game.Windows.Show<uiSetting>();
        Wait(.3f);
        _game.Input.Stick = Vector2.UnitX;
        Press(Key.Down);
        // With a dialog open the same arrow selects a button, and the stick is set to zero so that
        // the hero doesn't walk on behind it.
        Assert.Equal((true, Vector2.Zero), (_game.Canvas.Selected is Button, _game.Input.Stick));
        Press(Key.Back);

        run.Map.UnmaskAllBlock(); // the nearest foe may stand in the dark
        run.Map.UnmaskAllBlock();
        var foe = FindReachableFoe();
        run.Go(foe.X, foe.Y);
        // The keys are tried only when the hero has a target and the first skill is ready, as the
        // cast could fail otherwise.
        PlayUntil(() => hero.GetAttackTarget() is not null && hero.GetPlayerSkill().GetActiveSkillByIdx(0)!.CanCast());
        hero.AddHp(-hero.GetHp() / 2);
        // Sums the sizes of the stacks, because using one thing of a stack leaves the number of
        // entries as it was.
        long things = Things();
        Press(Key.Digit1);
        Press(Key.Digit6);
        Assert.True(hero.GetPlayerSkill().GetActiveSkillByIdx(0)!._fCoolLeaveTimeSec > 0);
        Assert.True(Things() < things);

        long Things() => hero.GetItemPackage().Items.Sum(static item => item._uOverlayCnt);
    }

    [Fact]
    public void The_arrow_with_which_the_hero_walks_into_a_dialog_selects_nothing_there_until_it_is_released()
    {
        _game.EnterGame(1);
        Wait(.3f);
        Hold();
        _game.Windows.Show<uiDoorman>();
        for (int frame = 0; frame < 20; frame++)
            Hold();
        Assert.Null(_game.Canvas.Selected);
        // One frame without the stick and the arrow counts as a release, after which the next
        // press selects a button.
        Wait(0);
        Hold();
        Assert.True(_game.Canvas.Selected is Button);

        void Hold()
        {
            _game.Input.Stick = Vector2.UnitY;
            Press(Key.Up);
        }
    }

    [Fact]
    public void The_arrows_to_the_sides_stay_in_their_row_even_if_the_buttons_below_are_nearer()
    {
        var hand = new Hand();
        // From the centre of "left", "below" is about 107 away and "right" 186, yet the right
        // arrow must go to "right". At the end of the row a further press stays there, and only
        // Down leaves the row.
        hand.Open("""<btn name="left" at="c -186 0 176 66"/><btn name="right" at="c 0 0 176 66"/><btn name="below" at="c -105 -70 50 50"/><btn name="corner" at="c 20 -200 176 66"/>""");
        string way = "";
        foreach (var key in (Key[])[Key.Right, Key.Right, Key.Left, Key.Right, Key.Right, Key.Down, Key.Down])
        {
            hand.Input.Press(key);
            hand.Wait();
            way += $"{hand.Canvas.Selected!.Name} ";
        }
        Assert.Equal("left right left right right below corner ", way);
    }

    [Theory]
    [InlineData("""<btn name="a" at="c -150 200 200 80"/><btn name="b" at="c 150 200 200 80"/><btn name="c" at="c -150 -200 200 80"/><btn name="d" at="c 150 -200 200 80"/>""", "b d b d ")]
    [InlineData("""<btn name="no" at="c -150 0 200 80"/><btn name="yes" at="c 150 0 200 80"/>""", "yes yes yes yes ")]
    public void Up_and_down_stay_in_their_column_also_beyond_the_end(string layout, string expected)
    {
        var hand = new Hand();
        hand.Open(layout);
        string way = "";
        foreach (var key in (Key[])[Key.Down, Key.Right, Key.Up, Key.Up, Key.Down])
        {
            hand.Input.Press(key);
            hand.Wait();
            way += $"{hand.Canvas.Selected!.Name} ";
        }
        // Cuts off the first name, since the first press only begins the selection. In the grid
        // Right then leads to b, and Up goes from the top of the column round to d at its bottom,
        // never to a or c.
        Assert.Equal(expected, way[(way.IndexOf(' ') + 1)..]);
    }

    [Theory, InlineData(false, "field field "), InlineData(true, "field button ")]
    public void W_A_S_and_D_lead_past_a_text_field_that_keeps_the_arrows(bool byLetter, string expected)
    {
        var hand = new Hand();
        hand.Open("""<btn name="button" at="c -150 0 200 80"/><field name="field" at="c 150 0 200 80"/>""");
        string way = "";
        foreach (var key in (Key[])[Key.Tab, Key.Right, Key.Left])
        {
            hand.Input.SteersByLetter = byLetter;
            hand.Input.Press(key);
            hand.Wait();
            way += $"{hand.Canvas.Selected!.Name} ";
        }
        // Drops what Tab selected. Right leads to the field in both cases, but Left from there
        // moves on only if it came from a letter key.
        Assert.Equal(expected, way[(way.IndexOf(' ') + 1)..]);
    }

    [Fact]
    public void The_arrows_go_on_from_a_vanished_button_and_a_new_press_also_from_one_end_to_the_other()
    {
        var hand = new Hand();
        var window = hand.Open("""<btn name="top" at="c 0 100 300 80"/><btn name="middle" at="c 0 0 300 80"/><btn name="bottom" at="c 0 -100 300 80"/>""");
        Assert.Equal("top", Press(Key.Down));
        Assert.Equal("bottom", Press(Key.Up));
        Assert.Equal("middle", Press(Key.Up));
        window["middle"].Active = false;
        hand.Wait();
        Assert.Null(hand.Canvas.Selected);
        // The selection goes on from the place where "middle" was, so Down leads to "bottom" and
        // not to the first button. A held key stops at that end, and only a new press goes round
        // to "top".
        Assert.Equal("bottom", Press(Key.Down, isHeld: true));
        Assert.Equal("bottom", Press(Key.Down, isHeld: true));
        Assert.Equal("top", Press(Key.Down));

        string Press(Key key, bool isHeld = false)
        {
            hand.Input.Press(key, isHeld);
            hand.Wait();
            return hand.Canvas.Selected!.Name;
        }
    }

    [Fact]
    public void After_a_dialog_and_a_film_the_same_button_is_selected_as_before()
    {
        var hand = new Hand();
        var window = hand.Open("""<btn name="shop" at="c 0 0 99 99"/><node name="dialog" solid="1" off="1"><btn name="watch" at="c 0 0 99 99"/></node><node name="film" solid="1" off="1"/>""");
        Assert.Equal("shop", Select());
        window["dialog"].Active = true;
        // The dialog's own selection must not replace the memory of "shop", which has to return by
        // itself once the film is over, without another key.
        Assert.Equal("watch", Select());
        (window["dialog"].Active, window["film"].Active) = (false, true);
        hand.Wait();
        Assert.Null(hand.Canvas.Selected);
        window["film"].Active = false;
        hand.Wait();
        Assert.Equal("shop", hand.Canvas.Selected?.Name);

        string? Select()
        {
            hand.Input.Press(Key.Down);
            hand.Wait();
            return hand.Canvas.Selected?.Name;
        }
    }

    [Fact]
    public void A_held_Enter_key_is_a_long_press()
    {
        var hand = new Hand();
        string done = "";
        var button = hand.Open("""<btn name="item" at="c 0 0 100 100"/>""")["item"];
        (button.Clicked, button.LongPressed) = (() => done += "click ", () => done += "details ");
        hand.Input.Press(Key.Down);
        hand.Wait();
        // The button has both actions, so the time decides: .2 seconds give a click, a full second
        // gives the long press and no click besides.
        foreach (float seconds in (float[])[.2f, 1])
        {
            hand.Input.IsEnterDown = true;
            hand.Input.Press(Key.Enter);
            hand.Wait(seconds);
            hand.Input.IsEnterDown = false;
            hand.Wait();
        }
        Assert.Equal("click details ", done);
    }

    [Fact]
    public void The_arrow_keys_select_a_long_text_and_scroll_it_to_its_end_before_they_go_on()
    {
        var hand = new Hand();
        // The content is 500 high in a view of 300, so 200 are hidden. The first press on the view
        // only selects it, the next scrolls by 150, half the view, and another by the 50 that are
        // left. Only then does Down go on to "below".
        var window = hand.Open("""<btn name="above" at="c 0 300 300 80"/><scroll at="c 0 0 400 300"><node at="t 0 0 400 500"/></scroll><btn name="below" at="c 0 -300 300 80"/>""");
        var text = window.AllParts().OfType<ScrollView>().Single();
        string way = "";
        for (int i = 0; i < 5; i++)
        {
            hand.Input.Press(Key.Down);
            // A whole second lets the scrolling come to rest before its position is read.
            hand.Wait(1);
            way += hand.Canvas.Selected == text ? $"{text.ScrollPosition} " : $"{hand.Canvas.Selected!.Name} ";
        }
        Assert.Equal("above 0 150 200 below ", way);
    }

    [Fact]
    public void A_held_stick_presses_its_arrow_again_and_again()
    {
        var (arrows, pressed) = (new PadArrows(), "");
        for (int tenth = 0; tenth < 12; tenth++)
        {
            var input = new Input();
            // The stick is held up for .8 seconds, let go for one step and pushed again. The arrow
            // comes at once, again by .4 seconds and then by .6. After the release it comes at
            // once again, because the wait starts anew.
            arrows.Press(input, tenth switch { < 8 => new(.2f, .9f), 8 => new(.1f, .2f), _ => new(.2f, .9f) }, tenth / 10.0);
            pressed += input.Pressed(Key.Up) ? '^' : '.';
        }
        Assert.Equal("^...^.^..^..", pressed);
    }

    /// <summary>
    /// The first thumb wavers between .52 and .48 on one axis, the second to and fro across the
    /// diagonal between right and up. Neither may count as letting go and pressing anew. Twenty
    /// frames are a third of a second, too short for the repeat of a held stick.
    /// </summary>
    [Theory, InlineData(.52f, 0, .48f, 0), InlineData(.7f, .72f, .72f, .7f)]
    public void A_trembling_thumb_presses_its_arrow_only_once(float x, float y, float otherX, float otherY)
    {
        var (arrows, presses) = (new PadArrows(), 0);
        for (int frame = 0; frame < 20; frame++)
        {
            var input = new Input();
            arrows.Press(input, frame % 2 == 0 ? new(x, y) : new(otherX, otherY), frame / 60.0);
            presses += _arrows.Count(input.Pressed);
        }
        Assert.Equal(1, presses);
    }

    /// <summary>Presses a key again and again, no faster than a player can.</summary>
    void PressUntil(Key key, Func<bool> until)
    {
        const int FramesPerPress = 6;
        int frame = 0;
        PlayUntil(() =>
        {
            bool come = until();
            // The condition is checked first, so no key is pressed once it holds. The first press
            // comes at once and the next ones six calls apart.
            if (!come && frame++ % FramesPerPress == 0)
                _game.Input.Press(key);
            return come;
        });
    }

    /// <summary>Presses Enter, and returns true if that clicks the button. The button's own action doesn't run.</summary>
    bool IsClickedByEnter(Button button)
    {
        var oldAction = button.Clicked;
        // Enter on a tab also switches its neighbours, so the state and handler of all toggles
        // beside the button are copied before the press. Their handlers are then removed, so that
        // neither the press nor the restoring runs them.
        var toggles = button.ParentWidget!.Children.OfType<Toggle>().Select(static toggle => (Toggle: toggle, toggle.On, toggle.Changed)).ToArray();
        foreach (var (toggle, _, _) in toggles)
            toggle.Changed = null;
        bool clicked = false;
        button.Clicked = () => clicked = true;
        Press(Key.Enter);
        button.Clicked = oldAction;
        // A tuple assigns from left to right, so On is set back while Changed is still null, and
        // the handler returns only afterwards.
        foreach (var (toggle, on, changed) in toggles)
            (toggle.On, toggle.Changed) = (on, changed);
        _game.Windows.Changed(); // shows the page of the selected tab again
        Wait(0);
        return clicked;
    }

    /// <summary>Returns all buttons that can be clicked, also those in rows to which the player would have to scroll.</summary>
    static HashSet<string> NamesOfButtons(Widget window)
    {
        var all = new HashSet<string>(window.AllParts().Where(static widget => widget is Button { Enabled: true, Shown: true }).Select(PathOf));
        foreach (var list in Lists(window))
        {
            for (int i = 0; i < list.Count; i++)
            {
                // A list has cells only for the rows in view, so each row is scrolled to in turn.
                // The set drops buttons that are met more than once.
                list.ScrollTo(i);
                foreach (var (_, cell) in list.Visible.ToArray())
                    all.UnionWith(cell.AllParts().Where(static widget => widget is Button { Enabled: true, Shown: true }).Select(PathOf));
            }
            list.ScrollPosition = 0;
        }
        return all;
    }

    static ListView[] Lists(Widget window) => [.. window.AllParts().OfType<ListView>().Where(static list => list.Shown)];

    /// <summary>Returns the path of a widget in its window. In a list the row's index counts, because cells are reused.</summary>
    static string PathOf(Widget widget)
    {
        string name = "";
        for (var part = widget; part.ParentWidget is { } above; part = above)
        {
            // A cell lies two levels below its list, so a part whose grandparent is a list is
            // named by its row. Others use their place among their siblings, which tells equal
            // names apart. A button "buy", second in the cell "row" of entry 7, ends in
            // "row7/buy1/". The cell must be in view, or First throws.
            int entry = above.ParentWidget is ListView list ? list.Visible.First(cell => cell.Cell == part).Index : part.Index;
            name = $"{part.Name}{entry}/{name}";
        }
        return name;
    }
}
