using System.Numerics;

namespace Gloamhold;

/// <summary>
/// The mouse's other buttons look round on a layer: the middle one shoves the picture, and the right one turns it while it is held.
/// A shoved picture stays, so that he can send the hero to what he has found there; it comes back when the hero moves, or with the right button.
/// </summary>
sealed class LookRound(Camera camera, CameraRig rig)
{
    const float MostTurn = 24, TurnPace = .12f; // degrees, and those for each unit. Farther round one would see the backs of walls, which have none.
    const float Farthest = 14 * BlockLayer.BlockSize;
    const float ReturnPace = 9; // share of the way back that it goes in a second

    readonly float _yaw = rig.View.Yaw;

    Vector2 _last;
    float _turn;

    /// <summary>How far beside the hero it looks.</summary>
    public Vector3 Aside { get; private set; }

    /// <param name="free">Nothing lies over the layer.</param>
    /// <param name="moves">The hero walks, or stands elsewhere than before.</param>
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

    /// <summary>The ground stays below the pointer.</summary>
    void Shove(Vector2 step)
    {
        var view = rig.View;
        float far = MathF.Sqrt(view.Height * view.Height + view.Distance * view.Distance);
        float unit = 2 * far * MathF.Tan(camera.Lens * MathF.PI / 360) / Canvas.Whole.Height;
        var way = new Vector3(-step.X, 0, -step.Y * far / view.Height) * unit; // seen aslant, the ground is shorter
        var aside = Aside + Vector3.TransformNormal(way, Turns.Matrix(new(0, view.Yaw, 0)));
        Aside = aside.Length() > Farthest ? Vector3.Normalize(aside) * Farthest : aside;
    }
}
