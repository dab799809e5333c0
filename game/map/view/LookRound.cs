using System.Numerics;

namespace Gloamhold;

/// <summary>Lets the player look round on a layer: the middle mouse button shifts the picture until the hero moves, the right one turns it while held.</summary>
sealed class LookRound(Camera camera, CameraRig rig)
{
    const float MaxTurn = 24, TurnPerUnit = .12f; // degrees, and degrees per canvas unit. Turned farther, the camera would see that walls have no backs.
    const float MaxShift = 14 * BlockLayer.BlockSize;
    const float ReturnRate = 9; // per second; the return slows down towards its end

    readonly float _yaw = rig.View.Yaw;

    Vector2 _last;
    float _turn;

    /// <summary>The shift of the picture away from the hero, in world units.</summary>
    public Vector3 Shift { get; private set; }

    /// <param name="free">True if no dialog covers the layer.</param>
    /// <param name="moves">True if the hero walks, or has changed his place.</param>
    public void Follow(Input input, bool free, bool moves, float seconds)
    {
        var step = input.Pointer - _last;
        _last = input.Pointer;
        input.MovesView = free && (input.IsMiddleDown || input.IsRightDown);
        if (free && input.IsMiddleDown)
            Shove(step);
        else if (!free || moves || input.IsRightDown)
            Shift = default;
        _turn = free && input.IsRightDown ? Math.Clamp(_turn + step.X * TurnPerUnit, -MaxTurn, MaxTurn) : _turn * MathF.Exp(-ReturnRate * seconds);
        rig.View = rig.View with { Yaw = _yaw + _turn };
    }

    /// <summary>Shifts the picture so that the ground stays below the pointer.</summary>
    void Shove(Vector2 step)
    {
        var view = rig.View;
        float far = MathF.Sqrt(view.Height * view.Height + view.Distance * view.Distance);
        float unit = 2 * far * MathF.Tan(camera.FieldOfView * MathF.PI / 360) / Canvas.Bounds.Height;
        var way = new Vector3(-step.X, 0, -step.Y * far / view.Height) * unit; // seen at an angle, the ground looks shorter
        var aside = Shift + Vector3.TransformNormal(way, Rotations.Matrix(new(0, view.Yaw, 0)));
        Shift = aside.Length() > MaxShift ? Vector3.Normalize(aside) * MaxShift : aside;
    }
}
