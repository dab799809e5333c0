namespace Gloamhold.Engine;

/// <summary>An action that is called later, once or again and again.</summary>
sealed class DelayedCall(SceneObject owner, string name, Action action, double at, float? period, bool real)
{
    public SceneObject Owner { get; } = owner;

    public string Name { get; } = name;

    public bool Waiting { get; private set; } = true;

    /// <summary>The seconds since the call was due; below 0 if it isn't due yet.</summary>
    public double SecondsLate { get; private set; }

    public void Cancel() => Waiting = false;

    public bool IsDue(Clock clock)
    {
        SecondsLate = (real ? clock.RealNow : clock.Now) - at;
        return SecondsLate >= 0 && (real || clock.Delta > 0);
    }

    public void Run()
    {
        if (period is { } pause)
            at += Math.Max(pause, SecondsLate); // a period shorter than a frame means once a frame
        else
            Waiting = false;
        action();
    }
}
