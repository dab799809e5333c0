/*
 * Feeds seeded random input to widgets whose handlers destroy, hide, change or open widgets in the
 * middle of being called. Each frame SendRandomInput moves the pointer and opens the layout anew
 * if nothing is left; AddHandlers hooks DoRandomHarm to the widgets' events, and that in turn
 * picks a widget and an action. After 300 frames the canvas is cleared and must end up empty.
 */
using System.Numerics;

namespace Gloamhold.Tests;

/// <summary>Random input, while event handlers destroy, change and open widgets at random. Nothing may fail, hang or stay behind.</summary>
public class MischiefTests
{
    const string Layout = """
        <col name="left" at="tl 0 0 360 1280" gap="4">
          <btn text="1" repeat=".02" at="* 80"/> <chk at="* 80"><img name="tick"/></chk> <time at="* 80"/> <field at="* 80"/>
          <scroll at="* 300"><col at="* 1" fit="h"><rep n="12"><btn text="1" at="* 40"/></rep></col></scroll>
        </col>
        <list cols="2" at="tr 0 0 340 600"><btn at="50% 60"/></list>
        <scroll across="1" at="br 0 0 340 600"><row at="* *" fit="w"><rep n="4"><btn at="* *"/></rep></row></scroll>
        """;

    readonly Hand _hand = new(GameAssets.Open(), new("1,One,一,一,Один"));
    Random _random = new(0);
    /// <summary>
    /// Depth of the actions running inside one another, as an action can set off a handler that
    /// starts the next. Above 3 DoRandomHarm does nothing, which is also how int.MaxValue switches
    /// it off.
    /// </summary>
    int _nestedActions;

    [Fact]
    public void Handlers_may_do_anything_at_any_time()
    {
        for (int seed = 0; seed < 40; seed++)
        {
            _random = new(seed);
            for (int frame = 0; frame < 300; frame++)
                SendRandomInput();
            _nestedActions = int.MaxValue; // stops the random actions
            _hand.Input.Down = false;
            _hand.Canvas.Clear();
            _hand.Wait(.1f);
            Assert.True(_hand.Canvas.Children.Count == 0, $"Seed {seed} leaves {string.Join(", ", _hand.Canvas.Children.Select(child => child.Name))}");
            _nestedActions = 0;
        }
    }

    void SendRandomInput()
    {
        if (_hand.Canvas.Children.Count == 0)
            AddHandlers(_hand.Open(Layout));
        var input = _hand.Input;
        // Two times in three the pointer moves by 15 at most each way, which lets a press grow
        // into a drag.
        input.Pointer = _random.Next(3) == 0 ? new(_random.Next(720), _random.Next(1280)) : input.Pointer + new Vector2(_random.Next(-15, 16), _random.Next(-15, 16));
        input.Down ^= _random.Next(4) == 0;
        // Integer division: just -10 and 10 give a notch, so 2 of 21 draws turn the wheel.
        input.Wheel = _random.Next(-10, 11) / 10;
        input.Typed = _random.Next(9) == 0 ? "é" : "";
        _hand.Wait();
    }

    void AddHandlers(Widget widget)
    {
        // Copied first, as setting Count in a child's turn can run FillCell and with it harm that
        // changes these children.
        foreach (var child in widget.Children.OfType<Widget>().ToArray())
            AddHandlers(child);
        if (_random.Next(9) == 0)
            widget.Add(new Recorder([]) { OnCall = call => DoRandomHarm(call is "frame" or "late" or "fixed" ? 99 : 1) });
        if (_random.Next(3) == 0)
            widget.Clicked = widget.Entered = widget.Left = widget.LongPressed = DoRandomHarm;
        if (_random.Next(9) == 0)
            widget.Pressed = widget.Released = _ => DoRandomHarm();
        if (_random.Next(9) == 0)
            widget.DragBegan = _ => _hand.Canvas.Carry(widget, "").Cancelled = DoRandomHarm;
        // A tuple is assigned from left to right, so FillCell is there before Count makes the list
        // ask for cells.
        if (widget is ListView list)
            (list.FillCell, list.Count) = (FillCell, 40);
        else if (widget is Toggle toggle)
            toggle.Changed = _ => DoRandomHarm();
        else if (widget is Countdown time)
            (time.Remaining, time.Ended) = (1, DoRandomHarm);
    }

    void FillCell(int index, Widget cell)
    {
        cell.Text = $"Row {index}";
        cell.Clicked = DoRandomHarm;
        if (_random.Next(30) == 0)
            DoRandomHarm();
    }

    void DoRandomHarm() => DoRandomHarm(1);

    void DoRandomHarm(int oneIn)
    {
        // Next(1) is 0, so a oneIn of 1 acts each time, and 99 about once in 99 calls.
        if (_random.Next(oneIn) > 0)
            return;
        var all = new List<Widget>();
        foreach (var window in _hand.Canvas.Children.OfType<Widget>().Where(child => child.Name == "test"))
            Gather(window);
        if (_nestedActions > 3 || all.Count == 0)
            return;
        _nestedActions++;
        var one = all[_random.Next(all.Count)];
        Action[] actions =
        [
            one.DestroyNow, one.Clear, () => one.Destroy(), () => one.Active = false, () => _hand.Canvas.Texts.Language = (Language)_random.Next(1, 5),
            () => one.Width = _random.Next(-9, 999), () => one.FadeTo(0, .1f).Then(DoRandomHarm), () => one.Later("", .1f, DoRandomHarm), () => one.Index = 0,
            () => (one as Button)?.Click(), () => (one as ScrollView)?.Glide(99), () => (one as ListView)?.Count = _random.Next(50),
            () => AddHandlers(_hand.Open(Layout)),
        ];
        // Above 300 widgets the draw is among the first four actions, which destroy, clear or
        // hide; otherwise newly opened layouts could outgrow the destruction.
        actions[_random.Next(all.Count > 300 ? 4 : actions.Length)]();
        _nestedActions--;

        void Gather(Widget widget)
        {
            all.Add(widget);
            foreach (var child in widget.Children.OfType<Widget>())
                Gather(child);
        }
    }
}
