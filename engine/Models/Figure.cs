using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>
/// Shows an animated model with its worn items at a node. Events in the model's clips go to the node's components, see <see cref="Node.Call"/>.
/// The model's sockets are child nodes: <c>node["WEAPON"]</c>.
/// </summary>
public sealed class Figure : Visible, IFades
{
    readonly ModelLibrary _library;
    readonly Dictionary<string, string> _worn = [];
    readonly Dictionary<string, Guise> _guises = [];
    readonly List<SocketNode> _sockets = [];
    Baked? _body;
    Lazy<Baked>? _coming; // the next look, while another thread builds it
    Pose? _pose;
    float _unposed;
    bool _stale, _misfit = true;

    public Figure(ModelLibrary library, string model)
    {
        (_library, Model) = (library, model);
        Animator.Called += call => Node.Call(call.Name, call.Argument);
    }

    /// <summary>The name of the model.</summary>
    public string Model
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Animator.Use(_library[value]);
            (_body, _coming) = (null, null);
        }
    } = "";

    /// <summary>New colours for the model, by the names of the old ones: "cape 3c78e0 cloth red".</summary>
    public string Tint
    {
        get;
        set => _misfit |= field != (field = value);
    } = "";

    /// <summary>True for meshes with fewer vertices, for a figure that is small on the screen.</summary>
    public bool Coarse
    {
        get;
        set => _misfit |= field != (field = value);
    }

    /// <summary>True while the graphics quality asks for <see cref="Coarse"/> meshes.</summary>
    internal bool Far
    {
        get;
        set => _misfit |= field != (field = value) && !Coarse;
    }

    /// <summary>True to keep moving while the game is paused, as previews in windows do.</summary>
    public bool Real { get; set; }

    public Animator Animator { get; } = new();

    /// <summary>The meshes to draw. The matrices of their parts are in <see cref="Pose"/>.</summary>
    public IReadOnlyList<MeshData> Meshes => Body.Meshes;

    /// <summary>The largest coordinates of the model in its rest pose. Y is its height.</summary>
    public Vector3 Size => Body.High;

    /// <summary>The matrix of each part, from the part's space to the node's. Computed on demand.</summary>
    public ReadOnlySpan<Matrix4x4> Pose
    {
        get
        {
            _ = Body;
            if (_stale)
            {
                _pose!.Set(Animator.Draw(), _unposed);
                (_stale, _unposed) = (false, 0);
            }
            return _pose!.Places;
        }
    }

    /// <summary>True if the figure can be drawn. If not, its look is built on another thread, which takes a frame or two.</summary>
    internal bool IsDressed
    {
        get
        {
            if (_body is null && _coming is null)
                Refit();
            return _body is not null;
        }
    }

    /// <summary>All guises of the figure and its <see cref="Alpha"/>, combined.</summary>
    public Guise Guise { get; private set; } = new();

    public float Alpha
    {
        get;
        set
        {
            field = value;
            Mix();
        }
    } = 1;

    Baked Body
    {
        get
        {
            if (_body is null)
            {
                _misfit = false;
                Fit(Look().Value);
            }
            return _body!;
        }
    }

    /// <summary>Puts an item on a socket, in place of the old one; an empty name leaves the socket bare. The old look stays until the new one is built.</summary>
    public void Wear(string socket, string item)
    {
        if (_worn.GetValueOrDefault(socket) == item)
            return;
        _worn[socket] = item;
        _misfit = true;
    }

    /// <summary>Puts on several items, as pairs of socket and item: "CAPE cape1 ARMOR armour2".</summary>
    public void Wear(string outfit)
    {
        foreach (string[] pair in outfit.Split(' ').Chunk(2))
            Wear(pair[0], pair[1]);
    }

    /// <summary>Adds a guise under a name, or replaces the one with that name.</summary>
    public void PutOn(string name, Guise guise)
    {
        _guises[name] = guise;
        Mix();
    }

    public void TakeOff(string name)
    {
        if (_guises.Remove(name))
            Mix();
    }

    /// <summary>Returns the node at a socket. If the model has no such socket, the node is in the middle of the figure.</summary>
    public Node Socket(string name)
    {
        foreach (var socket in _sockets)
            if (socket.Name == name && socket)
                return socket;
        var fresh = new SocketNode(name, this);
        _sockets.Add(fresh);
        return fresh;
    }

    /// <summary>Returns the matrix from a socket's space to the node's.</summary>
    internal Matrix4x4 PlaceOf(string socket)
    {
        if (Scene.Cameras.Count > 0 && !IsDressed)
            return Matrix4x4.Identity; // the figure isn't drawn yet
        var pose = Pose;
        return Body.Model.Sockets.TryGetValue(socket, out var place)
            ? Matrix4x4.CreateScale(place.Size) * place.Local * pose[place.Part]
            : Matrix4x4.CreateTranslation(0, Size.Y / 2, 0);
    }

    protected internal override void OnCreated()
    {
        Animator.Jump(Scene.Dice.Between(0, 1)); // a random start, so that equal figures don't move in step
        AddSockets(_library[Model]);
    }

    protected internal override void OnFrame()
    {
        float seconds = Real ? Scene.Clock.RealDelta : Scene.Clock.Delta;
        Animator.Step(seconds);
        _unposed += seconds;
        Unpose();
    }

    protected internal override void OnLateFrame()
    {
        if (_misfit && (_body is not null || Scene.Cameras.Count > 0)) // without a camera, the first look can wait until it is needed
            Refit();
    }

    void Unpose()
    {
        _stale = true;
        foreach (var socket in _sockets)
            socket.Misplace();
    }

    void AddSockets(Model model)
    {
        foreach (string socket in model.Sockets.Keys)
            Socket(socket);
    }

    /// <summary>Shows the look that is now asked for. A new one is built on another thread; until then the old look stays.</summary>
    void Refit()
    {
        var look = Look();
        (_misfit, _coming) = (false, look);
        Scene.Beside(look, body =>
        {
            if (_coming == look && !Gone)
                Fit(body);
        });
    }

    Lazy<Baked> Look() => _library.Look(Model, new Dictionary<string, string>(_worn), Tint, Coarse || Far);

    void Fit(Baked body)
    {
        (_coming, _body, _pose) = (null, body, new(body.Model));
        Unpose();
        if (Created)
            AddSockets(body.Model);
    }

    void Mix()
    {
        var all = new Guise { Alpha = Alpha };
        foreach (var guise in _guises.Values)
            all = all.And(guise);
        Guise = all;
    }
}
