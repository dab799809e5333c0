namespace Gloamhold.Engine;

// What a node or component can leave to time. All of it ends when its owner is destroyed.
public abstract partial class Living
{
    /// <summary>Calls it once after some seconds, hidden or not. The name is only for <see cref="Cancel"/> and <see cref="Pending"/>.</summary>
    public void Later(string name, float seconds, Action action, bool real = false) => Delay(name, seconds, action, null, real);

    /// <summary>Calls it after <paramref name="first"/> seconds and then once a period; a period shorter than a frame means once a frame.</summary>
    public void Repeat(string name, float first, float period, Action action) => Delay(name, first, action, period, real: false);

    /// <summary>Cancels what was asked for under that name, or everything.</summary>
    public void Cancel(string? name = null) => Scene.Schedule.Cancel(this, name);

    /// <summary>True while a call of that name is to come.</summary>
    public bool Pending(string name) => !Gone && Scene.Schedule.Pending(this, name);

    /// <summary>Runs steps over several frames: at once up to their first <c>yield return</c>, and on when that has come. They end when the owner is hidden.</summary>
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
        routine.Go(Scene.Clock);
        return routine;
    }

    /// <summary>Hands a value on its way from one number to another to <paramref name="set"/>, frame by frame.</summary>
    public Tween Tween(float from, float to, float seconds, Action<float> set) => Tween(() => from, to, seconds, float.Lerp, set);

    /// <summary>Stops all tweens of this component; of a node, those of its components too.</summary>
    public void StopTweens()
    {
        if (!Gone)
            Scene.Schedule.StopTweens(this);
    }

    internal Tween Tween<T>(Func<T> from, T to, float seconds, Func<T, T, float, T> between, Action<T> set, Subject subject = Subject.Other) =>
        Start(new ValueTween<T>(this, seconds, from, to, between, set) { Subject = subject });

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
