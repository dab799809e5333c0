namespace Gloamhold.Engine;

/// <summary>A named node in a scene's tree. Its components do the work.</summary>
public partial class Node : SceneObject
{
    readonly Scene _scene;
    List<Node> _children = [];
    List<Component> _components = [];
    Node? _parent;
    bool _active = true, _shown;

    /// <summary>Creates a node as the last child of <paramref name="parent"/>.</summary>
    public Node(string name, Node parent)
    {
        (Name, _scene, Layer) = (name, parent._scene, parent.Layer);
        Attach(parent);
    }

    internal Node(Scene scene)
    {
        (Name, _scene, _shown) = ("", scene, true);
    }

    public string Name { get; set; }

    public override Scene Scene => _scene;

    public IReadOnlyList<Node> Children => _children;

    public IReadOnlyList<Component> Components => _components;

    public override bool Shown => _shown;

    /// <summary>Whether the node itself is active. It is only <see cref="Shown"/> if all nodes above it are active too.</summary>
    public bool Active
    {
        get => _active;
        set
        {
            if (_active == value || Gone)
                return;
            _active = value;
            _parent?.OnChildrenChanged();
            UpdateShown();
        }
    }

    /// <summary>The node above. When it changes, the position relative to it stays the same.</summary>
    public Node? Parent
    {
        get => _parent;
        set => MoveUnder(value ?? Scene.Root);
    }

    /// <summary>The index among the parent's children; later ones are drawn over earlier ones. <see cref="int.MaxValue"/> makes the node the last.</summary>
    public int Index
    {
        get => _parent?._children.IndexOf(this) ?? 0;
        set
        {
            if (Gone || _parent is not { } parent)
                return;
            parent._children.Remove(this);
            parent._children.Insert(Math.Clamp(value, 0, parent._children.Count), this);
            parent.OnChildrenChanged();
        }
    }

    /// <summary>The drawing layer, by which cameras choose what they show. A new node takes its parent's.</summary>
    public int Layer { get; set; }

    /// <summary>The names of all nodes from the root to this one, for messages.</summary>
    public string Path => _parent is { _parent: not null } parent ? $"{parent.Path}/{Name}" : Name;

    /// <summary>Returns the node at a path such as "Tab Menu/Tab 2/new", even if hidden, or null. Each name is searched among the children first, then further down.</summary>
    public Node? Find(ReadOnlySpan<char> path)
    {
        int slash = path.IndexOf('/');
        var name = slash < 0 ? path : path[..slash];
        foreach (var child in _children)
            if (name.SequenceEqual(child.Name) && (slash < 0 ? child : child.Find(path[(slash + 1)..])) is { } found)
                return found;
        foreach (var child in _children)
            if (child.Find(path) is { } found)
                return found;
        return null;
    }

    /// <summary>The node that <see cref="Find"/> returns. Throws if there is none, because that is a mistake in the code or the layout.</summary>
    public Node this[string path] => Find(path) ?? throw new KeyNotFoundException($"There is no \"{path}\" below \"{Path}\".");

    /// <summary>Returns the direct child with this name, or null.</summary>
    public Node? Child(ReadOnlySpan<char> name)
    {
        foreach (var child in _children)
            if (name.SequenceEqual(child.Name))
                return child;
        return null;
    }

    public T Add<T>(T component) where T : Component
    {
        (component.Node, component.Gone) = (this, Gone);
        if (Gone)
            return component;
        _components.Add(component);
        component.Refresh();
        return component;
    }

    /// <summary>Returns the first component of a type, or null.</summary>
    public T? Get<T>() where T : class
    {
        foreach (var component in _components)
            if (component is T wanted)
                return wanted;
        return null;
    }

    /// <summary>Runs the operations that the node's components have registered under a name. Returns false if there are none, which is no error.</summary>
    public bool Call(string name, object? argument = null)
    {
        bool answered = false;
        for (int i = 0; i < _components.Count; i++)
            answered |= _components[i].Call(name, argument);
        return answered;
    }

    public void MoveUnder(Node parent)
    {
        if (Gone || parent.Gone || parent == _parent)
            return;
        for (Node? above = parent; above != null; above = above._parent)
            if (above == this)
                throw new InvalidOperationException($"\"{Path}\" cannot move below itself.");
        _parent?._children.Remove(this);
        _parent?.OnChildrenChanged();
        Attach(parent);
    }

    /// <summary>Destroys the node and all nodes below it at the end of this frame, or after some seconds. Until then, <see cref="SceneObject.Gone"/> is false.</summary>
    public void Destroy(float after = 0)
    {
        if (!Gone)
            Scene.DestroyLater(this, after);
    }

    /// <summary>Destroys the node at once: first the whole tree is hidden, then children are destroyed before their parents.</summary>
    public void DestroyNow()
    {
        if (Gone || _parent is null)
            return;
        Active = false;
        if (Gone)
            return;
        MarkGone();
        End();
        _parent._children.Remove(this);
        _parent.OnChildrenChanged();
        ClearLists();
    }

    /// <summary>Called when a child was added, removed, moved to another index, activated or deactivated.</summary>
    protected internal virtual void OnChildrenChanged() { }

    internal void Forget(Component component)
    {
        if (!Gone)
            _components.Remove(component);
    }

    internal override void Create() { }

    internal override void Refresh()
    {
        if (!_shown)
            Scene.Schedule.StopRoutines(this);
    }

    void Attach(Node parent)
    {
        if (parent.Gone)
        {
            Gone = true;
            return;
        }
        _parent = parent;
        parent._children.Add(this);
        InvalidateWorld();
        parent.OnChildrenChanged();
        UpdateShown();
    }

    // The whole tree is updated before any component is notified, so that each finds its neighbours in the right state.
    void UpdateShown()
    {
        bool shown = _active && _parent is { _shown: true };
        if (shown == _shown)
            return;
        int first = Scene.ChangedObjects.Count;
        SetShown(shown, Scene.ChangedObjects);
        Scene.NotifyShown(first);
    }

    void SetShown(bool shown, List<SceneObject> changedObjects)
    {
        _shown = shown;
        if (HasRoutines)
            changedObjects.Add(this);
        foreach (var component in _components)
            changedObjects.Add(component);
        foreach (var child in _children)
            if (child._active)
                child.SetShown(shown, changedObjects);
    }

    // The whole tree is already marked as destroyed, so nothing can be added or moved during these loops.
    void End()
    {
        foreach (var child in _children)
            child.End();
        foreach (var component in _components)
            component.End();
        if (HasRoutines)
            Scene.Schedule.StopRoutines(this);
    }

    void MarkGone()
    {
        Gone = true;
        foreach (var child in _children)
            child.MarkGone();
    }

    void ClearLists()
    {
        foreach (var child in _children)
            child.ClearLists();
        (_children, _components) = ([], []); // new lists: if a loop over the old ones destroyed the tree, it still has to finish
    }
}
