/*
 * Tests check boxes, tabs, text fields, bars, countdowns, plain texts and links on a canvas
 * without a window. A test opens a small layout through the Hand, acts on the widgets by tap, key
 * or property, lets frames pass and compares what they show or report. Input and animation take
 * effect only while frames run, so a step that depends on them waits first.
 */
namespace Gloamhold.Tests;

public class ControlTests
{
    readonly Hand _hand = new(GameAssets.Open());

    [Fact]
    public void Toggles_report_every_change_while_shown_and_nothing_else()
    {
        var window = _hand.Open("""<chk name="box" at="tl 0 0 50 50"><img name="tick"/></chk><row at="bl 0 0 300 50"><rep n="3"><tab name="{i}" at="100 50"/></rep></row>""");
        var box = (CheckBox)window["box"];
        var log = new List<string>();
        box.Changed = on => log.Add($"box {on}");
        for (int i = 0; i < 3; i++)
        {
            // A copy made inside the loop gives each handler its own name. Capturing i itself
            // would make them all log 3.
            string name = i.ToString();
            ((Tab)window[name]).Changed = on => log.Add($"{name} {on}");
        }
        // The box starts off, so this sets what is already there and must log nothing. Only the
        // next assignment and the tap are logged. The change made while the window is inactive is
        // not reported then, nor when the window returns.
        box.On = false;
        box.On = true;
        Assert.True(window["tick"].Shown);
        _hand.Tap(box);
        window.Active = false;
        box.On = true;
        window.Active = true;
        Assert.Equal("box True, box False", string.Join(", ", log));

        log.Clear();
        _hand.Tap(window["1"]);
        // A second tap on the chosen tab neither turns it off nor reports again. Choosing tab 2
        // then turns tab 1 off, and the old tab reports before the new one.
        _hand.Tap(window["1"]);
        ((Tab)window["2"]).On = true;
        Assert.Equal("1 True, 1 False, 2 True", string.Join(", ", log));
    }

    [Fact]
    public void A_text_field_never_exceeds_its_limit()
    {
        var window = _hand.Open("""<field name="f" limit="5" at="tl 0 0 300 50"/>""");
        var field = (TextField)window["f"];
        field.Text = "Aldren the Brave";
        Assert.Equal("Aldre", field.Text);
        _hand.Tap(field);
        Type("x");
        Assert.Equal("Aldre", field.Text);
        Press(Key.Erase);
        Press(Key.Home);
        // Four characters are left after Erase, so only the first of these three fits, and the
        // caret ends up behind it.
        Type("剑😀龙");
        Assert.Equal("剑Aldr", field.Text);
        Press(Key.Right);
        Press(Key.Delete);
        Press(Key.Delete);
        Type("😀");
        // The emoji counts as one character although it takes two chars. The field therefore holds
        // four of five here, and only the "<" of the next text fits, as a plain character and not
        // as markup.
        Press(Key.Left);
        Type("<b>");
        Assert.Equal("剑A<😀r", field.Text);
        Press(Key.Right);
        Press(Key.Erase);
        Assert.Equal("剑A<r", field.Text); // Erase removes both halves of the emoji
        _hand.Canvas.Paste = () => "a\nb\tc";
        Press(Key.Paste);
        Assert.Equal("剑A<ar", field.Text);
        Press(Key.Home);
        Press(Key.Delete);
        _hand.Canvas.Paste = () => "e" + new string('\u0301', 100_000);
        Press(Key.Paste);
        Press(Key.Paste);
        Assert.InRange(field.Text.Length, 5, 20); // a letter with 100,000 accents is a single character, but most of them are dropped
        field.Text = "剑A<ar";

        _hand.Press(new(600, 600));
        // The press beside the field has taken its focus, so the typed letter must go nowhere.
        Type("z");
        Assert.Equal("剑A<ar", field.Text);

        void Type(string text)
        {
            _hand.Input.Typed = text;
            _hand.Wait();
        }

        void Press(Key key)
        {
            _hand.Input.Press(key);
            _hand.Wait();
        }
    }

    [Fact]
    public void Bars_and_countdowns_go_on_while_the_game_is_paused()
    {
        var window = _hand.Open("""<bar name="bar" fill="0" at="tl 0 0 300 30"/><time name="time" text="Open in {0}" at="bl 0 0 300 30"/>""");
        var bar = (ProgressBar)window["bar"];
        var time = (Countdown)window["time"];
        int ended = 0;
        time.Ended = () => ended++;
        _hand.Canvas.Scene.Clock.Scale = 0;
        bar.Fill = 1;
        time.Remaining = 3661;
        Assert.Equal("Open in 01:01:01", time.Text);
        _hand.Wait(.12f);
        Assert.InRange(bar.VisibleFill, .5f, .95f);
        _hand.Wait(.2f);
        Assert.Equal(1, bar.VisibleFill);
        // After one second half a second is left, which still shows as 00:01 because the display
        // rounds up. Ended must fire once, when the time has run out.
        time.Remaining = 1.5;
        _hand.Wait(1);
        Assert.Equal(("Open in 00:01", 0), (time.Text, ended));
        _hand.Wait(1);
        Assert.Equal(("Open in 00:00", 1), (time.Text, ended));
    }

    [Fact]
    public void A_countdown_of_a_day_or_more_shows_days_and_hours()
    {
        var time = (Countdown)new Hand(texts: new("@daysAndHours,{0} d {1} h,,,")).Open("""<time name="time" at="bl 0 0 300 30"/>""")["time"];
        time.Remaining = 86_400;
        // Read before Remaining changes, because the same widget then shows 86,399 seconds, one
        // less than a day, as a clock time.
        string day = time.Text;
        time.Remaining = 86_399;
        Assert.Equal(("1 d 0 h", "23:59:59"), (day, time.Text));
    }

    [Theory]
    [InlineData("@home", "Home")]
    [InlineData("42", "The answer")]
    [InlineData(@"Kept in C:\Users\nina", @"Kept in C:\Users\nina")]
    [InlineData("@work is on.", "@work is on.")] // the player may have called a build "@work"
    public void A_widget_shows_a_text_by_its_id_or_as_it_is(string told, string seen)
    {
        var line = new Hand(GameAssets.Open(), new("@home,Home\n42,The answer")).Open("""<txt name="t"/>""")["t"];
        line.Say(told);
        Assert.Equal(seen, line.Text);
    }

    [Fact]
    public void A_link_in_a_text_leads_on_and_the_rest_of_it_does_not()
    {
        var text = _hand.Open("""<txt name="t" wrap="1" align="lt" pad="10" text="Found in &lt;a href=map&gt;the Ember Crypt, layer 42&lt;/a&gt; or sold" at="tl 50 -50 160 200"/>""")["t"];
        string followed = "";
        int clicks = 0;
        _hand.Canvas.LinkClicked = link => followed += link + " ";
        text.Clicked = () => clicks++;
        foreach (var line in text.TextRun.Links[0].Boxes)
            Click(line);
        Click(text.TextRun.Characters[0].Place);
        Assert.Equal(("map map map ", 1), (followed, clicks)); // the link spans three lines

        void Click(Box place)
        {
            // The boxes of a text run are relative to the text's area inside its padding, so the
            // widget's corner and the pad of 10 are added to get a place on the canvas.
            _hand.Press(place.Centre + new System.Numerics.Vector2(text.Box.X + 10, text.Box.Y + 10));
            _hand.Release();
        }
    }
}
