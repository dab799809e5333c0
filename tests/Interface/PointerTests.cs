/*
 * Plays presses, moves and releases to a canvas and checks which widget answers, for clicks,
 * holds, drags and scrolling. The constructor opens Layout and gives five buttons a Clicked that
 * writes their name to _log; tests replace or extend those handlers and compare the log. Many
 * tests are about timing: a quick click on something that has just appeared or changed is mostly
 * refused, while one after .5 seconds of rest counts. Time passes through _hand.Wait, so the
 * pauses are part of the input.
 */
using System.Numerics;

namespace Gloamhold.Tests;

public class PointerTests
{
    /// <summary>
    /// Places count from the bottom left. behind covers 0 to 400 both ways, and before and dead lie
    /// over its lower part. The scroll view stands above it, from 400 to 800, with ten buttons of
    /// 100: b0 is at 700 to 800, b1 at 600 to 700, and the range to scroll is 1000 - 400 = 600.
    /// </summary>
    const string Layout = """
        <btn name="behind" at="bl 0 0 400 400"/>
        <scroll name="scroll" at="bl 0 400 400 400"><col at="400 1" fit="h"><rep n="10"><btn name="b{i}" at="400 100"/></rep></col></scroll>
        <btn name="before" at="bl 0 0 200 200"/>
        <btn name="dead" dead="1" at="bl 200 0 100 100"/>
        """;

    readonly Hand _hand = new();
    readonly List<string> _log = [];
    readonly Widget _window;

    public PointerTests()
    {
        _window = _hand.Open(Layout);
        foreach (string name in new[] { "behind", "before", "dead", "b0", "b1" })
            _window[name].Clicked = () => _log.Add(name);
    }

    /// <summary>
    /// The expected text is empty where nothing may answer. In the last case the press is at x 600,
    /// where the layout has no widget, so the release over b0 is no click.
    /// </summary>
    [Theory]
    [InlineData(300, 300, 300, 300, "behind")]
    [InlineData(100, 100, 100, 100, "before")] // the topmost button gets the click
    [InlineData(250, 50, 250, 50, "")] // a dead button blocks those behind it
    [InlineData(100, 100, 300, 300, "")] // released on another button
    [InlineData(100, 100, 104, 103, "before")] // a shaky click
    [InlineData(1, 1, 1, 1, "before")] // the very edge counts, although a pressed button shrinks
    [InlineData(100, 750, 100, 750, "b0")]
    [InlineData(100, 650, 100, 750, "")] // the scroll view takes the drag
    [InlineData(600, 750, 100, 750, "")]
    public void A_click_is_for_what_was_pressed_and_let_go(float x, float y, float toX, float toY, string clicked)
    {
        _hand.Drag(new(x, y), new(toX, toY));
        Assert.Equal(clicked, string.Join(' ', _log));
    }

    /// <summary>
    /// first is the skin of the button that opens the window, skin that of the button in it. An x
    /// followed by an x counts at once; from green to green a wait of .3 is too short and .5 is
    /// enough. Nine clicks at .2 are all refused, so a refused click must put off the next one.
    /// </summary>
    [Theory]
    [InlineData("green", "green", 0, 2, "")] // a double-click buys nothing in the new window
    [InlineData("green", "green", .3f, 2, "")]
    [InlineData("green", "green", .5f, 2, "above")]
    [InlineData("green", "green", .2f, 9, "")] // nor does any further one before the player has paused
    [InlineData("green", "x", 0, 2, "")] // a double-click doesn't close the new window
    [InlineData("x", "x", 0, 2, "above")] // the player wants to close both windows
    public void An_impatient_click_is_not_for_the_window_that_the_first_one_opened(string first, string skin, float waits, int clicks, string clicked)
    {
        _window["before"].Skin = first;
        var other = new Widget("other", _hand.Canvas) { Active = false };
        _ = new Button("above", other) { Skin = skin, Clicked = () => _log.Add("above") };
        _window["before"].Clicked = () => other.Active = true;
        for (int click = 0; click < clicks; click++)
        {
            _hand.Drag(new(100, 100), new(100, 100), 1);
            _hand.Wait(waits);
        }
        Assert.Equal(clicked, string.Join(' ', _log));
    }

    [Fact]
    public void Two_calm_clicks_a_second_do_answer_the_window_that_the_first_one_opened()
    {
        var other = new Widget("other", _hand.Canvas) { Active = false };
        _ = new Button("above", other) { Clicked = () => _log.Add("above") };
        _window["before"].Clicked = () => other.Active = true;
        // A press of .15 and a rest of .35 make two clicks a second. The first one opens the
        // window, so of the other two exactly one has to count: the single entry rules out a
        // canvas that takes neither and one that takes both.
        for (int click = 0; click < 3; click++)
        {
            _hand.Press(new(100, 100));
            _hand.Wait(.15f);
            _hand.Release();
            _hand.Wait(.35f);
        }
        Assert.Equal(["above"], _log);
    }

    /// <summary>A player who taps two skills in turn goes on for a moment after the fight.</summary>
    [Fact]
    public void Quick_clicks_at_several_places_are_not_for_a_dialog_that_opens_by_itself()
    {
        _hand.Drag(new(100, 100), new(100, 100), 1);
        _log.Clear();
        var dialog = new Widget("dialog", _hand.Canvas);
        foreach (float x in (float[])[100, 300])
            _ = new Button("answer", dialog) { Size = new(100, 100), WorldPosition = new(x, 100, 0), Clicked = () => _log.Add("answer") };
        _hand.Canvas.OnDialogOpened();
        // The clicks alternate between the two answers, .2 seconds apart. Changing the place must
        // not count as a pause, so none of the eight may be logged.
        for (int click = 0; click < 8; click++)
        {
            _hand.Wait(.2f);
            Click(click % 2 == 0 ? 100 : 300);
        }
        Assert.Empty(_log);
        _hand.Wait(.5f);
        Click(100);
        Assert.Equal(["answer"], _log);

        void Click(float x) => _hand.Drag(new(x, 100), new(x, 100), 1);
    }

    /// <summary>A player who feeds a pet again and again chooses between the old and the new value each time, at the same place.</summary>
    [Fact]
    public void Going_back_to_the_last_button_is_quick_but_each_new_question_has_to_be_read()
    {
        Widget feed = _window["before"], keep = new Button("keep", _window) { Active = false, Size = feed.Size, WorldPosition = feed.WorldPosition };
        feed.Clicked = () => Choose("feed", true);
        keep.Clicked = () => Choose("keep", false);
        // Of the eight clicks four count. Pauses of .5 come before the fourth and the eighth,
        // which gives keep its time to be read; feed has to count again in between, after pauses
        // of .2 at most.
        foreach (float pause in (float[])[.2f, .2f, .5f, .1f, .2f, .2f, .5f, .1f])
        {
            _hand.Drag(new(100, 100), new(100, 100), 1);
            _hand.Wait(pause);
        }
        Assert.Equal("feed keep feed keep", string.Join(' ', _log));

        void Choose(string chosen, bool asks)
        {
            _log.Add(chosen);
            (feed.Active, keep.Active) = (!asks, asks);
        }
    }

    [Fact]
    public void A_button_behind_a_closed_window_soon_counts_again_without_a_pause()
    {
        var other = new Widget("other", _hand.Canvas) { Active = false, Clicked = () => _log.Add("close") };
        other.Clicked += () => other.Active = false;
        _window["before"].Clicked += () => other.Active = true;
        for (int click = 0; click < 10; click++)
        {
            _hand.Drag(new(100, 100), new(100, 100), 1);
            _hand.Wait(.2f);
        }
        // Handlers run in the order they were added, so each name is logged before Active is
        // switched. StartsWith leaves open how many of the ten clicks are refused, but at least
        // four must count although no pause is longer than .2.
        Assert.StartsWith("before close before close", string.Join(' ', _log));
    }

    /// <summary>
    /// What matters is the text that the tag shows: 20 followed by 20 is no change, so both clicks
    /// pay, while Free followed by 20 needs .5 seconds before the second click pays.
    /// </summary>
    [Theory]
    [InlineData("20", "20", 0, 2)] // two purchases at the same price
    [InlineData("Free", "20", 0, 1)]
    [InlineData("Free", "20", .5f, 2)]
    public void An_impatient_click_pays_no_price_that_the_player_cannot_have_seen(string price, string next, float waits, int bought)
    {
        var button = _window["before"];
        var tag = new Widget("price", button) { Text = price, Binds = true };
        button.Clicked = () =>
        {
            tag.Text = next;
            _log.Add("bought");
        };
        for (int click = 0; click < 2; click++)
        {
            _hand.Drag(new(100, 100), new(100, 100), 1);
            _hand.Wait(waits);
        }
        Assert.Equal(bought, _log.Count);
    }

    [Fact]
    public void Quick_clicks_pay_a_growing_price_as_often_as_it_can_be_read()
    {
        var button = _window["before"];
        var tag = new Widget("price", button) { Text = "0", Binds = true };
        button.Clicked = () => tag.Text = $"{int.Parse(tag.Text) + 1}";
        for (int click = 0; click < 10; click++)
        {
            _hand.Drag(new(100, 100), new(100, 100), 1);
            _hand.Wait(.2f);
        }
        // Ten clicks take about two seconds, and a price needs nearly half a second to be read, so
        // about every second click counts. Here refused clicks must not put off the next one
        // without end, as they do for a newly opened window.
        Assert.InRange(int.Parse(tag.Text), 4, 5);
    }

    [Fact]
    public void An_impatient_click_pays_no_price_that_changes_while_the_button_is_pressed()
    {
        var button = _window["before"];
        var tag = new Widget("price", button) { Text = "5", Binds = true };
        button.Clicked = () => _log.Add(tag.Text);
        _hand.Drag(new(100, 100), new(100, 100), 1);
        _hand.Press(new(100, 100));
        tag.Text = "10";
        _hand.Release();
        Assert.Equal(["5"], _log);
    }

    [Fact]
    public void A_list_can_be_scrolled_right_after_a_click_on_its_place_but_nothing_in_it_clicked()
    {
        var other = new Widget("other", _hand.Canvas);
        _ = new Button("close", other) { Clicked = () => other.Active = false };
        _hand.Drag(new(100, 450), new(100, 450), 1);
        _hand.Drag(new(100, 450), new(100, 650));
        Assert.InRange(((ScrollView)_window["scroll"]).ScrollPosition, 100, 600);
        Assert.Empty(_log);
    }

    [Fact]
    public void A_pad_that_is_held_right_after_a_window_has_closed_steers_after_a_moment()
    {
        var other = new Widget("other", _hand.Canvas);
        var button = new Button("close", other) { Clicked = () => other.Active = false };
        foreach (var part in _window.Children)
            part.Active = false;
        _ = new Widget("pad", _window) { Solid = true, Index = 0, Pressed = _ => _log.Add("pad") };
        _hand.Drag(button.Box.Centre, button.Box.Centre, 1);
        _hand.Press(button.Box.Centre);
        Assert.Empty(_log);
        // The finger stays down all the time: Pressed comes late, without a second press.
        _hand.Wait(.5f);
        Assert.Equal(["pad"], _log);
    }

    [Fact]
    public void An_impatient_click_is_not_for_the_button_that_has_taken_the_place_of_the_first()
    {
        _window["before"].Clicked = () => _window["before"].Active = false;
        _hand.Drag(new(100, 100), new(100, 100), 1);
        _hand.Drag(new(100, 100), new(100, 100), 1);
        Assert.Empty(_log);
        _hand.Wait(.5f);
        _hand.Drag(new(100, 100), new(100, 100), 1);
        Assert.Equal(["behind"], _log);
    }

    /// <summary>A trackpad can report a whole click within a frame, and a slow frame can contain several.</summary>
    [Fact]
    public void Clicks_within_one_frame_count_each_where_it_was()
    {
        var presses = new ButtonQueue();
        foreach (var at in new Vector2[] { new(300, 300), new(100, 100), new(300, 300) })
        {
            presses.Report(true, at);
            presses.Report(true, at); // the system and the window library both report the press
            presses.Report(false, at);
        }
        // Three clicks are six changes, handed out one a frame with the place where each happened.
        // The two frames left over get the current place, 600 by 600, which is where the pointer
        // must end.
        for (int frame = 0; frame < 8; frame++)
        {
            (_hand.Input.Down, _hand.Input.Pointer) = presses.Next(new(600, 600));
            _hand.Wait();
        }
        Assert.Equal(("behind before behind", new Vector2(600, 600)), (string.Join(' ', _log), _hand.Input.Pointer));
    }

    [Fact]
    public void A_press_belongs_to_the_scene_or_the_interface_until_it_ends()
    {
        Assert.Equal("True True True", Taken(new(300, 300), new(600, 600)));
        Assert.Equal("False False False", Taken(new(600, 600), new(300, 300)));

        // Gives what Handle returns for the press, the move and the release. What lies under the
        // press decides all three: 300 by 300 is on behind, 600 by 600 on no widget.
        string Taken(Vector2 from, Vector2 to)
        {
            (_hand.Input.Pointer, _hand.Input.Down) = (from, true);
            bool pressed = _hand.Canvas.Handle(_hand.Input);
            _hand.Input.Pointer = to;
            bool moved = _hand.Canvas.Handle(_hand.Input);
            _hand.Input.Down = false;
            return $"{pressed} {moved} {_hand.Canvas.Handle(_hand.Input)}";
        }
    }

    [Fact]
    public void A_scroll_view_follows_the_finger_and_rolls_on()
    {
        var scroll = (ScrollView)_window["scroll"];
        _hand.Press(new(100, 500));
        _hand.MoveTo(new(100, 600));
        Assert.Equal(100, scroll.ScrollPosition, .01);
        _hand.Release();
        _hand.Wait(2);
        Assert.InRange(scroll.ScrollPosition, 150, 600);
        _hand.Drag(new(100, 500), new(100, 5000));
        Assert.Equal(600f, scroll.ScrollPosition);
        scroll.ScrollPosition = 0;
        Assert.Equal(800, _window["b0"].Box.Top);
        (_hand.Input.Pointer, _hand.Input.Wheel) = (new(100, 500), -1);
        // The wheel is read in this frame; the second that follows lets the movement end. One
        // notch has to come to 110, and just once.
        _hand.Wait();
        _hand.Wait(1);
        Assert.Equal(110, scroll.ScrollPosition);
    }

    /// <summary>After each drag another button lies under the finger, which must not stop the next one.</summary>
    [Fact]
    public void A_list_follows_each_of_several_quick_pulls()
    {
        var scroll = (ScrollView)_window["scroll"];
        foreach (float reached in (float[])[150, 300, 450])
        {
            _hand.Press(new(100, 450));
            _hand.MoveTo(new(100, 600));
            _hand.Wait(.2f); // a finger that rests doesn't throw the list
            _hand.Release();
            Assert.Equal(reached, scroll.ScrollPosition, 1f);
        }
    }

    [Fact]
    public void A_finger_stops_a_list_that_rolls_and_clicks_nothing()
    {
        var scroll = (ScrollView)_window["scroll"];
        int clicks = 0;
        foreach (var button in scroll.AllParts().OfType<Button>())
            button.Clicked = () => clicks++;
        _hand.Press(new(100, 450));
        _hand.MoveTo(new(100, 520));
        _hand.Release();
        _hand.Wait(.4f);
        _hand.Press(new(100, 450));
        float stopped = scroll.ScrollPosition;
        _hand.Wait(.1f);
        Assert.Equal(stopped, scroll.ScrollPosition, 1f);
        // Press and release are at the same place, which on a resting list would be a click; here
        // the press was used up by stopping the list.
        _hand.Release();
        Assert.Equal(0, clicks);
    }

    [Fact]
    public void Holding_repeats_clicks_ever_faster_and_stops_at_once()
    {
        var button = (Button)_window["before"];
        button.RepeatInterval = .05f;
        _hand.Press(new(100, 100));
        _hand.Wait(.3f);
        Assert.Empty(_log); // a press as short as this is a single click, which counts at the release
        _hand.Wait(.7f);
        // Twenty intervals of .05 fit into the second that has passed; fewer clicks are expected,
        // as the repeating starts after a delay of more than .3.
        Assert.InRange(_log.Count, 8, 16);
        int before = _log.Count;
        _hand.Wait(2.2f);
        Assert.True(_log.Count - before > 40);
        before = _log.Count;
        _hand.Wait(.1f);
        Assert.InRange(_log.Count - before, 10, 30); // after three seconds each click counts ten times
        before = _log.Count;
        _hand.Release();
        Assert.Equal(before, _log.Count); // the release is no further click

        _hand.Press(new(100, 100));

        button.Clicked = () =>
        {
            _log.Add("last");
            _window.Active = false; // one of the ten clicks closes the window
        };
        // The button is held for many intervals, but after its first click the window is inactive:
        // neither further repeats nor the release may log again.
        _hand.Wait(1);
        _hand.Release();
        Assert.Single(_log, "last");
    }

    [Fact]
    public void A_long_press_is_no_click()
    {
        var button = _window["behind"];
        button.LongPressed = () => _log.Add("long");
        _hand.Press(new(300, 300));
        _hand.Wait(.6f);
        _hand.Release();
        // The hold before this logs long and its release nothing. This one logs nothing at all, as
        // the window goes inactive before the long press is due. The tap on b0 and two short
        // clicks then show that no press is left hanging.
        _hand.Press(new(300, 300));
        _window.Active = false;
        _hand.Wait(.6f); // the window was closed during the press
        _hand.Release();
        _window.Active = true;
        _hand.Tap(_window["b0"]);
        _hand.Press(new(300, 300));
        _hand.Release();
        _hand.Press(new(300, 300));
        _hand.Release();
        Assert.Equal("long b0 behind behind", string.Join(' ', _log));
    }

    [Fact]
    public void Things_can_be_dragged_to_a_widget_that_takes_them()
    {
        var from = _window["before"];
        from.DragBegan = _ => _hand.Canvas.Carry("42 from before", "sword").Cancelled = () => _log.Add("back");
        _window["behind"].Dropped = carried => _log.Add($"{carried.Thing}");
        _hand.Press(new(100, 100));
        _hand.MoveTo(new(300, 300));
        Assert.Equal(new Vector2(300, 300), ((Widget)_hand.Canvas["Carried"]).Box.Centre);
        _hand.Release();
        _hand.Drag(new(100, 100), new(600, 600));
        Assert.Equal("42 from before, back", string.Join(", ", _log));
        _hand.Wait();
        Assert.Null(_hand.Canvas.Find("Carried"));

        var entry = _window["b1"]; // in a scroll view, which takes all drags without a long press
        // The long press starts the carrying before the pointer moves, so the scroll view has to
        // leave this drag alone and stay at 0.
        entry.LongPressed = () => _hand.Canvas.Carry("43 from b1", "sword");
        _hand.Press(new(100, 650));
        _hand.Wait(.6f);
        _hand.MoveTo(new(300, 300));
        _hand.Release();
        Assert.Equal("43 from b1", _log[^1]);
        Assert.Equal(0, ((ScrollView)_window["scroll"]).ScrollPosition);
    }

    [Fact]
    public void A_button_that_fails_is_reported_and_the_others_go_on()
    {
        Exception? told = null;
        _hand.Canvas.Scene.Failed += (error, _) => told = error;
        _window["before"].Clicked = () => throw new InvalidOperationException("broken");
        _hand.Drag(new(100, 100), new(100, 100));
        Assert.Equal("broken", told?.Message);
        _hand.Drag(new(300, 300), new(300, 300));
        Assert.Equal(["behind"], _log);

        ((Button)_window["before"]).RepeatInterval = .05f;
        _window["before"].Left = () => throw new InvalidOperationException("left");
        _hand.Press(new(100, 100));
        // Holding for a second makes the repeats fail as well; told keeps the latest error, so
        // leaving the button afterwards has to replace broken by left.
        _hand.Wait(1);
        _hand.Release();
        _hand.MoveTo(new(300, 300));
        Assert.Equal("left", told?.Message);
        _hand.Drag(new(300, 300), new(300, 300));
        Assert.Equal(["behind", "behind"], _log);
    }

    [Fact]
    public void A_turned_window_is_touched_where_it_is_seen()
    {
        var turned = new Widget("turned", _window) { Size = new(400, 400), Angles = new(0, 0, -90) };
        _ = new Button("top", turned) { Anchor = Align.Top, Size = new(400, 40), Clicked = () => _log.Add("top") };
        _hand.Drag(new(540, 800), new(540, 800)); // the button is at the right side now
        // The window is 400 square around the centre, 360 by 640. Unturned, the button would be
        // centred at 360 by 640 + 200 - 20 = 820, so a click there must miss; turned, it is
        // centred at x 540 and gets the first click.
        _hand.Drag(new(360, 820), new(360, 820));
        Assert.Equal(["top"], _log);
    }
}
