namespace Gloamhold.Engine;

/// <summary>The time of a scene: game time, which can stand still, and real time, which cannot.</summary>
public sealed class Clock
{
    public const float FixedStep = .02f;
    const float LongestFrame = .125f; // after a hitch things move on from where they were seen last, instead of leaping

    float _owed;

    /// <summary>How fast game time passes; 0 is a pause.</summary>
    public float Scale { get; set => field = Math.Max(0, value); } = 1;

    /// <summary>Game time stands still, however fast it would pass.</summary>
    public bool Waits { get; set; }

    /// <summary>Seconds of game time since the start.</summary>
    public double Now { get; private set; }

    /// <summary>Seconds of real time since the start.</summary>
    public double RealNow { get; private set; }

    /// <summary>Seconds by which the game moves on in this frame: 0 in a pause, and not all of a hitch.</summary>
    public float Delta { get; private set; }

    /// <summary>Seconds by which moves on what does not heed the pause. A hitch counts in full only in <see cref="RealNow"/>.</summary>
    public float RealDelta { get; private set; }

    /// <summary>How many frames were drawn.</summary>
    public long Frames { get; private set; }

    internal void Advance(float seconds)
    {
        RealDelta = Math.Clamp(seconds, 0, LongestFrame);
        Delta = Waits ? 0 : RealDelta * Scale;
        (Now, RealNow, _owed) = (Now + Delta, RealNow + Math.Max(0, seconds), _owed + Delta);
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
