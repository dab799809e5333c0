namespace Gloamhold.Engine;

/// <summary>A named place in the scene's tree. What it does is up to its components; where it stands is in Node.Place.cs.</summary>
public partial class Node : Living
{
    readonly Scene _scene;
    List<Node> _children = [];
    List<Component> _components = [];
    Node? _parent;
    bool _active = true, _shown;

    /// <summary>A node below <paramref name="parent"/>, as its last child.</summary>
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

    /// <summary>The node's own switch; it is <see cref="Shown"/> only if all above it are active too.</summary>
    public bool Active
    {
        get => _active;
        set
        {
            if (_active == value || Gone)
                return;
            _active = value;
            _parent?.OnChildrenChanged();
            Reveal();
        }
    }

    /// <summary>The node above. A new parent keeps the local place.</summary>
    public Node? Parent
    {
        get => _parent;
        set => MoveUnder(value ?? Scene.Root);
    }

    /// <summary>The number among its siblings; later ones are drawn over earlier ones. 0 makes it the first, <see cref="int.MaxValue"/> the last.</summary>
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

    /// <summary>The drawing layer that cameras choose by; a new node takes its parent's.</summary>
    public int Layer { get; set; }

    /// <summary>All names from the root down, for messages.</summary>
    public string Path => _parent is { _parent: not null } parent ? $"{parent.Path}/{Name}" : Name;

    /// <summary>What stands at a path such as "Tab Menu/Tab 2/new", also while hidden. Each name is looked for among the children first, then anywhere below.</summary>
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

    /// <summary>What <see cref="Find"/> finds; a missing node is a mistake in the code or the layout, and is named.</summary>
    public Node this[string path] => Find(path) ?? throw new KeyNotFoundException($"There is no \"{path}\" below \"{Path}\".");

    /// <summary>The child of just that name.</summary>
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

    /// <summary>The first component of that kind, or none.</summary>
    public T? Get<T>() where T : class
    {
        foreach (var component in _components)
            if (component is T wanted)
                return wanted;
        return null;
    }

    /// <summary>Calls an operation that components of this node answer by that name. False if none does, which is no error.</summary>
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

    /// <summary>Destroys the node and all below it at the end of this frame, or after some seconds. Until then it is not <see cref="Living.Gone"/>.</summary>
    public void Destroy(float after = 0)
    {
        if (!Gone)
            Scene.Doom(this, after);
    }

    /// <summary>Destroys it at once: first all of it is hidden, then those below end before those above.</summary>
    public void DestroyNow()
    {
        if (Gone || _parent is null)
            return;
        Active = false;
        if (Gone)
            return;
        Leave();
        End();
        _parent._children.Remove(this);
        _parent.OnChildrenChanged();
        Empty();
    }

    /// <summary>A child came, went, changed its number or was switched on or off.</summary>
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
        Misplace();
        parent.OnChildrenChanged();
        Reveal();
    }

    // First the whole sub-tree learns whether it is shown, then its components are told: what they ask of their neighbours is already true.
    void Reveal()
    {
        bool shown = _active && _parent is { _shown: true };
        if (shown == _shown)
            return;
        int first = Scene.Told.Count;
        Mark(shown, Scene.Told);
        Scene.Tell(first);
    }

    void Mark(bool shown, List<Living> told)
    {
        _shown = shown;
        if (HasRoutines)
            told.Add(this);
        foreach (var component in _components)
            told.Add(component);
        foreach (var child in _children)
            if (child._active)
                child.Mark(shown, told);
    }

    // All are gone before the first is told, so that nothing can be added or moved any more while the tree is read.
    void End()
    {
        foreach (var child in _children)
            child.End();
        foreach (var component in _components)
            component.End();
        if (HasRoutines)
            Scene.Schedule.StopRoutines(this);
    }

    void Leave()
    {
        Gone = true;
        foreach (var child in _children)
            child.Leave();
    }

    void Empty()
    {
        foreach (var child in _children)
            child.Empty();
        (_children, _components) = ([], []); // not cleared: a tree that was destroyed from within may still be going through them
    }
}
