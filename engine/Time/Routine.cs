namespace Gloamhold.Engine;

/// <summary>A method that runs over several frames, each time up to its next <c>yield return</c>.</summary>
public sealed class Routine
{
    readonly IEnumerator<Wait> _steps;
    Wait _wait;
    float _left;
    long _since;
    bool _running;

    internal Routine(Living owner, IEnumerator<Wait> steps) => (Owner, _steps) = (owner, steps);

    /// <summary>True until the routine has ended, failed or been stopped.</summary>
    public bool Going { get; private set; } = true;

    internal Living Owner { get; }

    /// <summary>Ends the routine where it waits. Its <c>finally</c> blocks run.</summary>
    public void Stop()
    {
        if (!Going)
            return;
        Going = false;
        if (!_running)
            Close();
    }

    /// <summary>Continues the routine if its wait is over.</summary>
    internal void Step(Clock clock)
    {
        if (Owner.Gone)
            Stop();
        if (Going && Owner.Shown && _since != clock.Frames && Due(clock))
            Go(clock);
    }

    /// <summary>Runs the routine up to its next wait.</summary>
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
