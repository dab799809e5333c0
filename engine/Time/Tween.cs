namespace Gloamhold.Engine;

/// <summary>
/// Changes a value over time. A tween waits while its owner is hidden, and ends when the owner is destroyed. Settings are chained:
/// <c>node.ScaleTo(1.1f, .2f).Ease(Ease.OutSine).Real().Then(Shrink);</c>
/// </summary>
public abstract class Tween
{
    readonly float _seconds;
    float _delay, _elapsed;
    long _creationFrame; // the frame in which the tween was created, whose time doesn't count
    int _runCount = 1;
    Ease _ease;
    bool _real, _pingPong, _finishesIfHidden;
    Action? _then;

    internal Tween(SceneObject owner, float seconds)
    {
        (Owner, _seconds) = (owner, seconds);
        _creationFrame = owner.Scene.Clock.Frames;
    }

    /// <summary>True until the tween has ended or been stopped.</summary>
    public bool IsRunning { get; private set; } = true;

    internal SceneObject Owner { get; }

    internal TweenedProperty Property { get; init; }

    internal bool Begun { get; private set; }

    /// <summary>True while the tween is in the <see cref="Schedule"/>.</summary>
    internal bool IsScheduled { get; set; }

    public Tween Ease(Ease ease)
    {
        _ease = ease;
        return this;
    }

    /// <summary>Uses real time, so that the tween goes on while the game is paused.</summary>
    public Tween Real()
    {
        _real = true;
        return this;
    }

    /// <summary>Waits for some seconds first. The start value is read after that.</summary>
    public Tween Delay(float seconds)
    {
        _delay = seconds;
        return this;
    }

    /// <summary>Runs the tween several times, each time from its start value; 0 is for ever.</summary>
    public Tween Times(int times)
    {
        _runCount = times;
        return this;
    }

    /// <summary>Runs the tween to its target and back. Each way counts as one of the times; 0 is for ever.</summary>
    public Tween PingPong(int times = 0)
    {
        (_runCount, _pingPong) = (times, true);
        return this;
    }

    /// <summary>Finishes the tween at once if the owner is hidden, instead of waiting.</summary>
    public Tween JumpIfHidden()
    {
        _finishesIfHidden = true;
        return this;
    }

    /// <summary>Calls an action when the tween has ended, but not if it is stopped.</summary>
    public Tween Then(Action action)
    {
        _then += action;
        return this;
    }

    /// <summary>Ends the tween at its current value. A shake restores the value first.</summary>
    public void Stop()
    {
        if (!IsRunning)
            return;
        IsRunning = false;
        if (Begun)
            OnStopped();
    }

    /// <summary>Jumps to the end of the tween and calls the actions that follow it.</summary>
    public void Finish()
    {
        if (!IsRunning)
            return;
        Begin();
        SetProgress(_pingPong && _runCount % 2 == 0 ? 0 : 1);
        if (!IsRunning || Owner.Gone) // the new value may have stopped the tween or destroyed its owner
            return;
        Stop();
        _then?.Invoke();
    }

    internal void Step()
    {
        if (!Owner.Shown)
        {
            if (_finishesIfHidden)
                Finish();
            return;
        }
        var clock = Owner.Scene.Clock;
        float time = _creationFrame == clock.Frames ? 0 : _real ? clock.RealDelta : clock.Delta;
        if (_delay > 0)
        {
            _delay -= time;
            if (_delay > 0)
                return;
            time = -_delay;
        }
        Begin();
        _elapsed += time;
        int leg = _seconds > 0 ? (int)(_elapsed / _seconds) : int.MaxValue;
        if (leg >= (_runCount > 0 ? _runCount : int.MaxValue))
        {
            Finish();
            return;
        }
        float part = _ease.At(_elapsed / _seconds - leg);
        SetProgress(_pingPong && leg % 2 == 1 ? 1 - part : part);
        if (_runCount == 0 && leg >= 2)
            _elapsed -= leg / 2 * 2 * _seconds; // a small number stays exact, however long the tween goes on
    }

    protected abstract void ReadStart();

    /// <summary>Sets the value for a progress from 0 to 1. Some easings go below 0 and above 1.</summary>
    protected abstract void SetProgress(float part);

    /// <summary>Called when the tween has ended or been stopped.</summary>
    protected virtual void OnStopped() { }

    void Begin()
    {
        if (Begun)
            return;
        Begun = true;
        if (Property != TweenedProperty.Other)
            Owner.Scene.Schedule.StopOthers(this);
        ReadStart();
    }
}
