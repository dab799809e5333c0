namespace Gloamhold.Engine;

// Delayed calls, routines and tweens of a node or component. They end when it is destroyed.
public abstract partial class SceneObject
{
    /// <summary>Calls an action once after some seconds, even if the owner is hidden. The name is for <see cref="Cancel"/> and <see cref="Pending"/>.</summary>
    public void Later(string name, float seconds, Action action, bool real = false) => Delay(name, seconds, action, period: null, real);

    /// <summary>Calls an action after <paramref name="first"/> seconds and then once in each period, but at most once a frame.</summary>
    public void Repeat(string name, float first, float period, Action action) => Delay(name, first, action, period, real: false);

    /// <summary>Cancels the delayed calls with a name, or all of them.</summary>
    public void Cancel(string? name = null) => Scene.Schedule.Cancel(this, name);

    /// <summary>Returns true while a delayed call with this name is still to come.</summary>
    public bool Pending(string name) => !Gone && Scene.Schedule.Pending(this, name);

    /// <summary>Runs a routine over several frames: at once up to its first <c>yield return</c>, and on when that wait is over. It ends when the owner is hidden.</summary>
    public Routine Run(IEnumerator<Wait> steps)
    {
        var routine = new Routine(this, steps);
        if (Gone || !Shown)
        {
            routine.Stop();
            return routine;
        }
        HasRoutines = true;
        Scene.Schedule.Add(routine);
        routine.RunToNextWait(Scene.Clock);
        return routine;
    }

    /// <summary>Changes a number over time. <paramref name="set"/> gets the new value in each frame.</summary>
    public Tween Tween(float from, float to, float seconds, Action<float> set) => Tween(() => from, to, seconds, float.Lerp, set);

    /// <summary>Stops all tweens of this node or component. A node also stops those of its components.</summary>
    public void StopTweens()
    {
        if (!Gone)
            Scene.Schedule.StopTweens(this);
    }

    internal Tween Tween<T>(Func<T> from, T to, float seconds, Func<T, T, float, T> between, Action<T> set, TweenedProperty property = TweenedProperty.Other) =>
        Start(new ValueTween<T>(this, seconds, from, to, between, set) { Property = property });

    internal Tween Start(Tween tween)
    {
        if (Gone)
            tween.Stop();
        else
            Scene.Schedule.Add(tween);
        return tween;
    }

    void Delay(string name, float seconds, Action action, float? period, bool real)
    {
        if (Gone)
            return;
        double now = real ? Scene.Clock.RealNow : Scene.Clock.Now;
        Scene.Schedule.Add(new DelayedCall(this, name, action, now + seconds, period, real));
    }
}
