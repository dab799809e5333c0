using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>Changes the drawn pose after a blow: the pose freezes for an instant, and the figure is jolted and swings back. The clip itself goes on.</summary>
sealed class Jolt
{
    const float CatchUpSeconds = .09f; // seconds that the pose needs after a freeze to catch up with its clip
    const float JoltSeconds = .38f, SwingSpeed = 11; // the duration in seconds, and the speed of the swing in radians per second
    const float LeanPerUnit = 60; // degrees for each unit of the offset

    float[] _frozenMoves = [], _drawn = [];
    Vector3 _offset;
    float _squash, _freezeLeft, _catchUpProgress = 1, _joltTime = JoltSeconds;

    bool IsBehindClip => _freezeLeft > 0 || _catchUpProgress < 1;

    bool IsJolting => _joltTime < JoltSeconds;

    /// <summary>Resets the effect for a model with the given number of channel values.</summary>
    public void Reset(int moves)
    {
        (_frozenMoves, _drawn) = (new float[moves], new float[moves]);
        (_freezeLeft, _catchUpProgress, _joltTime) = (0, 1, JoltSeconds);
    }

    /// <param name="moves">The clip's current channel values.</param>
    public void Hold(float seconds, ReadOnlySpan<float> moves)
    {
        if (_freezeLeft <= 0)
            BlendWithFrozen(moves).CopyTo(_frozenMoves);
        (_freezeLeft, _catchUpProgress) = (MathF.Max(_freezeLeft, seconds), 0);
    }

    public void Throw(Vector3 way, float squash) => (_offset, _squash, _joltTime) = (way, squash, 0);

    public void Step(float seconds)
    {
        float secondsAfterFreeze = MathF.Max(0, seconds - _freezeLeft);
        _freezeLeft = MathF.Max(0, _freezeLeft - seconds);
        if (secondsAfterFreeze == 0)
            return;
        _catchUpProgress = MathF.Min(1, _catchUpProgress + secondsAfterFreeze / CatchUpSeconds);
        _joltTime = MathF.Min(JoltSeconds, _joltTime + secondsAfterFreeze);
    }

    /// <summary>Returns the channel values to draw in place of the clip's.</summary>
    public ReadOnlySpan<float> ApplyTo(ReadOnlySpan<float> moves)
    {
        if (!IsJolting)
            return BlendWithFrozen(moves);
        BlendWithFrozen(moves).CopyTo(_drawn);
        float left = 1 - _joltTime / JoltSeconds, part = left * left * MathF.Cos(_joltTime * SwingSpeed);
        _drawn[(int)Channel.Side] += _offset.X * part; // the first values are those of the root, which moves the whole figure
        _drawn[(int)Channel.Up] += _offset.Y * part;
        _drawn[(int)Channel.Forward] += _offset.Z * part;
        _drawn[(int)Channel.TurnX] += _offset.Z * LeanPerUnit * part;
        _drawn[(int)Channel.TurnZ] -= _offset.X * LeanPerUnit * part;
        _drawn[(int)Channel.Squash] *= 1 - _squash * part;
        return _drawn;
    }

    ReadOnlySpan<float> BlendWithFrozen(ReadOnlySpan<float> moves)
    {
        if (!IsBehindClip)
            return moves;
        float part = 1 - (1 - _catchUpProgress) * (1 - _catchUpProgress);
        for (int i = 0; i < _drawn.Length; i++)
            _drawn[i] = _frozenMoves[i] + (moves[i] - _frozenMoves[i]) * part;
        return _drawn;
    }
}
