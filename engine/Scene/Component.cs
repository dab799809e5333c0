namespace Gloamhold.Engine;

/// <summary>
/// What a node can do. Its calls always come in this order: <see cref="OnCreated"/> once, when its node is first shown;
/// <see cref="OnShown"/>; <see cref="OnStarted"/> once, before its first frame; then <see cref="OnFixedStep"/>, <see cref="OnFrame"/>
/// and <see cref="OnLateFrame"/> while it is shown; <see cref="OnHidden"/>; and <see cref="OnDestroyed"/> if it was ever created.
/// When a whole tree is shown, everything in it is created before anything is told that it is shown.
/// </summary>
public abstract partial class Component : Living
{
    bool _creating;

    /// <summary>The node it sits on. It stays readable after both are gone.</summary>
    public Node Node { get; internal set; } = null!;

    public override Scene Scene => Node.Scene;

    public override bool Shown => Enabled && Node.Shown;

    /// <summary>A switched-off component gets no frames, as if its node were hidden.</summary>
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

    /// <summary>Lower numbers get their frames first; among equals, who started first.</summary>
    protected internal virtual int FrameOrder => 0;

    /// <summary>Its <see cref="OnCreated"/> was called.</summary>
    internal bool Created { get; private set; }

    /// <summary>It is shown and was told so.</summary>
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

    /// <summary>The program is about to end; hidden components are told too.</summary>
    protected internal virtual void OnQuit() { }

    /// <summary>Removes the component alone; its node stays.</summary>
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
        Try(static c => c.OnCreated());
        _creating = false;
        Scene.Join(this);
    }

    internal override void Refresh()
    {
        Create();
        bool shown = Shown && !Gone;
        if (shown == Alive || _creating)
            return;
        Alive = shown;
        if (shown)
            Try(static c => c.OnShown());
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
            Try(static c => c.OnDestroyed());
    }

    internal void Try(Action<Component> call) => Scene.Guard(this, this, call);

    void Hide()
    {
        Try(static c => c.OnHidden());
        if (HasRoutines)
            Scene.Schedule.StopRoutines(this);
    }
}
