using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>Turns a gamepad's stick into arrow keys: one press at once, and more while the stick is held.</summary>
sealed class PadArrows
{
    /// <summary>The share of the stick's full way from which it counts. A resting thumb moves it less.</summary>
    public const float MinTilt = .5f;

    const float ReleaseTilt = .35f; // a trembling thumb doesn't release the stick
    const float TurnFactor = 1.5f; // a held arrow gives way to another one only if the stick points so many times more there, because nobody holds it exactly diagonal
    const double FirstRepeat = .4, NextRepeat = .12; // seconds until the key is pressed again

    Key? _held;
    double _nextPress;

    public void Press(Input input, Vector2 stick, double now)
    {
        float sideways = MathF.Abs(stick.X) * _held switch { Key.Left or Key.Right => TurnFactor, Key.Up or Key.Down => 1 / TurnFactor, _ => 1 };
        Key? key = stick.Length() < (_held is null ? MinTilt : ReleaseTilt) ? null
            : sideways > MathF.Abs(stick.Y) ? stick.X > 0 ? Key.Right : Key.Left
            : stick.Y > 0 ? Key.Up : Key.Down;
        bool isRepeat = key == _held;
        if (isRepeat && now < _nextPress)
            return;
        (_held, _nextPress) = (key, now + (isRepeat ? NextRepeat : FirstRepeat));
        if (key is { } arrow)
            input.Press(arrow, isRepeat);
    }
}
