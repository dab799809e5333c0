using System.Numerics;

namespace Gloamhold;

/// <summary>Lets the player look round on a layer: the middle mouse button shifts the picture until the hero moves, the right one turns it while held.</summary>
sealed class LookRound(Camera camera, CameraRig rig)
{
    const float MaxTurn = 24, TurnPerUnit = .12f; // degrees, and degrees per canvas unit. Turned farther, the camera would see that walls have no backs.
    const float MaxShift = 14 * BlockLayer.BlockSize;
    const float ReturnRate = 9; // per second; the return slows down towards its end

    readonly float _yaw = rig.View.Yaw;

    Vector2 _lastPointer;
    float _turn;

    /// <summary>The shift of the picture away from the hero, in world units.</summary>
    public Vector3 Shift { get; private set; }

    /// <param name="free">True if no dialog covers the layer.</param>
    /// <param name="moves">True if the hero walks, or has changed his place.</param>
    public void Follow(Input input, bool free, bool moves, float seconds)
    {
        var step = input.Pointer - _lastPointer;
        _lastPointer = input.Pointer;
        input.MovesView = free && (input.IsMiddleDown || input.IsRightDown);
        if (free && input.IsMiddleDown)
            ShiftPicture(step);
        else if (!free || moves || input.IsRightDown)
            Shift = default;
        _turn = free && input.IsRightDown ? Math.Clamp(_turn + step.X * TurnPerUnit, -MaxTurn, MaxTurn) : _turn * MathF.Exp(-ReturnRate * seconds);
        rig.View = rig.View with { Yaw = _yaw + _turn };
    }

    /// <summary>Shifts the picture so that the ground stays below the pointer.</summary>
    void ShiftPicture(Vector2 step)
    {
        var view = rig.View;
        float distance = MathF.Sqrt(view.Height * view.Height + view.Distance * view.Distance);
        float worldPerCanvasUnit = 2 * distance * MathF.Tan(camera.FieldOfView * MathF.PI / 360) / Canvas.Bounds.Height;
        var offset = new Vector3(-step.X, 0, -step.Y * distance / view.Height) * worldPerCanvasUnit; // seen at an angle, the ground looks shorter
        var shift = Shift + Vector3.TransformNormal(offset, Rotations.Matrix(new(0, view.Yaw, 0)));
        Shift = shift.Length() > MaxShift ? Vector3.Normalize(shift) * MaxShift : shift;
    }
}
