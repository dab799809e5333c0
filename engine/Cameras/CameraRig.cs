using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>Lets the camera on its node follow a target from above, softly. It moves before all other late frames, so that these can ask the camera where things stand.</summary>
public sealed class CameraRig : Component
{
    const float ShakeReach = .08f; // world units for a shake of strength 1
    const float ShakeLoss = 3; // strength lost in a second
    const float ZoomPace = 8; // share of the way that a zoom goes in a second

    static readonly Vector2 _shakePace = new(85, 71);

    Vector3 _aim, _speed;
    float _shake, _shakenBy, _zoom = 1;
    bool _snap = true;

    public Node? Target { get; set; }

    /// <summary>From where it looks. A new view is taken at once.</summary>
    public CameraView View { get; set; } = CameraView.Dungeon;

    /// <summary>About how many seconds it lags behind a moving target.</summary>
    public float Lag { get; set; } = .12f;

    /// <summary>2 shows everything twice as large. It is approached softly.</summary>
    public float Zoom { get; set; } = 1;

    /// <summary>How often it has jumped onto its target: whoever asked for a <see cref="Snap"/> can wait until this has changed.</summary>
    public int Snaps { get; private set; }

    public bool Shaking => _shake > 0;

    protected internal override int FrameOrder => -1;

    /// <summary>In the next frame it jumps onto its target instead of following.</summary>
    public void Snap() => _snap = true;

    /// <summary>Shakes the picture; strength 1 fades in a third of a second, a higher one is wider and longer. While it shakes, only a stronger one begins.</summary>
    public void Shake(float strength)
    {
        if (!Shaking || strength > _shakenBy)
            _shake = _shakenBy = strength;
    }

    /// <summary>Shakes all that the player sees of a scene.</summary>
    public static void ShakeAll(Scene scene, float strength)
    {
        foreach (var camera in scene.Cameras)
            camera.Node.Get<CameraRig>()?.Shake(strength);
    }

    protected internal override void OnLateFrame()
    {
        Follow(Scene.Clock.RealDelta);
        var turn = Turns.Matrix(new(0, View.Yaw, 0));
        var eye = _aim + Vector3.TransformNormal(new(0, View.Height, -View.Distance), turn);
        Node.World = Matrix4x4.CreateTranslation(eye);
        Node.LookAt(_aim);
        if (_shake > 0)
            Node.World = Matrix4x4.CreateTranslation(Sway()) * Node.World;
        if (Node.Get<Camera>() is { } camera)
            camera.Lens = 2 * MathF.Atan(MathF.Tan(View.Lens * MathF.PI / 360) / _zoom) * 180 / MathF.PI;
    }

    void Follow(float seconds)
    {
        _shake = MathF.Max(0, _shake - ShakeLoss * seconds);
        if (!Target)
            return;
        var goal = Target.WorldPosition + new Vector3(0, View.Aim, 0);
        if (_snap)
        {
            (_aim, _speed, _zoom, _snap) = (goal, default, Zoom, false);
            Snaps++;
            return;
        }
        // A spring damped just so much that it never swings past its goal, solved exactly: any frame length gives the same way.
        float pace = 2 / MathF.Max(Lag, 1e-4f), rest = MathF.Exp(-pace * seconds);
        var off = _aim - goal;
        var pull = (_speed + pace * off) * seconds;
        _aim = goal + (off + pull) * rest;
        _speed = (_speed - pace * pull) * rest;
        _zoom = float.Lerp(Zoom, _zoom, MathF.Exp(-ZoomPace * seconds));
    }

    Vector3 Sway()
    {
        float time = (float)(Scene.Clock.RealNow % 1000);
        return new Vector3(MathF.Sin(time * _shakePace.X), MathF.Sin(time * _shakePace.Y), 0) * _shake * ShakeReach;
    }
}
