using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>Turns a gamepad's stick into arrow keys: one press at once, and more while the stick is held.</summary>
sealed class PadArrows
{
    const float MinTilt = .5f; // of the stick's full way; a resting thumb moves it less
    const double FirstRepeat = .4, NextRepeat = .12; // seconds until the key is pressed again

    Key? _held;
    double _nextPress;

    public void Press(Input input, Vector2 stick, double now)
    {
        Key? key = stick.Length() < MinTilt ? null
            : MathF.Abs(stick.X) > MathF.Abs(stick.Y) ? stick.X > 0 ? Key.Right : Key.Left
            : stick.Y > 0 ? Key.Up : Key.Down;
        if (key == _held && now < _nextPress)
            return;
        (_held, _nextPress) = (key, now + (key == _held ? NextRepeat : FirstRepeat));
        if (key is { } arrow)
            input.Press(arrow);
    }
}
