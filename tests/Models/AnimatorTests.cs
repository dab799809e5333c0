/*
 * Steps an Animator through a small model written as text and checks which calls it raises, in
 * what order and at what time. The constructor records every event and every end of a clip in
 * _calls, so one list shows their common order. Play changes the clip at once, Trigger at the next
 * Step, and Step moves the time and raises the calls that it passes. What is drawn can lag behind
 * or be shifted by Hold and Throw, while Sample and Time follow the clip itself.
 */
namespace Gloamhold.Tests;

public class AnimatorTests
{
    /// <summary>
    /// The three kinds of clip all occur: "loop" starts again, "hold" stays at its last row, and
    /// ATTACK with neither gives way to the earlier loop. A "!" names a call, with its argument
    /// after the colon.
    /// </summary>
    const string Text = """
        model dummy
        clip IDLE 2 loop
          0 body up0
        clip IDLE:FIGHT 2 loop
          0 body up0
        clip RUN 1 loop
          0  body up0 !a:1
          .3 body up1 !b !c:left
          1  body up0 !d:.5
        clip ATTACK .5
          0  body up0 !begin
          .2 body up1 !OnAttack
          .5 rest !done
        clip DEATH .5 hold
          0  rest
          .5 body up1
        body
          box 1 1 1 red
        """;

    readonly Animator _animator = new();
    readonly List<string> _calls = [];

    public AnimatorTests()
    {
        // Joins the name and the argument without a gap, so "!a:1" is recorded as "a1".
        _animator.EventReached += call => _calls.Add(call.Name + call.Argument);
        _animator.Ended += state => _calls.Add("end of " + state);
        _animator.SetModel(Models.Read(Text)["dummy"]);
    }

    [Theory]
    [InlineData(1f, 1 / 60f)]
    [InlineData(1f, .25f, .01f)]
    [InlineData(1f, 2.65f)]
    [InlineData(3f, .11f, .003f, .2f)]
    [InlineData(.5f, .4f, 0f)]
    public void A_loop_raises_all_its_events_in_order_however_long_the_frames_are(float speed, params float[] frames)
    {
        _animator.Play("RUN");
        _animator.Speed = speed;
        float passed = 0;
        // Goes round the given frame lengths until 2.65 seconds of the clip have passed. The limit
        // is a little lower, so that rounding can't add a frame.
        for (int i = 0; passed < 2.649f; i++)
        {
            // Frames are in real time, so the rest of the clip's time is divided by the speed. The
            // last frame is cut to end at 2.65 in all cases.
            float frame = Math.Min(frames[i % frames.Length], (2.65f - passed) / speed);
            _animator.Step(frame);
            passed += frame * speed;
        }
        // Two full rounds and .65 of a third, which passes b and c at .3 but not d at 1. At each
        // seam, d of the old round comes before a of the new one.
        Assert.Equal(["a1", "b", "cleft", "d0.5", "a1", "b", "cleft", "d0.5", "a1", "b", "cleft"], _calls);
        // The progress of a loop counts its rounds too and doesn't fall back to 0.
        Assert.Equal(2.65f, _animator.Progress, .001f);
    }

    [Theory]
    [InlineData(.01f)]
    [InlineData(.3f)]
    [InlineData(5f)]
    public void The_end_of_a_clip_is_raised_once_and_the_earlier_loop_goes_on_unless_the_clip_holds(float frame)
    {
        _animator.Play("RUN");
        _animator.Play("ATTACK");
        for (float passed = 0; passed < .7f; passed += frame)
            _animator.Step(frame);
        // A frame of 5 seconds runs through several rounds of RUN, so only the first five calls
        // are the same for all frame lengths.
        Assert.Equal(["begin", "OnAttack", "done", "end of ATTACK", "a1"], _calls.Take(5));
        Assert.Equal("RUN", _animator.State);

        _calls.Clear();
        _animator.Play("DEATH");
        for (float passed = 0; passed < 2; passed += frame)
            _animator.Step(frame);
        Assert.Equal(["end of DEATH"], _calls);
        Assert.Equal(("DEATH", 1f), (_animator.State, _animator.Progress));
        // Part 1 is the body, which must stay where the last row of DEATH has put it.
        Assert.Equal(1, _animator.Sample()[Moves.Index(1, Channel.Up)]);
    }

    [Fact]
    public void An_event_can_freeze_or_change_the_motion_at_its_exact_time()
    {
        _animator.EventReached += call => _animator.Speed = call.Name == "OnAttack" ? 0 : 1;
        // The clip of half a second is stretched to one second, so OnAttack at .2 comes after .4
        // seconds.
        _animator.Play("ATTACK", within: 1);
        _animator.Step(.9f);
        // The handler sets the speed to 0 in the middle of the step. The other half second of it
        // is dropped, and Time remains in the clip's own seconds.
        Assert.Equal((.2f, "OnAttack"), (_animator.Time, _calls[^1]));

        _animator.Speed = 1;
        // The next call is "done", which starts DEATH in the middle of the step. The .25 seconds
        // left over must go to the new clip.
        _animator.EventReached += call => _animator.Play("DEATH");
        _animator.Step(.6f + .25f); // the clip takes a second here, so its last call comes .6 seconds after OnAttack
        Assert.Equal("DEATH", _animator.State);
        Assert.Equal(.25f, _animator.Time, .001f);
    }

    [Fact]
    public void Triggers_wait_for_the_next_frame()
    {
        Assert.False(_animator.Trigger("DANCE"));
        _animator.Trigger("RUN");
        Assert.Equal("IDLE", _animator.State);
        _animator.Step(.1f);
        _animator.Trigger("RUN");
        _animator.Step(.1f);
        Assert.Equal("RUN", _animator.State);
        // .1 + .1: the second trigger must not start the running loop again.
        Assert.Equal(.2f, _animator.Time, .001f);
    }

    [Fact]
    public void A_blow_delays_and_shifts_the_picture_but_no_event()
    {
        float Drawn(int part, Channel channel) => _animator.GetDrawnMoves()[Moves.Index(part, channel)];
        _animator.EventReached += call =>
        {
            if (call.Name == "OnAttack")
                _animator.Hold(.1f); // stops the picture in the middle of a step
        };
        _animator.Play("ATTACK");
        _animator.Step(.25f);
        // OnAttack at .2 has stopped the picture there, at a height of 1, although the clip is
        // already at .25.
        Assert.Equal(1, Drawn(1, Channel.Up), .001f);
        _animator.Step(.04f);
        _animator.Throw(new(0, 0, -.2f), .1f);
        Assert.Equal((1f, -.2f), (Drawn(1, Channel.Up), Drawn(0, Channel.Forward)));
        // The clip itself is at .29 and on its way down from 1 to 0.
        Assert.InRange(_animator.Sample()[Moves.Index(1, Channel.Up)], 0, .9f);

        _animator.Step(.2f);
        Assert.Equal(["begin", "OnAttack"], _calls);
        Assert.Equal(.49f, _animator.Time, .001f);
        Assert.InRange(Drawn(1, Channel.Up), 0, .1f); // the picture has caught up
        _animator.Step(.02f);
        Assert.Equal(["begin", "OnAttack", "done", "end of ATTACK"], _calls);
        _animator.Step(.4f);
        // The throw lasted .1 seconds, so its shift is gone.
        Assert.Equal(0, Drawn(0, Channel.Forward));
    }
}
