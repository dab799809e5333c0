namespace Gloamhold.Engine;

/// <summary>A named place in the scene's tree. What it does is up to its components; where it stands is in Node.Place.cs.</summary>
public partial class Node : Living
{
    readonly List<Node> _children = [];
    readonly List<Component> _components = [];
    Node? _parent;
    bool _active = true, _shown;

    /// <summary>A node below <paramref name="parent"/>, as its last child.</summary>
    public Node(string name, Node parent)
    {
        Name = name;
        Scene = parent.Scene;
        Attach(parent);
    }

    internal Node(Scene scene)
    {
        (Name, Scene, _shown) = ("", scene, true);
    }

    public string Name { get; set; }

    public override Scene Scene { get; }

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
            Reveal();
        }
    }

    /// <summary>The node above. A new parent keeps the local place; <see cref="MoveUnder"/> can keep the one in the world.</summary>
    public Node? Parent
    {
        get => _parent;
        set => MoveUnder(value ?? Scene.Root);
    }

    /// <summary>The number among its siblings; later ones are drawn over earlier ones.</summary>
    public int Index
    {
        get => _parent?._children.IndexOf(this) ?? 0;
        set
        {
            if (_parent is not { } parent)
                return;
            parent._children.Remove(this);
            parent._children.Insert(Math.Clamp(value, 0, parent._children.Count), this);
            parent.OnChildrenChanged();
        }
    }

    /// <summary>The drawing layer that cameras choose by; a new child takes its parent's.</summary>
    public int Layer { get; set; }

    /// <summary>What stands at a path such as "Tab Menu/Tab 2/new", also while hidden. Each name is looked for among the children first, then anywhere below.</summary>
    public Node? Find(ReadOnlySpan<char> path)
    {
        int slash = path.IndexOf('/');
        var found = Below(slash < 0 ? path : path[..slash]);
        return found is null || slash < 0 ? found : found.Find(path[(slash + 1)..]);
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

    /// <summary>All names from the root down, for messages.</summary>
    public string Path => _parent is { _parent: not null } parent ? $"{parent.Path}/{Name}" : Name;

    public T Add<T>() where T : Component, new() => Add(new T());

    public T Add<T>(T component) where T : Component
    {
        component.Node = this;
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

    /// <summary>Puts the node and all below it on a drawing layer, but leaves out sub-trees of the name <paramref name="except"/>.</summary>
    public void SetLayer(int layer, string? except = null)
    {
        if (except != null && Name == except)
            return;
        Layer = layer;
        foreach (var child in _children)
            child.SetLayer(layer, except);
    }

    public void MoveUnder(Node parent, bool keepWorldPlace = false)
    {
        if (Gone || parent.Gone || parent == _parent)
            return;
        for (Node? above = parent; above != null; above = above._parent)
            if (above == this)
                throw new InvalidOperationException($"\"{Path}\" cannot move below itself.");
        var world = keepWorldPlace ? World : default;
        _parent?._children.Remove(this);
        _parent?.OnChildrenChanged();
        Attach(parent);
        if (keepWorldPlace)
            World = world;
    }

    /// <summary>Destroys the node and all below it at the end of this frame, or after some seconds of game time.</summary>
    public void Destroy(float after = 0) => Scene.Doom(this, after);

    public void DestroyNow()
    {
        if (Gone || this == Scene.Root)
            return;
        End();
        _parent!._children.Remove(this);
        _parent.OnChildrenChanged();
    }

    /// <summary>A child came, went or changed its number.</summary>
    protected internal virtual void OnChildrenChanged() { }

    internal void Forget(Component component) => _components.Remove(component);

    void Attach(Node parent)
    {
        _parent = parent;
        Layer = parent.Layer;
        parent._children.Add(this);
        Misplace();
        parent.OnChildrenChanged();
        Reveal();
    }

    Node? Below(ReadOnlySpan<char> name)
    {
        if (Child(name) is { } child)
            return child;
        foreach (var other in _children)
            if (other.Below(name) is { } found)
                return found;
        return null;
    }

    // First the whole sub-tree learns whether it is shown, then its components are told: what they ask of their neighbours is already true.
    void Reveal()
    {
        bool shown = _active && _parent is { _shown: true };
        if (shown == _shown)
            return;
        Mark(shown);
        Tell();
    }

    void Mark(bool shown)
    {
        _shown = shown;
        foreach (var child in _children)
            if (child._active)
                child.Mark(shown);
    }

    // Components may add, move and destroy nodes while they are told, so the lists are read by number.
    void Tell()
    {
        for (int i = 0; i < _components.Count; i++)
            _components[i].Refresh();
        for (int i = 0; i < _children.Count; i++)
            if (_children[i]._active)
                _children[i].Tell();
    }

    void End()
    {
        _shown = false;
        while (_children.Count > 0)
        {
            var last = _children[^1];
            last.End();
            _children.Remove(last);
        }
        foreach (var component in _components.ToArray())
            component.End();
        Gone = true;
    }
}
