using System.Collections.Concurrent;

namespace Gloamhold.Engine;

/// <summary>A tree of nodes and the time that passes in it. It needs no window: drawing only reads it.</summary>
public sealed class Scene
{
    readonly List<Component> _frames = [], _lateFrames = [], _fixedSteps = [], _unstarted = [];
    readonly List<(Node Node, double At)> _doomed = [];
    readonly ConcurrentQueue<Action> _posts = new();

    public Scene(int seed = 0)
    {
        Root = new Node(this);
        Dice = new Dice(seed);
    }

    public Node Root { get; }

    public Clock Clock { get; } = new();

    /// <summary>Chance for whatever the rules do not decide by a source of their own.</summary>
    public Dice Dice { get; }

    /// <summary>Runs something on the scene's thread at the start of the next frame. Any thread may ask.</summary>
    public void Post(Action action) => _posts.Enqueue(action);

    /// <summary>Lets one frame pass that took so many real seconds.</summary>
    public void Step(float seconds)
    {
        for (int waiting = _posts.Count; waiting > 0 && _posts.TryDequeue(out var post); waiting--)
            post();
        Clock.Advance(seconds);
        Start();
        while (Clock.TakeFixedStep())
            Each(_fixedSteps, static c => c.OnFixedStep());
        Each(_frames, static c => c.OnFrame());
        Start();
        Each(_lateFrames, static c => c.OnLateFrame());
        Bury();
    }

    internal void Join(Component component) => _unstarted.Add(component);

    internal void Doom(Node node, float after) => _doomed.Add((node, Clock.Now + after));

    void Start()
    {
        for (int i = 0; i < _unstarted.Count; i++)
        {
            var component = _unstarted[i];
            if (component.Gone || !component.Alive)
                continue;
            component.Begun = true;
            var hooks = Hooks.Of(component.GetType());
            if (hooks.Frame)
                _frames.Add(component);
            if (hooks.LateFrame)
                _lateFrames.Add(component);
            if (hooks.FixedStep)
                _fixedSteps.Add(component);
            component.OnStarted();
        }
        _unstarted.RemoveAll(static c => c.Gone || c.Begun);
    }

    // Components may join while the list is read; those that left are dropped on the way.
    static void Each(List<Component> components, Action<Component> call)
    {
        int kept = 0, count = components.Count;
        for (int i = 0; i < count; i++)
        {
            var component = components[i];
            if (component.Alive)
                call(component);
            if (!component.Gone)
                components[kept++] = component;
        }
        components.RemoveRange(kept, count - kept);
    }

    void Bury()
    {
        int kept = 0, count = _doomed.Count;
        for (int i = 0; i < count; i++)
            if (_doomed[i].At > Clock.Now)
                _doomed[kept++] = _doomed[i];
            else
                _doomed[i].Node.DestroyNow();
        _doomed.RemoveRange(kept, count - kept);
    }
}
