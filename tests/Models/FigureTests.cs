/*
 * Builds a small figure from text, puts it on a node of a scene and checks its geometry, sockets,
 * worn models and guises. The constructor runs one step, so each test begins with a figure that
 * already has meshes and a pose. A new look is prepared apart from the steps, so tests that change
 * what is worn step the scene with StepAndCheck until it shows. Corners joins meshes and pose into
 * the vertices as they stand, and the tests compare those with positions worked out by hand.
 */
using System.Numerics;

namespace Gloamhold.Tests;

public class FigureTests
{
    /// <summary>
    /// The "*" makes a right and a left part from one line, and a "?" in a socket's name becomes
    /// the side: "+?HAND" gives RHAND and LHAND.
    /// </summary>
    const string Text = """
        model hero
        scale 2
        clip IDLE 1 loop
          0 arm* z30 side.2, body y20
        clip ATTACK .5
          .1 body y0 !OnAttack:7
        body @0 1 0 /0 10 0
          arm* @.5 0 0 /0 0 20
            cut .1 0,0 .5,0 .5,.2 @.1 0 0 /0 0 30 red
            +?HAND @.1 -.3 0 size 1.5
        model sword
        blade @0 .1 0 /0 0 15
          box .1 1 .1 @.2 .5 0 blue
          +TIP @.2 1 0
        """;

    readonly Scene _scene = new();
    readonly Node _node;
    readonly Figure _figure;

    public FigureTests()
    {
        // The node stands away from the origin, so that mixing up the node's space and the world
        // would show.
        _node = new("hero", _scene.Root) { Position = new(3, 0, 0) };
        _figure = _node.Add(new Figure(Models.Read(Text), "hero"));
        _scene.Step(.02f);
    }

    [Fact]
    public void The_left_mirrors_the_right_and_both_show_their_outside()
    {
        // 10 degrees come from the model and 20 from IDLE. The mirror turns with the body, so a
        // mirrored point is turned by twice the 30 degrees, which is 60 or a third of pi.
        var mirrored = Matrix4x4.CreateScale(-1, 1, 1) * Matrix4x4.CreateRotationY(MathF.PI / 3); // the body is turned by 30 degrees
        var corners = Corners().ToList();
        foreach (var corner in corners)
            Assert.Contains(corners, other => Vector3.Distance(other, Vector3.Transform(corner, mirrored)) < .001f);
        var mesh = Assert.Single(_figure.Meshes);
        // The plain triangles come first in Indices, so this range leaves out the outlines.
        for (int i = 0; i < mesh.PlainTriangles * 3; i += 3)
        {
            var (a, b, c) = (mesh.Indices[i], mesh.Indices[i + 1], mesh.Indices[i + 2]);
            // Mirroring reverses the order of a triangle's corners. If the left arm kept that
            // order, its product would point along the normal and its inside would show.
            var inwards = Vector3.Cross(mesh.Positions[b] - mesh.Positions[a], mesh.Positions[c] - mesh.Positions[a]);
            Assert.True(Vector3.Dot(inwards, mesh.Normals[a]) < 0);
        }
    }

    [Fact]
    public void What_is_worn_follows_its_socket_and_the_old_look_stays_until_the_new_is_ready()
    {
        var before = _figure.Meshes;
        _figure.Wear("RHAND", "sword");
        _scene.Step(.02f);
        // One step after the change, the figure must still draw the very same meshes.
        Assert.Same(before, _figure.Meshes);
        Assert.True(SpinWait.SpinUntil(() => StepAndCheck(() => _figure.Meshes != before), 60_000)); // milliseconds; busy machines need time

        // Moves the arm before the check, so that the sword has to follow it and not just start in
        // the right place.
        _figure.Animator.Jump(.5f);
        _scene.Step(.02f);
        var hand = _node["RHAND"].World;
        // The place of TIP, worked out by hand: turned by the blade's 15 degrees, moved up by its
        // .1, then put into the hand's space. Matrices apply from left to right here.
        var top = Vector3.Transform(new(.2f, 1, 0), Rotations.Matrix(new(0, 0, 15)) * Matrix4x4.CreateTranslation(0, .1f, 0) * hand);
        Assert.Equal(0, Vector3.Distance(top, _node["TIP"].WorldPosition), .001f);
        // Corners are in the node's space. The node is neither turned nor scaled, so adding its
        // position is enough to reach the world.
        Assert.Contains(Corners(), corner => Vector3.Distance(corner + _node.Position, top) < .2f);

        _figure.Wear("RHAND", "");
        // The old look is back when the first mesh has as many vertices as before the sword.
        Assert.True(SpinWait.SpinUntil(() => StepAndCheck(() => _figure.Meshes[0].Positions.Count == before[0].Positions.Count), 60_000));
    }

    [Fact]
    public void The_bounds_of_a_flying_model_begin_above_the_ground()
    {
        var bat = Models.Read("model bat\nbody @0 2 0\n  box 1 1 1 red").Bake("bat");
        // The box is 1 high around a centre at 2, so it reaches from 1.5 to 2.5 and not down to 0.
        Assert.Equal((1.5f, 2.5f), (bat.Low.Y, bat.High.Y));
    }

    [Fact]
    public void A_boot_covers_the_foot_but_not_the_other_boot()
    {
        var models = Models.Read("""
            model hero
            foot* @1 0 0
              box .2 8 .2 red
              +?BOOTS
            model boot
            hide footR footL
            box .2 2 .2 blue
            """);
        var hero = models.GetLook("hero", new Dictionary<string, string> { ["RBOOTS"] = "boot", ["LBOOTS"] = "boot" }).Value;
        // A visible foot would reach up to 4, but the boot ends at 1. The widths of 1 + .1 on both
        // sides show that neither boot has hidden the other.
        Assert.Equal((-1.1f, 1.1f, 1f), (hero.Low.X, hero.High.X, hero.High.Y));
    }

    [Fact]
    public void Wings_beat_by_themselves_and_mirror_each_other()
    {
        var bird = new Node("bird", _scene.Root);
        bird.Add(new Figure(Models.Read("model bird\nwing* @1 0 0 beat 20\n  +?TIP @1 0 0"), "bird"));
        // A whole beat takes 1.5 seconds, so after a quarter the wing is at its full 20 degrees.
        _scene.Pass(.375f); // a quarter of a beat
        Vector3 right = bird["RTIP"].WorldPosition, left = bird["LTIP"].WorldPosition;
        // The tip is 1 away from the wing's joint, so its depth is just the sine, about .34.
        Assert.Equal(-MathF.Sin(20 * MathF.PI / 180), right.Z, .02f);
        Assert.Equal((-right.X, right.Z), (left.X, left.Z));
    }

    [Fact]
    public void Guises_come_and_go_without_undoing_each_other()
    {
        _figure.PutOn("invisible", new() { Alpha = .5f });
        _figure.PutOn("poison", new() { Tint = Colour.Of(0x80ff80), Flash = Colour.Of(0xff0000, .2f) });
        _figure.PutOn("wall", new() { SeeThrough = Colour.Of(0x4080ff, .5f), Grey = 1 });
        _figure.PutOn("hit", new() { Flash = Colour.White });
        _figure.Alpha = .5f;
        // Alphas multiply: .5 of the guise times .5 of the figure. The later flash hides the one
        // of "poison", while its tint stays.
        Assert.Equal((.25f, Colour.Of(0x80ff80), Colour.White, 1f), (_figure.Guise.Alpha, _figure.Guise.Tint, _figure.Guise.Flash, _figure.Guise.Grey));
        _figure.TakeOff("hit");
        _figure.TakeOff("invisible");
        _figure.TakeOff("wall");
        _figure.Alpha = 1;
        // They were taken off in another order than put on, and exactly what "poison" had set must
        // be left, including its own flash.
        Assert.Equal(new Guise { Tint = Colour.Of(0x80ff80), Flash = Colour.Of(0xff0000, .2f) }, _figure.Guise);
    }

    [Fact]
    public void Clips_call_the_components_of_the_node()
    {
        var fighter = _node.Add(new HitCounter());
        _figure.Animator.Trigger("ATTACK");
        // A trigger takes effect in the next step, which then also passes the call at .1.
        _scene.Step(.2f);
        Assert.Equal(7, fighter.Hits);
    }

    [Fact]
    public void A_model_of_many_parts_is_cut_into_meshes_that_move_few()
    {
        // Each part is indented one space deeper than the last, so it is the child of that one and
        // stands 1 above it.
        var chain = string.Concat(Enumerable.Range(1, 70).Select(i => $"{new string(' ', i)}part{i} @0 1 0\n{new string(' ', i + 1)}box .1 .1 .1 red\n"));
        var figure = _node.Add(new Figure(Models.Read("model chain\n" + chain), "chain"));
        var pose = figure.Pose;
        // With the root there are 71 parts, cut after every 32.
        Assert.Equal([0, 32, 64], figure.Meshes.Select(mesh => mesh.FirstPart));
        Assert.All(figure.Meshes, mesh => Assert.All(mesh.Tags, tag => Assert.InRange(tag.X, 0, MeshData.MaxParts - 1)));
        // 64 + 6 = 70, so this is the last part, which stands 70 high at the end of the chain. A
        // wrong first part would give another height.
        Assert.Equal(70, pose[figure.Meshes[2].FirstPart + 6].Translation.Y);
    }

    /// <summary>
    /// Steps the scene at each poll of SpinUntil, so that the figure can take up a look that has
    /// become ready.
    /// </summary>
    bool StepAndCheck(Func<bool> done)
    {
        _scene.Step(.01f);
        return done();
    }

    /// <summary>Returns all vertices of the model in its current pose, in the node's space, but not those of outlines.</summary>
    IEnumerable<Vector3> Corners()
    {
        // The query runs only when it is read, so the copy keeps the pose of the moment of the
        // call.
        var pose = _figure.Pose.ToArray();
        // A tag's X is the part's index within its mesh, so the mesh's first part is added. A
        // negative Y marks an outline.
        return _figure.Meshes.SelectMany(mesh => mesh.Positions.Zip(mesh.Tags).Where(corner => corner.Second.Y >= 0)
            .Select(corner => Vector3.Transform(corner.First, pose[mesh.FirstPart + (int)corner.Second.X])));
    }

    sealed class HitCounter : Component
    {
        public int Hits { get; private set; }

        /// <summary>
        /// Clips reach components by the name of the call. The 7 in "!OnAttack:7" arrives here as
        /// an int.
        /// </summary>
        protected internal override void OnCreated() => Answer<int>("OnAttack", power => Hits += power);
    }
}
