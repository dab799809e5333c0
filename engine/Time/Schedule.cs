namespace Gloamhold.Engine;

/// <summary>All delayed calls, routines and tweens of a scene.</summary>
sealed class Schedule(Scene scene)
{
    readonly List<DelayedCall> _calls = [], _due = [];
    readonly List<Routine> _routines = [];
    readonly List<Tween> _tweens = [];

    public void Add(DelayedCall call) => _calls.Add(call);

    public void Add(Routine routine) => _routines.Add(routine);

    public void Add(Tween tween)
    {
        if (tween.IsScheduled)
            return;
        tween.IsScheduled = true;
        _tweens.Add(tween);
    }

    public bool Pending(SceneObject owner, string name)
    {
        foreach (var call in _calls)
            if (call.Waiting && call.Owner == owner && call.Name == name)
                return true;
        return false;
    }

    public void Cancel(SceneObject owner, string? name)
    {
        foreach (var call in _calls)
            if (call.Owner == owner && (name is null || call.Name == name))
                call.Cancel();
    }

    public void StopTweens(SceneObject owner)
    {
        for (int i = 0; i < _tweens.Count; i++)
            if (_tweens[i].Owner == owner || _tweens[i].Owner is Component part && part.Node == owner)
                _tweens[i].Stop();
    }

    /// <summary>Stops other tweens of the same property when one begins, because they would work against each other.</summary>
    public void StopOthers(Tween tween)
    {
        for (int i = 0; i < _tweens.Count; i++)
            if (_tweens[i] is { Begun: true } other && other != tween && other.Owner == tween.Owner && other.Property == tween.Property)
                other.Stop();
    }

    public void StopRoutines(SceneObject owner)
    {
        for (int i = 0; i < _routines.Count; i++)
            if (_routines[i].Owner == owner)
                _routines[i].Stop();
    }

    /// <summary>Runs everything that is due, after the frames of all components. What is added meanwhile waits for the next frame.</summary>
    public void Step()
    {
        MakeCalls();
        for (int i = 0, count = _routines.Count; i < count; i++)
            _routines[i].Step(scene.Clock);
        _routines.RemoveAll(static routine => !routine.IsRunning);
        for (int i = 0, count = _tweens.Count; i < count; i++)
            Step(_tweens[i]);
        _tweens.RemoveAll(static tween =>
        {
            tween.IsScheduled = tween.IsRunning;
            return !tween.IsRunning;
        });
    }

    // The calls are made in the order of their times, so that a slow frame doesn't change the result.
    void MakeCalls()
    {
        _due.Clear();
        foreach (var call in _calls)
        {
            if (call.Owner.Gone)
                call.Cancel();
            if (!call.Waiting || !call.IsDue(scene.Clock))
                continue;
            int place = _due.Count;
            while (place > 0 && _due[place - 1].SecondsLate < call.SecondsLate)
                place--;
            _due.Insert(place, call);
        }
        foreach (var call in _due)
            if (call.Waiting && !call.Owner.Gone) // an earlier call may have cancelled this one
                scene.Guard(call.Owner, call, static call => call.Run());
        _calls.RemoveAll(static call => !call.Waiting);
    }

    void Step(Tween tween)
    {
        if (tween.Owner.Gone)
            tween.Stop();
        if (tween.IsRunning && !scene.Guard(tween.Owner, tween, static tween => tween.Step()))
            tween.Stop();
    }
}
