/*
 * Checks the delayed calls, repeated calls and routines of a node by stepping a scene by hand.
 * Each callback leaves a name or a count, so the tests compare what ran and in which order.
 * Setting Clock.Scale to 0 pauses game time, while whatever was asked for in real time goes on.
 */
namespace Gloamhold.Tests;

public class ScheduleTests
{
    const float Frame = 1 / 60f;

    readonly Scene _scene = new();
    readonly List<string> _calls = [];
    readonly Node _node;

    public ScheduleTests() => _node = new Node("node", _scene.Root);

    [Fact]
    public void Delayed_calls_come_in_time_by_name_and_stop_with_the_game()
    {
        _node.Later("late", .5f, () => _calls.Add("late"));
        _node.Later("early", .4f, () => _calls.Add("early"));
        _node.Later("real", .3f, () => _calls.Add("real"), real: true);
        _node.Later("never", .2f, () => Assert.Fail("It was cancelled."));
        _node.Later("cancels", .1f, () => _node.Cancel("never"));
        // Hiding the node does not hold back its delayed calls. With the clock at 0, only the real
        // one comes due.
        _node.Active = false;
        _scene.Clock.Scale = 0;
        _scene.Step(1);
        Assert.Equal(["real"], _calls);
        // Names belong to the node on which the call was made, so the root knows nothing of
        // "late".
        Assert.True(_node.Pending("late") && !_node.Pending("real") && !_scene.Root.Pending("late"));

        _scene.Clock.Scale = 4;
        _scene.Step(1); // all calls are due within one slow frame
        // The calls run by due time, not in the order in which they were made. "cancels" at .1
        // therefore removes "never" at .2 although both fall into the same frame.
        Assert.Equal(["real", "early", "late"], _calls);
        Assert.False(_node.Pending("late"));
    }

    [Fact]
    public void Repeated_calls_keep_their_period_and_never_come_twice_in_a_frame()
    {
        int slow = 0, quick = 0;
        _node.Repeat("slow", .1f, .25f, () => slow++);
        _node.Repeat("quick", .0001f, .0001f, () => quick++);
        _scene.Pass(2);
        // The slow one comes at .1, .35, .6 and so on up to 1.85, which makes 8. The quick one is
        // due far more often than there are frames and comes once in each of the 120.
        Assert.Equal((8, 120), (slow, quick));
        _scene.Clock.Scale = 0;
        _scene.Pass(1);
        _scene.Clock.Scale = 1;
        _node.Repeat("ends", 0, 0, () => _node.Cancel());
        _scene.Pass(1);
        // The quick call still runs in the frame in which "ends" cancels everything on the node,
        // hence 121.
        Assert.Equal((8, 121), (slow, quick));
    }

    [Fact]
    public void Routines_wait_for_what_they_ask()
    {
        _node.Add(new Recorder(_calls));
        _node.Run(Steps());
        _scene.Step(Frame);
        // "begun" comes before "started" because Run carries a routine to its first yield at once,
        // without waiting for a frame.
        Assert.Equal("created shown begun started frame late", string.Join(' ', _calls));
        _calls.Clear();

        _scene.Clock.Scale = 0;
        _scene.Pass(1);
        Assert.DoesNotContain("second", _calls);
        _scene.Clock.Scale = 1;
        _scene.Pass(1.01f);
        Assert.Contains("second", _calls);
        _scene.Clock.Scale = 0;
        _scene.Pass(1.01f);
        Assert.Contains("real", _calls);

        IEnumerator<Wait> Steps()
        {
            _calls.Add("begun");
            yield return Wait.Seconds(1);
            _calls.Add("second");
            yield return Wait.RealSeconds(1);
            _calls.Add("real");
        }
    }

    /// <summary>A routine that is stopped still runs its finally blocks; without them a window could stay locked.</summary>
    [Fact]
    public void Hidden_owners_and_destroyed_ones_end_their_routines()
    {
        var part = _node.Add(new Recorder([]));
        Routine one = part.Run(Spin("part's")), other = _node.Run(Spin("node's"));
        _node.Active = false;
        _node.Active = true;
        // The node's own routine ends before that of its component. Showing the node again does
        // not revive either.
        Assert.Equal(["node's", "part's"], _calls);
        Assert.False(one.IsRunning || other.IsRunning);

        // This routine hides its owner while it is running itself. Its finally block can only run
        // once it has reached the next yield, not in the middle of the step.
        part.Run(HidesItself());
        Assert.Equal(["node's", "part's", "hid"], _calls);
        Assert.False(part.Run(Spin("never")).IsRunning);
        // A routine does not start on a hidden owner, so the node has to be shown first.
        _node.Active = true;
        part.Run(Spin("gone"));
        _node.DestroyNow();
        Assert.Equal("gone", _calls[^1]);

        IEnumerator<Wait> Spin(string name)
        {
            try
            {
                yield return Wait.Seconds(1);
            }
            finally
            {
                _calls.Add(name);
            }
        }

        IEnumerator<Wait> HidesItself()
        {
            try
            {
                _node.Active = false;
                Assert.DoesNotContain("hid", _calls);
                yield return Wait.Frame;
            }
            finally
            {
                _calls.Add("hid");
            }
        }
    }
}
