namespace Gloamhold.Engine;

/// <summary>What a routine waits for: <c>yield return Wait.Seconds(1);</c></summary>
public readonly struct Wait
{
    internal enum WaitKind { Frame, Seconds, RealSeconds }

    internal WaitKind Kind { get; private init; }

    internal float Time { get; private init; }

    /// <summary>A wait for the next frame, even while the game is paused.</summary>
    public static Wait Frame => default;

    /// <summary>Waits for some seconds of game time, which stops while the game is paused.</summary>
    public static Wait Seconds(float seconds) => new() { Kind = WaitKind.Seconds, Time = seconds };

    public static Wait RealSeconds(float seconds) => new() { Kind = WaitKind.RealSeconds, Time = seconds };
}
