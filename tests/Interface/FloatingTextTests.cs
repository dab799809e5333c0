/*
 * Tests the short texts that rise over a node of the scene or over a widget and then fade. The
 * constructor puts a layer for them on the canvas, and a foe straight ahead of a camera, so that a
 * text over the foe begins at the canvas centre. The tests show texts, run frames and check place,
 * opacity, reuse and order. xUnit builds the class anew for each test, so no texts are left over
 * from another.
 */
using System.Numerics;

namespace Gloamhold.Tests;

public class FloatingTextTests
{
    readonly Hand _hand = new(GameAssets.Open());
    readonly FloatingTexts _texts;
    readonly Node _foe;

    public FloatingTextTests()
    {
        _texts = new Widget("numbers", _hand.Canvas).Add(new FloatingTexts());
        _foe = new("foe", _hand.Canvas.Scene.Root) { Position = new(0, 0, 10) };
        new Node("eye", _hand.Canvas.Scene.Root).Add(new Camera());
    }

    [Fact]
    public void A_text_keeps_over_its_node_until_that_is_gone_then_fades_and_is_used_again()
    {
        // Without drift the place depends on the foe alone and can be compared exactly.
        var text = WithoutDrift(_texts.Show("86", "dmg", _foe));
        var staying = WithoutDrift(_texts.Show("7", "dmg", _foe, new(1, 0, 0)));
        staying.Follows = false;
        Assert.Equal(Canvas.Bounds.Centre, text.Box.Centre);
        var oldPlace = staying.Box.Centre;

        _foe.Position = new(2, 1, 10);
        _hand.Wait(.1f);
        var seen = _hand.Canvas.Scene.Cameras[0].ToScreen(_foe.Position);
        AssertNear(new(seen.X, seen.Y), text.Box.Centre);
        AssertNear(oldPlace, staying.Box.Centre);

        _foe.DestroyNow();
        // The foe is gone, so the text must stay where the foe was last seen. It is still fading
        // .85 seconds after it was shown and is inactive by 1.15.
        _hand.Wait(.75f);
        AssertNear(new(seen.X, seen.Y), text.Box.Centre);
        Assert.InRange(text.Alpha, .1f, .9f);
        _hand.Wait(.3f);
        Assert.False(text.Active);

        var button = new Widget("button", _hand.Canvas) { Anchor = Align.Left, Size = new(100, 50) };
        var next = _texts.Show("+5", "heal", button, new(0, 40, 0));
        // Still two children, so one of the faded texts has been taken again. Both had their drift
        // set to zero, yet the new text must rise by 70 to 80 in half a second, so Show has to
        // restore the drift as well as the style.
        Assert.Equal(2, _texts.Node.Children.Count);
        Assert.Equal("heal", next.Style);
        AssertNear(new(50, 680), next.Box.Centre);
        _hand.Wait(.5f);
        Assert.InRange(next.Box.Centre.Y, 750, 760);
    }

    [Fact]
    public void A_text_that_the_edge_would_cut_moves_in()
    {
        var text = WithoutDrift(_texts.Show("1248", "dmg", _foe));
        // Moves the foe in small steps until it is just past the right edge, where a centred text
        // would be cut in half.
        while (_hand.Canvas.Scene.Cameras[0].ToScreen(_foe.Position).X <= Canvas.Bounds.Width)
            _foe.Position += new Vector3(.01f, 0, 0);
        _hand.Wait(.2f);
        Assert.InRange(text.Box.Right, Canvas.Bounds.Width - 20, Canvas.Bounds.Width - 1);

        // Far outside, the text must leave with its foe and not stick to the edge.
        _foe.Position += new Vector3(9, 0, 0);
        _hand.Wait();
        Assert.True(text.Box.X > Canvas.Bounds.Width);
    }

    [Fact]
    public void Texts_over_one_node_stand_above_each_other_or_come_in_turn()
    {
        // 640 is the height of the canvas centre. Each further text over the same node stands 35
        // higher, while the one over another node starts at 0 again.
        float[] heights = [.. new[] { _foe, _foe, _hand.Canvas, _foe }.Select(node => _texts.Show("1", "dmg", node).Box.Centre.Y - 640)];
        Assert.Equal([0, 35, 0, 70], heights);

        var lines = Enumerable.Range(0, 3).Select(i => _texts.Show($"+{i}", "heal", _foe, queued: true)).ToArray();
        var times = new float[3];
        for (int frame = 0; frame < 120; frame++)
        {
            for (int i = 0; i < 3; i++)
                if (times[i] == 0 && lines[i].Alpha > 0)
                    times[i] = frame / 60f;
            _hand.Wait();
        }
        Assert.Equal(0, times[0], .02f);
        Assert.Equal(.75f, times[1], .02f);
        Assert.Equal(1.5f, times[2], .02f);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_pause_stops_them_unless_they_keep_real_time(bool real)
    {
        _texts.Real = real;
        var text = _texts.Show("86", "dmg", _foe);
        _hand.Canvas.Scene.Clock.Scale = 0;
        _hand.Wait(2);
        Assert.Equal(!real, text.Active);
    }

    [Fact]
    public void Texts_that_came_while_the_layer_was_hidden_are_not_shown_later()
    {
        _texts.Show("+1", "heal", _foe, queued: true);
        _texts.Node.Active = false;
        _texts.Show("+2", "heal", _foe, queued: true);
        _texts.Node.Active = true;
        // Neither the line queued before the layer was hidden nor the one queued meanwhile may
        // hold this one back.
        var after = _texts.Show("+3", "heal", _foe, queued: true);
        _hand.Wait();
        Assert.Equal(after, Assert.Single(_texts.Node.Children, static text => text.Active));
        Assert.True(after.Alpha > 0, "It waits for those that nobody saw.");
    }

    static FloatingText WithoutDrift(FloatingText text)
    {
        text.Drift = Vector2.Zero;
        return text;
    }

    static void AssertNear(Vector2 wanted, Vector2 found) => Assert.True(Vector2.Distance(wanted, found) < .01f, $"{found} instead of {wanted}");
}
