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
    Random _chance = new(0);
    int _depth;

    [Fact]
    public void Handlers_may_do_anything_at_any_time()
    {
        for (int seed = 0; seed < 40; seed++)
        {
            _chance = new(seed);
            for (int frame = 0; frame < 300; frame++)
                Play();
            _depth = int.MaxValue; // stops the random actions
            _hand.Input.Down = false;
            _hand.Canvas.Clear();
            _hand.Wait(.1f);
            Assert.True(_hand.Canvas.Children.Count == 0, $"Seed {seed} leaves {string.Join(", ", _hand.Canvas.Children.Select(child => child.Name))}");
            _depth = 0;
        }
    }

    void Play()
    {
        if (_hand.Canvas.Children.Count == 0)
            Listen(_hand.Open(Layout));
        var input = _hand.Input;
        input.Pointer = _chance.Next(3) == 0 ? new(_chance.Next(720), _chance.Next(1280)) : input.Pointer + new Vector2(_chance.Next(-15, 16), _chance.Next(-15, 16));
        input.Down ^= _chance.Next(4) == 0;
        input.Wheel = _chance.Next(-10, 11) / 10;
        input.Typed = _chance.Next(9) == 0 ? "é" : "";
        _hand.Wait();
    }

    void Listen(Widget widget)
    {
        foreach (var child in widget.Children.OfType<Widget>().ToArray())
            Listen(child);
        if (_chance.Next(9) == 0)
            widget.Add(new Recorder([]) { Does = call => DoWorst(call is "frame" or "late" or "fixed" ? 99 : 1) });
        if (_chance.Next(3) == 0)
            widget.Clicked = widget.Entered = widget.Left = widget.LongPressed = DoWorst;
        if (_chance.Next(9) == 0)
            widget.Pressed = widget.Released = _ => DoWorst();
        if (_chance.Next(9) == 0)
            widget.DragBegan = _ => _hand.Canvas.Carry(widget, "").Cancelled = DoWorst;
        if (widget is ListView list)
            (list.FillCell, list.Count) = (FillCell, 40);
        else if (widget is Toggle toggle)
            toggle.Changed = _ => DoWorst();
        else if (widget is Countdown time)
            (time.Remaining, time.Ended) = (1, DoWorst);
    }

    void FillCell(int index, Widget cell)
    {
        cell.Text = $"Row {index}";
        cell.Clicked = DoWorst;
        if (_chance.Next(30) == 0)
            DoWorst();
    }

    void DoWorst() => DoWorst(1);

    void DoWorst(int oneIn)
    {
        if (_chance.Next(oneIn) > 0)
            return;
        var all = new List<Widget>();
        foreach (var window in _hand.Canvas.Children.OfType<Widget>().Where(child => child.Name == "test"))
            Gather(window);
        if (_depth > 3 || all.Count == 0)
            return;
        _depth++;
        var one = all[_chance.Next(all.Count)];
        Action[] deeds =
        [
            one.DestroyNow, one.Clear, () => one.Destroy(), () => one.Active = false, () => _hand.Canvas.Texts.Language = (Language)_chance.Next(1, 5),
            () => one.Width = _chance.Next(-9, 999), () => one.FadeTo(0, .1f).Then(DoWorst), () => one.Later("", .1f, DoWorst), () => one.Index = 0,
            () => (one as Button)?.Click(), () => (one as ScrollView)?.Glide(99), () => (one as ListView)?.Count = _chance.Next(50),
            () => Listen(_hand.Open(Layout)),
        ];
        deeds[_chance.Next(all.Count > 300 ? 4 : deeds.Length)]();
        _depth--;

        void Gather(Widget widget)
        {
            all.Add(widget);
            foreach (var child in widget.Children.OfType<Widget>())
                Gather(child);
        }
    }
}
