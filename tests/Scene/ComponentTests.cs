/*
 * Checks which calls a component gets from its scene, in which order, and what happens if a call
 * changes the tree or fails. Recorders write their calls into _calls, the tests drive the scene
 * with Step, and AssertCalls compares the log and empties it, so a check covers what has happened
 * since the last one. xUnit makes a new object for each test case, so scene and log start fresh.
 */
namespace Gloamhold.Tests;

public class ComponentTests
{
    readonly Scene _scene = new();
    readonly List<string> _calls = [];

    [Fact]
    public void A_component_gets_its_calls_in_a_fixed_order()
    {
        var node = new Node("node", _scene.Root) { Active = false };
        var part = node.Add(new Recorder(_calls));
        _scene.Step(.02f);
        AssertCalls("");
        // Creation and showing happen within the assignment, but the start waits for the next
        // step. A step of .02 holds one fixed step and one of .04 holds two, while frame and late
        // come once.
        node.Active = true;
        AssertCalls("created shown");
        _scene.Step(.02f);
        AssertCalls("started fixed frame late");
        part.Enabled = false;
        _scene.Step(.02f);
        AssertCalls("hidden");
        // A part that comes back is shown again, but neither created nor started a second time.
        part.Enabled = true;
        _scene.Step(.04f);
        AssertCalls("shown fixed fixed frame late");
        node.Active = false;
        // A hidden part still hears that the game quits.
        _scene.Quit();
        AssertCalls("hidden quit");
        node.Active = true;
        node.DestroyNow();
        AssertCalls("shown hidden destroyed");

        // A part that was never shown was not created either, so its end brings no call.
        new Node("never shown", _scene.Root) { Active = false }.Add(new Recorder(_calls)).Node.DestroyNow();
        AssertCalls("");
    }

    [Fact]
    public void A_tree_is_created_before_it_is_shown_and_hidden_before_it_ends()
    {
        var above = new Node("above", _scene.Root) { Active = false };
        var below = new Node("below", above);
        above.Add(new Recorder(_calls, "a."));
        below.Add(new Recorder(_calls, "b."));
        above.Active = true;
        AssertCalls("a.created b.created a.shown b.shown");
        above.DestroyNow();
        // Hiding goes from the parent down, destruction from the child up.
        AssertCalls("a.hidden b.hidden b.destroyed a.destroyed");
    }

    /// <summary>Whatever the first of three siblings does to the tree during a call, the other two get that call exactly once.</summary>
    [Theory]
    [InlineData("created")]
    [InlineData("shown")]
    [InlineData("frame")]
    [InlineData("hidden")]
    public void The_tree_may_change_during_a_call(string during)
    {
        foreach (var change in new Action<Node>[] { n => n.DestroyNow(), n => n.Destroy(), n => n.Active = false, n => n.Index = 9, n => n.Parent = n.Scene.Root, n => new Node("new", n.Parent!).Add(new Recorder([])) })
        {
            var window = new Node("window", _scene.Root) { Active = false };
            var first = new Node("first", window).Add(new Recorder([]));
            new Node("second", window).Add(new Recorder(_calls, "2."));
            new Node("third", window).Add(new Recorder(_calls, "3."));
            first.OnCall = call =>
            {
                if (call != during)
                    return;
                // The reaction is removed first, because the change can itself cause calls to this
                // component, and it must happen once.
                first.OnCall = null;
                change(first.Node);
            };
            window.Active = true;
            // Six rounds of .001 stay below the .02 of a fixed step, so the expected log has no
            // such call.
            _scene.Step(.001f);
            window.Active = false;
            AssertCalls("2.created 3.created 2.shown 3.shown 2.started 3.started 2.frame 3.frame 2.late 3.late 2.hidden 3.hidden");
            window.DestroyNow();
            _calls.Clear();
            // Destroy() waits for a step, so a step of no length finishes what is pending before
            // the next change is tried.
            _scene.Step(0);
        }
    }

    [Fact]
    public void A_failure_is_reported_once_and_stops_no_other_component()
    {
        var failures = new List<string>();
        var bad = new Node("bad", _scene.Root).Add(new Recorder([]));
        bad.OnCall = call => throw new InvalidOperationException(call);
        var good = new Node("good", _scene.Root).Add(new Recorder(_calls));
        // Without a listener for Failed the error leaves Step. It also ends the step before the
        // good component has started, which is why its start is still in the log below.
        Assert.Throws<InvalidOperationException>(() => _scene.Step(.01f));

        _scene.Failed += (error, owner) => failures.Add($"{error.Message} {(owner as Component)?.Node.Name}");
        bad.OnCall = call => throw new InvalidOperationException("no");
        good.Later("fails", 0, () => throw new InvalidOperationException("call"));
        good.Tween(0, 1, 1, _ => throw new InvalidOperationException("tween"));
        good.Run(Fails());
        _calls.Clear();
        _scene.Step(.001f);
        _scene.Step(.001f);
        _scene.Step(.001f);
        // The bad component would throw at each call, yet three steps report it once, and the same
        // goes for the tween.
        Assert.Equal(["no bad", "call good", "routine good", "tween good"], failures);
        AssertCalls("started frame late frame late frame late");

        static IEnumerator<Wait> Fails()
        {
            yield return Wait.Frame;
            throw new InvalidOperationException("routine");
        }
    }

    [Fact]
    public void Operations_are_called_by_name()
    {
        var node = new Node("node", _scene.Root);
        node.Add(new HitCounter());
        var second = node.Add(new HitCounter());
        Assert.True(node.Call("OnComboAttack", "3"));
        Assert.True(node.Call("OnAttack"));
        Assert.False(node.Call("OnDanceEnd", 1));
        // The second component answers as well as the first: the text 3 is read as a number and
        // adds three hits, the plain attack adds one.
        Assert.Equal(4, second.Hits);
    }

    void AssertCalls(string calls)
    {
        Assert.Equal(calls, string.Join(' ', _calls));
        _calls.Clear();
    }

    sealed class HitCounter : Component
    {
        public int Hits { get; private set; }

        protected internal override void OnCreated()
        {
            Answer("OnAttack", () => Hits++);
            Answer<int>("OnComboAttack", hits => Hits += hits);
        }
    }
}
