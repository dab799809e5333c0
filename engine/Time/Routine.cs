/*
 * Runs an iterator in stages: Step, called by the schedule, checks the owner and the current wait,
 * then RunToNextWait resumes the iterator and stores the wait it yields. IsRunning turns false
 * before the iterator is disposed, and the schedule then drops the routine.
 */
namespace Gloamhold.Engine;

/// <summary>A method that runs over several frames, each time up to its next <c>yield return</c>.</summary>
public sealed class Routine
{
    readonly IEnumerator<Wait> _steps;
    Wait _wait;
    float _waitLeft;
    long _waitStartFrame;
    bool _isInStep;

    internal Routine(SceneObject owner, IEnumerator<Wait> steps) => (Owner, _steps) = (owner, steps);

    /// <summary>True until the routine has ended, failed or been stopped.</summary>
    public bool IsRunning { get; private set; } = true;

    internal SceneObject Owner { get; }

    /// <summary>Ends the routine where it waits. Its <c>finally</c> blocks run.</summary>
    public void Stop()
    {
        if (!IsRunning)
            return;
        IsRunning = false;
        // A routine that stops itself is still inside MoveNext, where its iterator can't be
        // disposed; RunToNextWait closes it afterwards.
        if (!_isInStep)
            Close();
    }

    internal void Step(Clock clock)
    {
        if (Owner.Gone)
            Stop();
        // IsWaitOver comes last because it counts the wait down: no time is taken off while the
        // owner is hidden or in the frame where the wait began.
        if (IsRunning && Owner.Shown && _waitStartFrame != clock.Frames && IsWaitOver(clock))
            RunToNextWait(clock);
    }

    internal void RunToNextWait(Clock clock)
    {
        _isInStep = true;
        try
        {
            if (_steps.MoveNext())
            {
                _wait = _steps.Current;
                (_waitLeft, _waitStartFrame) = (_wait.Time, clock.Frames);
            }
            else
                IsRunning = false;
        }
        catch (Exception error) when (Owner.Scene.ReportsErrors)
        {
            IsRunning = false;
            Owner.Scene.Report(error, Owner);
        }
        finally
        {
            _isInStep = false;
        }
        if (!IsRunning)
            Close();
    }

    bool IsWaitOver(Clock clock) => _wait.Kind switch
    {
        Wait.WaitKind.Seconds => clock.Delta > 0 && (_waitLeft -= clock.Delta) <= 0,
        Wait.WaitKind.RealSeconds => (_waitLeft -= clock.RealDelta) <= 0,
        _ => true,
    };

    void Close() => Owner.Scene.Guard(Owner, _steps.Dispose);
}
