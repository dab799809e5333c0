/*
 * Checks how the camera maps the scene to the screen and back, and how its rig moves it, in a
 * small scene without the rest of the game. The constructor puts a camera and a rig on one node,
 * lets the rig follow a hero, and takes one step so that the camera has its place. The tests then
 * change the hero or the rig, step the scene by hand, and read the camera's position or its
 * projection. Changes to the rig show only after a step.
 */
using System.Numerics;

namespace Gloamhold.Tests;

public class CameraTests
{
    readonly Scene _scene = new();
    readonly Camera _camera;
    readonly CameraRig _rig;
    readonly Node _hero;
    readonly Label _label;

    public CameraTests()
    {
        _hero = new Node("hero", _scene.Root) { Position = new(20, 0, 8) };
        var eye = new Node("eye", _scene.Root);
        _camera = eye.Add(new Camera());
        // Keep the label before the rig. This order makes the check of its place in the test of
        // the rig a real one.
        _label = _hero.Add(new Label(_camera));
        _rig = eye.Add(new CameraRig { Target = _hero });
        _scene.Step(.02f);
    }

    /// <summary>
    /// The last case has a view of its own and an area that isn't the whole canvas, so a
    /// calculation that takes the canvas for the area fails here.
    /// </summary>
    public static TheoryData<CameraView, Box> Views => new()
    {
        { CameraView.Dungeon, Canvas.Bounds },
        { CameraView.Fight, Canvas.Bounds },
        { new(17, 21, 0, 34), new Box(100, 300, 200, 150) },
    };

    [Theory]
    [MemberData(nameof(Views))]
    public void Points_on_the_screen_and_in_the_scene_match(CameraView view, Box area)
    {
        (_rig.View, _camera.Area) = (view, area);
        // Without the snap the camera would still be gliding to the new view when the points are
        // measured.
        _rig.Snap();
        _scene.Step(.02f);

        // The rig looks at a point above the hero's feet, so this point, not his position, lies in
        // the middle of the area.
        var aim = _hero.Position + new Vector3(0, view.AimHeight, 0);
        var middle = _camera.ToScreen(aim);
        Assert.Equal((area.Centre.X, area.Centre.Y), (middle.X, middle.Y), Near);

        // Points to the right of the target, above it and behind it must appear there.
        var right = Vector3.TransformNormal(Vector3.UnitX, Rotations.Matrix(new(0, view.Yaw, 0)));
        // Y grows upwards on the screen, and Z grows with the distance from the camera: one unit
        // further away must add about one, hence the limit of .9.
        Assert.True(_camera.ToScreen(aim + right).X > middle.X + 1);
        Assert.True(_camera.ToScreen(aim + Vector3.UnitY).Y > middle.Y + 1);
        Assert.True(_camera.ToScreen(aim + _camera.Node.Forward).Z > middle.Z + .9f);

        foreach (var point in new Vector3[] { new(19, .5f, 9), new(22, 0, 8), new(20, 2, 5) })
        {
            var seen = _camera.ToScreen(point);
            var ray = _camera.ToRay(new(seen.X, seen.Y));
            // The way back from the screen loses the depth, so the point is sought on the ray at
            // its known distance from the start of the ray.
            Assert.True(Vector3.Distance(point, ray.At(Vector3.Distance(point, ray.From))) < .01f);

            // The matrices for drawing must give the same place.
            var drawn = Vector4.Transform(new Vector4(point, 1), _camera.View * _camera.Projection);
            // After the division by W the area reaches from -1 to 1. In an area 200 wide, .5
            // therefore lies .5 * 200 / 2 = 50 to the right of the centre.
            var place = area.Centre + new Vector2(drawn.X, drawn.Y) / drawn.W * new Vector2(area.Width, area.Height) / 2;
            Assert.Equal((seen.X, seen.Y), (place.X, place.Y), Near);
        }
    }

    [Fact]
    public void The_rig_follows_softly_snaps_shakes_and_zooms()
    {
        var start = _camera.Node.Position;
        int snaps = _rig.SnapCount;
        _hero.Position += new Vector3(10, 0, 0);
        float last = 0;
        // Sixty steps make one second, in which the camera must cover the 10 units to within .01.
        for (int i = 0; i < 60; i++)
        {
            _scene.Step(1 / 60f);
            float way = _camera.Node.Position.X - start.X;
            Assert.InRange(way, last, 10.001f); // the camera never moves back or past the hero
            last = way;
        }
        Assert.Equal(10, last, .01f);

        _hero.Position -= new Vector3(10, 0, 0);
        // The hero jumps back by 10, which would take many frames to follow. The snap must do it
        // in the next step and count once.
        _rig.Snap();
        _scene.Step(1 / 60f);
        Assert.Equal(snaps + 1, _rig.SnapCount);
        Assert.Equal(start.X, _camera.Node.Position.X, .001f);
        // The label was placed in the same step as the snap, so it must already have used the
        // camera's new position.
        Assert.Equal(640, _label.ScreenPlace.Y, .1f);

        // The height of one unit on the screen before the zoom. It is compared again only after
        // the shake, which would distort the measure.
        float wide = _camera.ToScreen(_hero.Position + Vector3.UnitY).Y - 640;
        _rig.Zoom = 2;
        _rig.Shake(1);
        _scene.Step(1 / 60f);
        Assert.True(_rig.Shaking);
        Assert.NotEqual(start, _camera.Node.Position);
        _scene.Pass(2);
        Assert.False(_rig.Shaking);
        // The zoom is still 2 here, so it must enlarge the picture without moving the camera.
        Assert.True(Vector3.Distance(start, _camera.Node.Position) < .001f);
        Assert.Equal(2, (_camera.ToScreen(_hero.Position + Vector3.UnitY).Y - 640) / wide, .01f);
    }

    /// <summary>The first shake alone lasts a third of a second.</summary>
    [Theory]
    [InlineData(1, false)]
    [InlineData(2, true)]
    public void Only_a_stronger_shake_begins_before_the_last_one_is_over(float second, bool shakes)
    {
        _rig.Shake(1);
        _scene.Pass(.2f);
        // The first shake would end at .33 seconds. The check comes at .4, so the rig can only be
        // shaking then if this second call began a new one.
        _rig.Shake(second);
        _scene.Pass(.2f);
        Assert.Equal(shakes, _rig.Shaking);
    }

    /// <summary>Follows its node on the screen. It starts before the camera rig, but must not lag a frame behind it.</summary>
    sealed class Label(Camera camera) : Component
    {
        public Vector3 ScreenPlace { get; private set; }

        protected internal override void OnLateFrame() => ScreenPlace = camera.ToScreen(Node.WorldPosition);
    }

    /// <summary>
    /// Passed to Assert.Equal as the comparer: both coordinates may differ by less than a tenth of
    /// a unit on the screen.
    /// </summary>
    static bool Near((float X, float Y) a, (float X, float Y) b) => MathF.Abs(a.X - b.X) < .1f && MathF.Abs(a.Y - b.Y) < .1f;
}
