namespace Gloamhold.Engine;

/// <summary>What a routine waits for: <c>yield return Wait.Seconds(1);</c></summary>
public readonly struct Wait
{
    internal enum For { Frame, Seconds, RealSeconds }

    internal For What { get; private init; }

    internal float Time { get; private init; }

    /// <summary>The next frame, paused or not.</summary>
    public static Wait Frame => default;

    /// <summary>Seconds of game time, which stand still while the game is paused.</summary>
    public static Wait Seconds(float seconds) => new() { What = For.Seconds, Time = seconds };

    public static Wait RealSeconds(float seconds) => new() { What = For.RealSeconds, Time = seconds };
}
