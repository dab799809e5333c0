namespace Gloamhold.Engine;

/// <summary>
/// Gives a node its behaviour. The methods are always called in this order: <see cref="OnCreated"/> once, when the node is first shown;
/// <see cref="OnShown"/>; <see cref="OnStarted"/> once, before the first frame; then <see cref="OnFixedStep"/>, <see cref="OnFrame"/>
/// and <see cref="OnLateFrame"/> while the node is shown; <see cref="OnHidden"/>; and <see cref="OnDestroyed"/> if it was ever created.
/// When a whole tree is shown, all its components are created before the first <see cref="OnShown"/>.
/// </summary>
public abstract partial class Component : SceneObject
{
    bool _creating; // while OnCreated runs: OnShown has to wait for its end

    /// <summary>The node to which the component belongs. It can still be read after both are destroyed.</summary>
    public Node Node { get; internal set; } = null!;

    public override Scene Scene => Node.Scene;

    public override bool Shown => Enabled && Node.Shown;

    /// <summary>False stops the component, as if its node were hidden.</summary>
    public bool Enabled
    {
        get;
        set
        {
            field = value;
            if (Node is not null)
                Refresh();
        }
    } = true;

    /// <summary>The order of the components in a frame: lower numbers first, and equal ones in the order in which they started.</summary>
    protected internal virtual int FrameOrder => 0;

    /// <summary>True since the call of <see cref="OnCreated"/>.</summary>
    internal bool Created { get; private set; }

    /// <summary>True from <see cref="OnShown"/> to <see cref="OnHidden"/>.</summary>
    internal bool Alive { get; private set; }

    internal bool Started { get; set; }

    protected internal virtual void OnCreated() { }
    protected internal virtual void OnShown() { }
    protected internal virtual void OnStarted() { }
    protected internal virtual void OnFixedStep() { }
    protected internal virtual void OnFrame() { }
    protected internal virtual void OnLateFrame() { }
    protected internal virtual void OnHidden() { }
    protected internal virtual void OnDestroyed() { }

    /// <summary>Called before the program ends, on hidden components as well.</summary>
    protected internal virtual void OnQuit() { }

    /// <summary>Destroys the component, but not its node.</summary>
    public void Remove()
    {
        if (Gone)
            return;
        Node.Forget(this);
        End();
    }

    internal override void Create()
    {
        if (Created || Gone || !Shown)
            return;
        (Created, _creating) = (true, true);
        CallGuarded(static c => c.OnCreated());
        _creating = false;
        Scene.AddUnstarted(this);
    }

    internal override void Refresh()
    {
        Create();
        bool shown = Shown && !Gone;
        if (shown == Alive || _creating)
            return;
        Alive = shown;
        if (shown)
            CallGuarded(static c => c.OnShown());
        else
            Hide();
    }

    internal void End()
    {
        if (Gone)
            return;
        if (Alive)
        {
            Alive = false;
            Hide();
            if (Gone)
                return;
        }
        Gone = true;
        if (HasRoutines)
            Scene.Schedule.StopRoutines(this);
        if (Created)
            CallGuarded(static c => c.OnDestroyed());
    }

    internal void CallGuarded(Action<Component> call) => Scene.Guard(this, this, call);

    void Hide()
    {
        CallGuarded(static c => c.OnHidden());
        if (HasRoutines)
            Scene.Schedule.StopRoutines(this);
    }
}
