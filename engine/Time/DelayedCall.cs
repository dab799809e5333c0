namespace Gloamhold.Engine;

/// <summary>An action that is called later, once or again and again.</summary>
sealed class DelayedCall(Living owner, string name, Action action, double at, float? period, bool real)
{
    public Living Owner { get; } = owner;

    public string Name { get; } = name;

    public bool Waiting { get; private set; } = true;

    /// <summary>The seconds since the call was due; below 0 if it isn't due yet.</summary>
    public double Late { get; private set; }

    public void Cancel() => Waiting = false;

    public bool Due(Clock clock)
    {
        Late = (real ? clock.RealNow : clock.Now) - at;
        return Late >= 0 && (real || clock.Delta > 0);
    }

    public void Make()
    {
        if (period is { } pause)
            at += Math.Max(pause, Late); // a period shorter than a frame means once a frame
        else
            Waiting = false;
        action();
    }
}
