using System.Numerics;

namespace Gloamhold;

/// <summary>Lets the player look round on a layer: the middle mouse button shifts the picture until the hero moves, the right one turns it while held.</summary>
sealed class LookRound(Camera camera, CameraRig rig)
{
    const float MostTurn = 24, TurnPace = .12f; // degrees, and degrees per canvas unit. Turned farther, the camera would see that walls have no backs.
    const float Farthest = 14 * BlockLayer.BlockSize;
    const float ReturnPace = 9; // per second; the return slows down towards its end

    readonly float _yaw = rig.View.Yaw;

    Vector2 _last;
    float _turn;

    /// <summary>The shift of the picture away from the hero, in world units.</summary>
    public Vector3 Aside { get; private set; }

    /// <param name="free">True if no dialog covers the layer.</param>
    /// <param name="moves">True if the hero walks, or has changed his place.</param>
    public void Follow(Input input, bool free, bool moves, float seconds)
    {
        var step = input.Pointer - _last;
        _last = input.Pointer;
        input.LooksRound = free && (input.Shoves || input.Turns);
        if (free && input.Shoves)
            Shove(step);
        else if (!free || moves || input.Turns)
            Aside = default;
        _turn = free && input.Turns ? Math.Clamp(_turn + step.X * TurnPace, -MostTurn, MostTurn) : _turn * MathF.Exp(-ReturnPace * seconds);
        rig.View = rig.View with { Yaw = _yaw + _turn };
    }

    /// <summary>Shifts the picture so that the ground stays below the pointer.</summary>
    void Shove(Vector2 step)
    {
        var view = rig.View;
        float far = MathF.Sqrt(view.Height * view.Height + view.Distance * view.Distance);
        float unit = 2 * far * MathF.Tan(camera.Lens * MathF.PI / 360) / Canvas.Whole.Height;
        var way = new Vector3(-step.X, 0, -step.Y * far / view.Height) * unit; // seen at an angle, the ground looks shorter
        var aside = Aside + Vector3.TransformNormal(way, Turns.Matrix(new(0, view.Yaw, 0)));
        Aside = aside.Length() > Farthest ? Vector3.Normalize(aside) * Farthest : aside;
    }
}
