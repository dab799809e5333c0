using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>Changes the drawn pose after a blow: the pose freezes for an instant, and the figure is jolted and swings back. The clip itself goes on.</summary>
sealed class Jolt
{
    const float CatchUp = .09f; // seconds that the pose needs after a freeze to catch up with its clip
    const float ThrowSeconds = .38f, Swing = 11; // the duration in seconds, and the speed of the swing in radians per second
    const float Lean = 60; // degrees for each unit of the offset

    float[] _still = [], _drawn = [];
    Vector3 _way;
    float _squash, _held, _late = 1, _thrown = ThrowSeconds;

    bool Holds => _held > 0 || _late < 1;

    bool Throws => _thrown < ThrowSeconds;

    /// <summary>Resets the effect for a model with the given number of channel values.</summary>
    public void Fit(int moves)
    {
        (_still, _drawn) = (new float[moves], new float[moves]);
        (_held, _late, _thrown) = (0, 1, ThrowSeconds);
    }

    /// <param name="moves">The clip's current channel values.</param>
    public void Hold(float seconds, ReadOnlySpan<float> moves)
    {
        if (_held <= 0)
            Late(moves).CopyTo(_still);
        (_held, _late) = (MathF.Max(_held, seconds), 0);
    }

    public void Throw(Vector3 way, float squash) => (_way, _squash, _thrown) = (way, squash, 0);

    public void Step(float seconds)
    {
        float free = MathF.Max(0, seconds - _held);
        _held = MathF.Max(0, _held - seconds);
        if (free == 0)
            return;
        _late = MathF.Min(1, _late + free / CatchUp);
        _thrown = MathF.Min(ThrowSeconds, _thrown + free);
    }

    /// <summary>Returns the channel values to draw in place of the clip's.</summary>
    public ReadOnlySpan<float> On(ReadOnlySpan<float> moves)
    {
        if (!Throws)
            return Late(moves);
        Late(moves).CopyTo(_drawn);
        float left = 1 - _thrown / ThrowSeconds, part = left * left * MathF.Cos(_thrown * Swing);
        _drawn[(int)Channel.Side] += _way.X * part;
        _drawn[(int)Channel.Up] += _way.Y * part;
        _drawn[(int)Channel.Forward] += _way.Z * part;
        _drawn[(int)Channel.TurnX] += _way.Z * Lean * part;
        _drawn[(int)Channel.TurnZ] -= _way.X * Lean * part;
        _drawn[(int)Channel.Squash] *= 1 - _squash * part;
        return _drawn;
    }

    ReadOnlySpan<float> Late(ReadOnlySpan<float> moves)
    {
        if (!Holds)
            return moves;
        float part = 1 - (1 - _late) * (1 - _late);
        for (int i = 0; i < _drawn.Length; i++)
            _drawn[i] = _still[i] + (moves[i] - _still[i]) * part;
        return _drawn;
    }
}
