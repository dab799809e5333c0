namespace Gloamhold.Engine;

/// <summary>Steps that run over several frames, each time up to their next <c>yield return</c>.</summary>
public sealed class Routine
{
    readonly IEnumerator<Wait> _steps;
    Wait _wait;
    float _left;
    long _since;
    bool _running;

    internal Routine(Living owner, IEnumerator<Wait> steps) => (Owner, _steps) = (owner, steps);

    /// <summary>True until it came to its end, failed or was stopped.</summary>
    public bool Going { get; private set; } = true;

    internal Living Owner { get; }

    /// <summary>Ends it where it waits; its <c>finally</c> blocks run.</summary>
    public void Stop()
    {
        if (!Going)
            return;
        Going = false;
        if (!_running)
            Close();
    }

    /// <summary>Runs on if what it waits for has come.</summary>
    internal void Step(Clock clock)
    {
        if (Owner.Gone)
            Stop();
        if (Going && Owner.Shown && _since != clock.Frames && Due(clock))
            Go(clock);
    }

    /// <summary>Runs up to the next wait.</summary>
    internal void Go(Clock clock)
    {
        _running = true;
        try
        {
            if (_steps.MoveNext())
            {
                _wait = _steps.Current;
                (_left, _since) = (_wait.Time, clock.Frames);
            }
            else
                Going = false;
        }
        catch (Exception error) when (Owner.Scene.Forgives)
        {
            Going = false;
            Owner.Scene.Report(error, Owner);
        }
        finally
        {
            _running = false;
        }
        if (!Going)
            Close();
    }

    bool Due(Clock clock) => _wait.What switch
    {
        Wait.For.Seconds => clock.Delta > 0 && (_left -= clock.Delta) <= 0,
        Wait.For.RealSeconds => (_left -= clock.RealDelta) <= 0,
        _ => true,
    };

    void Close() => Owner.Scene.Guard(Owner, _steps.Dispose);
}
