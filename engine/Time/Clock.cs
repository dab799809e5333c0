namespace Gloamhold.Engine;

/// <summary>The time of a scene: game time, which can be paused, and real time, which can't.</summary>
public sealed class Clock
{
    public const float FixedStep = .02f;
    const float LongestFrame = .125f; // seconds; after a slower frame, things move on from where they were instead of jumping

    float _fixedStepTime;

    /// <summary>The speed of game time: 1 is normal, 0 a pause.</summary>
    public float Scale { get; set => field = Math.Max(0, value); } = 1;

    /// <summary>True to stop game time, whatever its <see cref="Scale"/>.</summary>
    public bool IsStopped { get; set; }

    /// <summary>Seconds of game time since the start.</summary>
    public double Now { get; private set; }

    /// <summary>Seconds of real time since the start.</summary>
    public double RealNow { get; private set; }

    /// <summary>The seconds of game time in this frame: 0 in a pause, and limited after a slow frame.</summary>
    public float Delta { get; private set; }

    /// <summary>The seconds of real time in this frame, limited after a slow one. Only <see cref="RealNow"/> counts slow frames in full.</summary>
    public float RealDelta { get; private set; }

    public long Frames { get; private set; }

    internal void Advance(float seconds)
    {
        RealDelta = Math.Clamp(seconds, 0, LongestFrame);
        Delta = IsStopped ? 0 : RealDelta * Scale;
        (Now, RealNow, _fixedStepTime) = (Now + Delta, RealNow + Math.Max(0, seconds), _fixedStepTime + Delta);
        Frames++;
    }

    internal bool TakeFixedStep()
    {
        if (_fixedStepTime < FixedStep)
            return false;
        _fixedStepTime -= FixedStep;
        return true;
    }
}
