namespace Gloamhold.Engine;

/// <summary>
/// What a node can do. Its calls always come in this order: <see cref="OnCreated"/> once, when its node is first shown;
/// <see cref="OnShown"/>; <see cref="OnStarted"/> once, before its first frame; then <see cref="OnFixedStep"/>, <see cref="OnFrame"/>
/// and <see cref="OnLateFrame"/> while it is shown; <see cref="OnHidden"/>; and <see cref="OnDestroyed"/> if it was ever created.
/// </summary>
public abstract class Component : Living
{
    internal bool Alive, Begun; // shown and told so; started
    bool _created;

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

    protected internal virtual void OnCreated() { }
    protected internal virtual void OnShown() { }
    protected internal virtual void OnStarted() { }
    protected internal virtual void OnFixedStep() { }
    protected internal virtual void OnFrame() { }
    protected internal virtual void OnLateFrame() { }
    protected internal virtual void OnHidden() { }
    protected internal virtual void OnDestroyed() { }

    /// <summary>Removes the component alone; its node stays.</summary>
    public void Remove()
    {
        if (Gone)
            return;
        Node.Forget(this);
        End();
    }

    /// <summary>Tells the component what changed since it was last told. Any number of calls is safe, also from within its own calls.</summary>
    internal void Refresh()
    {
        bool shown = Shown && !Gone;
        if (shown == Alive)
            return;
        if (shown && !_created)
        {
            _created = true;
            OnCreated();
            if (Gone || !Shown)
                return;
            Scene.Join(this);
        }
        Alive = shown;
        if (shown)
            OnShown();
        else
            OnHidden();
    }

    internal void End()
    {
        if (Gone)
            return;
        if (Alive)
        {
            Alive = false;
            OnHidden();
        }
        Gone = true;
        if (_created)
            OnDestroyed();
    }
}
