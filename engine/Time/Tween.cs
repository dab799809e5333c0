namespace Gloamhold.Engine;

/// <summary>
/// A value on its way to a target. It stands still while its owner is hidden and ends with it. Settings are chained:
/// <c>node.ScaleTo(1.1f, .2f).Ease(Ease.OutSine).Real().Then(Shrink);</c>
/// </summary>
public abstract class Tween
{
    readonly float _seconds;
    float _delay, _passed;
    long _since; // the frame in which it started: that one's time is not its own
    int _legs = 1;
    Ease _ease;
    bool _real, _pingPong, _jumps;
    Action? _then;

    internal Tween(Living owner, float seconds)
    {
        (Owner, _seconds) = (owner, seconds);
        _since = owner.Scene.Clock.Frames;
    }

    /// <summary>True until it came to its end or was stopped.</summary>
    public bool Going { get; private set; } = true;

    internal Living Owner { get; }

    internal Subject Subject { get; init; }

    internal bool Begun { get; private set; }

    /// <summary>True while the schedule holds it.</summary>
    internal bool Listed { get; set; }

    public Tween Ease(Ease ease)
    {
        _ease = ease;
        return this;
    }

    /// <summary>Runs on real time, so that it goes on while the game is paused.</summary>
    public Tween Real()
    {
        _real = true;
        return this;
    }

    /// <summary>Waits first; the value that it starts from is read after that.</summary>
    public Tween Delay(float seconds)
    {
        _delay = seconds;
        return this;
    }

    /// <summary>Runs so many times, each time from its start value; 0 is for ever.</summary>
    public Tween Times(int times)
    {
        _legs = times;
        return this;
    }

    /// <summary>Goes there, back, there…: so many ways in all; 0 is for ever.</summary>
    public Tween PingPong(int times = 0)
    {
        (_legs, _pingPong) = (times, true);
        return this;
    }

    /// <summary>Goes straight to its end if the owner is hidden, instead of waiting for it.</summary>
    public Tween JumpIfHidden()
    {
        _jumps = true;
        return this;
    }

    /// <summary>Called once at the end, but not if the tween is stopped.</summary>
    public Tween Then(Action action)
    {
        _then += action;
        return this;
    }

    /// <summary>Ends it where it is. A shake puts its node back first.</summary>
    public void Stop()
    {
        if (!Going)
            return;
        Going = false;
        if (Begun)
            Leave();
    }

    /// <summary>Goes straight to its end; what follows it is called now.</summary>
    public void Finish()
    {
        if (!Going)
            return;
        Begin();
        Show(_pingPong && _legs % 2 == 0 ? 0 : 1);
        if (!Going || Owner.Gone) // since it was shown
            return;
        Stop();
        _then?.Invoke();
    }

    internal void Step()
    {
        if (!Owner.Shown)
        {
            if (_jumps)
                Finish();
            return;
        }
        var clock = Owner.Scene.Clock;
        float time = _since == clock.Frames ? 0 : _real ? clock.RealDelta : clock.Delta;
        if (_delay > 0)
        {
            _delay -= time;
            if (_delay > 0)
                return;
            time = -_delay;
        }
        Begin();
        _passed += time;
        int leg = _seconds > 0 ? (int)(_passed / _seconds) : int.MaxValue;
        if (leg >= (_legs > 0 ? _legs : int.MaxValue))
        {
            Finish();
            return;
        }
        float part = _ease.At(_passed / _seconds - leg);
        Show(_pingPong && leg % 2 == 1 ? 1 - part : part);
        if (_legs == 0 && leg >= 2)
            _passed -= leg / 2 * 2 * _seconds; // small numbers stay exact, however long it goes on
    }

    /// <summary>Reads the value to start from.</summary>
    protected abstract void Start();

    /// <summary>Sets the value that lies so far on the way; easings may go below 0 and above 1.</summary>
    protected abstract void Show(float part);

    /// <summary>Called when it will not go on.</summary>
    protected virtual void Leave() { }

    void Begin()
    {
        if (Begun)
            return;
        Begun = true;
        if (Subject != Subject.Other)
            Owner.Scene.Schedule.StopOthers(this);
        Start();
    }
}
