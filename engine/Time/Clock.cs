namespace Gloamhold.Engine;

/// <summary>The time of a scene: game time, which can stand still, and real time, which cannot.</summary>
public sealed class Clock
{
    public const float FixedStep = .02f;
    const float LongestFrame = .25f; // after a hitch the game goes on instead of catching up

    float _owed;

    /// <summary>How fast game time passes; 0 is a pause.</summary>
    public float Scale { get; set; } = 1;

    /// <summary>Seconds of game time since the start.</summary>
    public double Now { get; private set; }

    /// <summary>Seconds of real time since the start.</summary>
    public double RealNow { get; private set; }

    /// <summary>Seconds of game time that this frame takes.</summary>
    public float Delta { get; private set; }

    /// <summary>Seconds of real time that this frame takes.</summary>
    public float RealDelta { get; private set; }

    public long Frames { get; private set; }

    /// <summary>Thirtieths of a second since the start, in real time: what counts "frames" counts these.</summary>
    public long Thirtieths => (long)(RealNow * 30);

    internal void Advance(float seconds)
    {
        RealDelta = Math.Clamp(seconds, 0, LongestFrame);
        Delta = RealDelta * Scale;
        (Now, RealNow, _owed) = (Now + Delta, RealNow + RealDelta, _owed + Delta);
        Frames++;
    }

    internal bool TakeFixedStep()
    {
        if (_owed < FixedStep)
            return false;
        _owed -= FixedStep;
        return true;
    }
}
