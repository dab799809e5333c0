/*
 * Checks tweens by stepping a scene in frames of an eighth of a second and comparing values
 * exactly. That works because the frame and the durations are sums of powers of two, so no
 * rounding error builds up. Most tests start tweens on a node, let time go by with Pass and then
 * read the node's position, scale or angles. _ends counts how often the callback given to Then has
 * run.
 */
using System.Numerics;

namespace Gloamhold.Tests;

public class TweenTests
{
    const float Frame = .125f; // seconds; exact in binary

    readonly Scene _scene = new();
    readonly Node _node;
    readonly List<float> _values = [];
    int _ends;

    public TweenTests() => _node = new Node("node", _scene.Root);

    /// <summary>
    /// Lists the values that the setter receives, one a frame, for a tween of two frames. "twice"
    /// gets 0 instead of 1 at the end of its first round, because the second begins there. "after a
    /// while" gets nothing while it waits. "eased" gets 1 - .5 * .5 = .75 at half time.
    /// </summary>
    public static TheoryData<string, float[]> Ways => new()
    {
        { "once", [.5f, 1] },
        { "twice", [.5f, 0, .5f, 1] },
        { "there and back", [.5f, 1, .5f, 0] },
        { "after a while", [0, .5f, 1] },
        { "eased", [.75f, 1] },
    };

    [Theory]
    [MemberData(nameof(Ways))]
    public void A_value_goes_its_way_and_ends_once(string way, float[] values)
    {
        var tween = _node.Tween(0, 1, .25f, _values.Add).Then(() => _ends++);
        // The options change the tween itself, so the result of the switch is not needed.
        _ = way switch
        {
            "twice" => tween.Times(2),
            "there and back" => tween.PingPong(2),
            "after a while" => tween.Delay(.5f),
            "eased" => tween.Ease(Ease.OutQuad),
            _ => tween,
        };
        // 20 frames are far more than any of the ways needs, so a setter or an end called too
        // often would show.
        for (int i = 0; i < 20; i++)
            _scene.Step(Frame);
        Assert.Equal(values, _values);
        Assert.Equal(1, _ends);
    }

    [Fact]
    public void Endless_tweens_stay_on_time()
    {
        var pulse = _node.ScaleTo(3, .25f).PingPong();
        // One way up or down takes two frames, so the pulse repeats every 4. After 10,001 frames
        // it is one frame into a round, halfway from 1 to 3.
        for (int i = 0; i < 10_001; i++)
            _scene.Step(Frame);
        Assert.Equal(new(2), _node.Scale);
        Assert.True(pulse.IsRunning);
        _node.StopTweens();
        _scene.Step(Frame);
        Assert.Equal(new(2), _node.Scale);
    }

    [Fact]
    public void A_pause_stops_tweens_in_game_time_and_hiding_stops_all_but_those_that_jump()
    {
        var button = new Node("button", _node);
        _node.MoveTo(Vector3.UnitX, 1);
        button.MoveTo(Vector3.UnitX, 1).Real();
        _scene.Clock.Scale = 0;
        Pass(.5f);
        Assert.Equal((0, .5f), (_node.Position.X, button.Position.X));

        _scene.Clock.Scale = 1;
        button.ScaleTo(2, 1).JumpIfHidden().Then(() => _ends++);
        _node.Active = false;
        Pass(.5f);
        // Both moves stand still while hidden, even the one in real time. The scaling jumps to its
        // end and calls Then once.
        Assert.Equal((0, .5f, 2, 1), (_node.Position.X, button.Position.X, button.Scale.X, _ends));
        _node.Active = true;
        Pass(1);
        Assert.Equal((1, 1), (_node.Position.X, button.Position.X));
    }

    [Fact]
    public void A_new_tween_takes_over_when_it_begins()
    {
        _node.ScaleTo(9, 1);
        _node.MoveTo(Vector3.UnitX, 1);
        _node.ScaleTo(1, .5f).Delay(.5f);
        Pass(.5f);
        // Halfway from 1 to 9. From here the delayed tween takes the scale over and leads it to 1,
        // while the move goes on undisturbed.
        Assert.Equal(5, _node.Scale.X);
        Pass(.5f);
        Assert.Equal((1, 1), (_node.Scale.X, _node.Position.X));
    }

    [Fact]
    public void Nothing_follows_a_tween_that_ended_its_owner()
    {
        _node.Tween(0, 1, .25f, value =>
        {
            if (value == 1)
                _node.DestroyNow();
        }).Then(() => _ends++);
        Pass(1);
        Assert.Equal(0, _ends);
    }

    [Fact]
    public void Turns_take_the_short_way_and_shakes_come_home()
    {
        _node.Angles = new(0, 350, 0);
        _node.TurnTo(new(0, 10, 0), 1);
        _node.Shake(new(10, 0, 0), 1);
        Pass(.375f);
        // The short way from 350 to 10 is 20 degrees forwards, and .375 of it is 7.5.
        Assert.Equal(357.5f, _node.Angles.Y);
        Assert.InRange(MathF.Abs(_node.Position.X), .01f, 5);
        _node.StopTweens();
        Assert.Equal(Vector3.Zero, _node.Position);

        for (int i = 0; i < 3; i++) // several shakes at once, as after the node was hidden
            _node.Shake(new(10, 0, 0), 1);
        Pass(1.5f);
        Assert.Equal(Vector3.Zero, _node.Position);

        _node.Shake(new(10, 0, 0), 1);
        // The shake outlasts the move, so it must only take its own offset away and not bring back
        // the place where it began.
        _node.MoveTo(Vector3.UnitY, .5f);
        Pass(1.5f);
        Assert.Equal(Vector3.UnitY, _node.Position);
    }

    [Fact]
    public void Fading_reaches_a_node_or_its_component()
    {
        var ghost = _node.Add(new Ghost());
        _node.FadeTo(0, .5f);
        Pass(.25f);
        Assert.Equal(.5f, ghost.Alpha);
        // The root has no component with an alpha of its own; the ghost on its child does not
        // count.
        Assert.Throws<InvalidOperationException>(() => _scene.Root.FadeTo(0, 1));
    }

    /// <summary>Every curve leads from 0 to 1 without a leap, and each Out curve is its In curve reversed.</summary>
    [Fact]
    public void Easings_lead_from_start_to_end()
    {
        foreach (var ease in Enum.GetValues<Ease>())
        {
            Assert.Equal((0, 1), (ease.At(0), ease.At(1)));
            for (float t = 0; t < 1; t += .001f)
                Assert.True(MathF.Abs(ease.At(t + .001f) - ease.At(t)) < .05f, $"{ease} leaps at {t}");
            // ease + 1 relies on the order of the enum, where each Out curve directly follows its
            // In curve. For a quadratic curve both sides are 1 - .09 = .91.
            if (ease.ToString().StartsWith("In") && !ease.ToString().StartsWith("InOut"))
                Assert.Equal(1 - ease.At(.3f), (ease + 1).At(.7f), 4);
        }
    }

    void Pass(float seconds)
    {
        // Steps whole frames, so a time that is no multiple of Frame is rounded up.
        for (; seconds > 0; seconds -= Frame)
            _scene.Step(Frame);
    }

    sealed class Ghost : Component, IHasAlpha
    {
        public float Alpha { get; set; } = 1;
    }
}
