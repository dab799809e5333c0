using System.Collections.Concurrent;

namespace Gloamhold.Engine;

/// <summary>A tree of nodes with a clock. It needs no window, because drawing only reads it.</summary>
public sealed class Scene
{
    readonly List<Component> _frames = [], _lateFrames = [], _fixedSteps = [], _unstarted = [];
    readonly List<(Node Node, double At)> _toDestroy = [];
    readonly ConcurrentQueue<Action> _posts = new();
    int _backgroundJobs;

    public Scene(int seed = 0)
    {
        Schedule = new Schedule(this);
        Root = new Node(this);
        Dice = new Dice(seed);
    }

    /// <summary>
    /// Raised when a component, routine, delayed call or tween fails; the others go on. The same error of the same object is reported once.
    /// Without a handler, as in tests, the exception goes to the caller of <see cref="Step"/>.
    /// </summary>
    public event Action<Exception, SceneObject?>? Failed;

    public Node Root { get; }

    public Clock Clock { get; } = new();

    /// <summary>Random numbers for everything that is only seen, such as sparks. Rules use dice of their own, so that no effect changes who wins.</summary>
    public Dice Dice { get; }

    /// <summary>All shown cameras, in the order in which they were shown.</summary>
    public IReadOnlyList<Camera> Cameras => ShownCameras;

    internal List<Camera> ShownCameras { get; } = [];

    /// <summary>The shown components that are drawn in the world.</summary>
    internal List<Component> Visibles { get; } = [];

    internal Schedule Schedule { get; }

    /// <summary>The objects that <see cref="NotifyShown"/> has to tell that they are shown or hidden.</summary>
    internal List<SceneObject> ChangedObjects { get; } = [];

    internal bool ReportsErrors => Failed is not null;

    /// <summary>Runs an action on the scene's thread at the start of the next frame. Can be called from any thread.</summary>
    public void Post(Action action) => _posts.Enqueue(action);

    /// <summary>Runs work on another thread.</summary>
    public void RunInBackground(Action work)
    {
        Interlocked.Increment(ref _backgroundJobs);
        Task.Run(() =>
        {
            try
            {
                work();
            }
            catch (Exception fault)
            {
                Log.Error("Work beside the game failed", fault);
            }
            finally
            {
                Interlocked.Decrement(ref _backgroundJobs);
            }
        });
    }

    /// <summary>Computes a value on another thread and passes it on in a later frame, or at once if it is already there.</summary>
    public void RunInBackground<T>(Lazy<T> work, Action<T> then)
    {
        if (work.IsValueCreated)
            then(work.Value);
        else
            RunInBackground(() =>
            {
                var made = work.Value;
                Post(() => then(made));
            });
    }

    /// <summary>Waits until all work on other threads is done. The next frame gets the results.</summary>
    public void WaitForBackground() => SpinWait.SpinUntil(() => Volatile.Read(ref _backgroundJobs) == 0);

    /// <summary>Runs one frame that took some real seconds: posted actions, fixed steps, frames, delayed calls, routines, tweens, late frames, node removals.</summary>
    public void Step(float seconds)
    {
        for (int waiting = _posts.Count; waiting > 0 && _posts.TryDequeue(out var post); waiting--)
            Guard(null, post);
        Clock.Advance(seconds);
        Start();
        while (Clock.TakeFixedStep())
            CallAll(_fixedSteps, static c => c.OnFixedStep());
        CallAll(_frames, static c => c.OnFrame());
        Schedule.Step();
        Start();
        CallAll(_lateFrames, static c => c.OnLateFrame());
        DestroyDue();
    }

    /// <summary>Runs frames of equal length for some seconds, for tests and simulations.</summary>
    public void Pass(float seconds, float frame = 1 / 60f)
    {
        for (int frames = (int)MathF.Round(seconds / frame); frames > 0; frames--)
            Step(frame);
    }

    public void Quit() => TellAll(static c => c.OnQuit());

    internal void AddUnstarted(Component component) => _unstarted.Add(component);

    internal void DestroyLater(Node node, float after) => _toDestroy.Add((node, Clock.Now + after));

    /// <summary>Tells the objects in <see cref="ChangedObjects"/>, from an index on, that they are shown or hidden. They may add, move and destroy nodes meanwhile.</summary>
    internal void NotifyShown(int first)
    {
        int end = ChangedObjects.Count;
        try
        {
            for (int i = first; i < end; i++)
                ChangedObjects[i].Create();
            for (int i = first; i < end; i++)
                ChangedObjects[i].Refresh();
        }
        finally
        {
            ChangedObjects.RemoveRange(first, ChangedObjects.Count - first);
        }
    }

    /// <summary>Runs an action for an object. If it fails, that is reported by <see cref="Failed"/>, and the caller goes on.</summary>
    public void Guard(SceneObject? owner, Action action) => Guard(owner, action, static action => action());

    /// <summary>Runs an action with an argument, so that no closure has to be allocated. Returns false if it fails.</summary>
    internal bool Guard<T>(SceneObject? owner, T thing, Action<T> action)
    {
        try
        {
            action(thing);
            return true;
        }
        catch (Exception error) when (ReportsErrors)
        {
            Report(error, owner);
            return false;
        }
    }

    internal void Report(Exception error, SceneObject? owner)
    {
        string trouble = $"{error.GetType()} {error.Message}";
        if (owner?.LastError == trouble)
            return;
        if (owner is not null)
            owner.LastError = trouble;
        Failed?.Invoke(error, owner);
    }

    void TellAll(Action<Component> call)
    {
        var all = new List<Component>();
        Gather(Root);
        foreach (var component in all)
            if (component is { Created: true, Gone: false })
                component.CallGuarded(call);

        void Gather(Node node)
        {
            all.AddRange(node.Components);
            foreach (var child in node.Children)
                Gather(child);
        }
    }

    void Start()
    {
        if (_unstarted.Count == 0)
            return;
        for (int i = 0; i < _unstarted.Count; i++)
        {
            var component = _unstarted[i];
            if (component.Gone || !component.Alive)
                continue;
            component.Started = true;
            var hooks = Hooks.Of(component.GetType());
            if (hooks.Frame)
                InsertInOrder(_frames, component);
            if (hooks.LateFrame)
                InsertInOrder(_lateFrames, component);
            if (hooks.FixedStep)
                InsertInOrder(_fixedSteps, component);
            component.CallGuarded(static c => c.OnStarted());
        }
        _unstarted.RemoveAll(static c => c.Gone || c.Started);
    }

    static void InsertInOrder(List<Component> components, Component component)
    {
        int place = components.Count;
        while (place > 0 && components[place - 1].FrameOrder > component.FrameOrder)
            place--;
        components.Insert(place, component);
    }

    // Components that are added meanwhile wait for the next frame. After one that fails, the outer loop continues with the next.
    void CallAll(List<Component> components, Action<Component> call)
    {
        bool someGone = false;
        for (int i = 0, count = components.Count; i < count; i++)
        {
            var component = components[i];
            try
            {
                for (; i < count; i++)
                {
                    component = components[i];
                    if (component.Alive)
                        call(component);
                    someGone |= component.Gone;
                }
            }
            catch (Exception error) when (ReportsErrors)
            {
                Report(error, component);
            }
        }
        if (someGone)
            components.RemoveAll(static c => c.Gone);
    }

    void DestroyDue()
    {
        int kept = 0;
        for (int i = 0; i < _toDestroy.Count; i++)
        {
            var (node, at) = _toDestroy[i];
            if (at <= Clock.Now)
                node.DestroyNow();
            else if (!node.Gone)
                _toDestroy[kept++] = _toDestroy[i];
        }
        _toDestroy.RemoveRange(kept, _toDestroy.Count - kept);
    }
}
