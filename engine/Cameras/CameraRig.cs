using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>Makes the camera on its node follow a target smoothly from above. It runs before other components, so that their <see cref="Component.OnLateFrame"/> already finds the camera's new position.</summary>
public sealed class CameraRig : Component
{
    const float ShakeReach = .08f; // world units for a shake of strength 1
    const float ShakeDecay = 3; // strength lost in a second
    const float ZoomPace = 8; // per second; a higher value zooms faster

    static readonly Vector2 _shakePace = new(85, 71);

    Vector3 _aim, _speed;
    float _shake, _initialShake, _zoom = 1;
    bool _snap = true;

    public Node? Target { get; set; }

    /// <summary>The angle, distance and field of view. A change applies at once, without a transition.</summary>
    public CameraView View { get; set; } = CameraView.Dungeon;

    /// <summary>The delay in seconds, roughly, with which the camera follows a moving target.</summary>
    public float Lag { get; set; } = .12f;

    /// <summary>The magnification: 2 shows everything twice as large. The picture changes smoothly.</summary>
    public float Zoom { get; set; } = 1;

    /// <summary>The number of jumps to the target so far. After a call of <see cref="Snap"/>, wait for it to change.</summary>
    public int SnapCount { get; private set; }

    public bool Shaking => _shake > 0;

    protected internal override int FrameOrder => -1;

    /// <summary>Makes the camera jump to its target in the next frame.</summary>
    public void Snap() => _snap = true;

    /// <summary>Shakes the picture. Strength 1 fades in a third of a second; more is wider and longer. During a shake, only a stronger one has an effect.</summary>
    public void Shake(float strength)
    {
        if (!Shaking || strength > _initialShake)
            _shake = _initialShake = strength;
    }

    public static void ShakeAll(Scene scene, float strength)
    {
        foreach (var camera in scene.Cameras)
            camera.Node.Get<CameraRig>()?.Shake(strength);
    }

    protected internal override void OnLateFrame()
    {
        Follow(Scene.Clock.RealDelta);
        var turn = Rotations.Matrix(new(0, View.Yaw, 0));
        var eye = _aim + Vector3.TransformNormal(new(0, View.Height, -View.Distance), turn);
        Node.World = Matrix4x4.CreateTranslation(eye);
        Node.LookAt(_aim);
        if (_shake > 0)
            Node.World = Matrix4x4.CreateTranslation(GetShakeOffset()) * Node.World;
        if (Node.Get<Camera>() is { } camera)
            camera.FieldOfView = 2 * MathF.Atan(MathF.Tan(View.FieldOfView * MathF.PI / 360) / _zoom) * 180 / MathF.PI;
    }

    void Follow(float seconds)
    {
        _shake = MathF.Max(0, _shake - ShakeDecay * seconds);
        if (!Target)
            return;
        var goal = Target.WorldPosition + new Vector3(0, View.AimHeight, 0);
        if (_snap)
        {
            (_aim, _speed, _zoom, _snap) = (goal, default, Zoom, false);
            SnapCount++;
            return;
        }
        // A critically damped spring, solved exactly: it never overshoots, and the path does not depend on the frame rate.
        float pace = 2 / MathF.Max(Lag, 1e-4f), rest = MathF.Exp(-pace * seconds);
        var off = _aim - goal;
        var pull = (_speed + pace * off) * seconds;
        _aim = goal + (off + pull) * rest;
        _speed = (_speed - pace * pull) * rest;
        _zoom = float.Lerp(Zoom, _zoom, MathF.Exp(-ZoomPace * seconds));
    }

    Vector3 GetShakeOffset()
    {
        float time = (float)(Scene.Clock.RealNow % 1000);
        return new Vector3(MathF.Sin(time * _shakePace.X), MathF.Sin(time * _shakePace.Y), 0) * _shake * ShakeReach;
    }
}
