/*
 * Checks how nodes are found by path, how they are placed and turned, and how they end. The tests
 * build small trees under the root of a fresh scene. Destruction, delays and movements take effect
 * when the scene is moved on with Step or Pass.
 */
using System.Numerics;

namespace Gloamhold.Tests;

public class NodeTests
{
    readonly Scene _scene = new();

    [Fact]
    public void Paths_find_hidden_nodes_at_any_depth_and_try_every_namesake()
    {
        var window = new Node("window", _scene.Root) { Active = false };
        var first = new Node("Tab 2", new Node("Tab Menu", new Node("frame", window)));
        var second = new Node("Tab 2", new Node("Tab Menu", window));
        var mark = new Node("new", first);

        // The shallow path wins, although the one inside frame was built first. The next path
        // exists only inside frame, so the search must go on after a namesake without that child.
        Assert.Same(second, window.Find("Tab Menu/Tab 2"));
        Assert.Same(mark, window["Tab Menu/Tab 2/new"]);
        Assert.Same(mark, _scene.Root["new"]);
        Assert.Null(window.Find("Tab Menu/new/Tab 2"));
        Assert.Null(window.Child("Tab 2"));
    }

    [Fact]
    public void A_new_parent_keeps_the_local_place()
    {
        var cart = new Node("cart", _scene.Root) { Position = new(4, 1, -2), Angles = new(0, 90, 0), Scale = new(2) };
        var rider = new Node("rider", _scene.Root) { Position = new(1, 0, 3), Angles = new(10, 200, 5) };
        rider.MoveUnder(cart);
        Assert.Equal(new(1, 0, 3), rider.Position);
        // Scaled by 2, the local place is (2, 0, 6); the yaw of 90 turns it to (6, 0, -2), and the
        // cart's own place makes it (10, 1, -4).
        AssertNear(new(10, 1, -4), rider.WorldPosition);
        Assert.Throws<InvalidOperationException>(() => cart.MoveUnder(rider));
    }

    [Fact]
    public void Yaw_turns_clockwise_and_looking_at_a_point_faces_it()
    {
        var node = new Node("eye", _scene.Root) { Angles = new(0, 90, 0) };
        AssertNear(Vector3.UnitX, node.Forward);

        // The point is 5 away, so the direction is (-3, -4, 0) / 5.
        node.LookAt(new(-3, -4, 0));
        AssertNear(new(-.6f, -.8f, 0), node.Forward);
    }

    [Fact]
    public void What_is_asked_of_a_destroyed_node_does_nothing()
    {
        var node = new Node("node", _scene.Root);
        var child = new Node("child", node);
        var part = child.Add(new Recorder([]));
        node.Destroy();
        // Destroy takes effect in the next step, and until then the node counts as alive.
        Assert.True(node);
        _scene.Step(.02f);
        Assert.False(node);
        Assert.False(child);
        Assert.False(part);

        child.Active = true;
        child.Parent = _scene.Root;
        child.Destroy();
        child.Later("call", 0, () => Assert.Fail("A gone node called."));
        child.MoveTo(Vector3.One, 1).Then(() => Assert.Fail("A gone node moved."));
        Assert.False(child.Run(Steps()).IsRunning);
        Assert.False(new Node("late", child).Add(new Recorder([])));
        // Two seconds are longer than the delays asked for above, so a call or a movement kept by
        // mistake would show up here.
        _scene.Step(2);
        Assert.Empty(_scene.Root.Children);

        static IEnumerator<Wait> Steps()
        {
            Assert.Fail("A gone node ran.");
            // The yield makes this an iterator, so the body runs when a routine is driven and not
            // when Steps is called.
            yield break;
        }
    }

    [Fact]
    public void Nodes_can_be_destroyed_later_in_game_time()
    {
        var game = new Node("game", _scene.Root);
        game.Destroy(1);
        // A scale of 0 stops game time, so the second until the end does not pass.
        _scene.Clock.Scale = 0;
        _scene.Pass(1.1f);
        Assert.True(game);
        _scene.Clock.Scale = 1;
        _scene.Pass(1.1f);
        Assert.False(game);
    }

    static void AssertNear(Vector3 expected, Vector3 actual) => Assert.True(Vector3.Distance(expected, actual) < 1e-4f, $"{expected} is not {actual}");
}
