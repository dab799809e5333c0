using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>
/// Shows a model at its node, with what it wears, in motion. What its clips call reaches the node's components by name.
/// The model's sockets are nodes below this one: <c>node["WEAPON"]</c>.
/// </summary>
public sealed class Figure : Visible, IFades
{
    readonly ModelLibrary _library;
    readonly Dictionary<string, string> _worn = [];
    readonly Dictionary<string, Guise> _guises = [];
    readonly List<SocketNode> _sockets = [];
    Baked? _body;
    Lazy<Baked>? _coming; // the look that is being made for it
    Pose? _pose;
    float _unposed; // seconds since the pose was last worked out
    bool _stale, _misfit = true;

    public Figure(ModelLibrary library, string model)
    {
        (_library, Model) = (library, model);
        Animator.Called += call => Node.Call(call.Name, call.Argument);
    }

    /// <summary>The name of its model.</summary>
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

    /// <summary>Recolours the model: "cape 3c78e0 cloth red".</summary>
    public string Tint
    {
        get;
        set => _misfit |= field != (field = value);
    } = "";

    /// <summary>With fewer corners, for what is small on the screen.</summary>
    public bool Coarse
    {
        get;
        set => _misfit |= field != (field = value);
    }

    /// <summary>As <see cref="Coarse"/>, but for as long as the picture's quality asks for it.</summary>
    internal bool Far
    {
        get;
        set => _misfit |= field != (field = value) && !Coarse;
    }

    /// <summary>It also moves while the game stands still, as previews in windows do.</summary>
    public bool Real { get; set; }

    public Animator Animator { get; } = new();

    /// <summary>What to draw; the parts' matrices are in <see cref="Pose"/>.</summary>
    public IReadOnlyList<MeshData> Meshes => Body.Meshes;

    /// <summary>How far the model reaches at rest, to the sides and up: the Y is its height.</summary>
    public Vector3 Size => Body.High;

    /// <summary>A matrix for each part, from the part's space into the node's. It is worked out when someone looks.</summary>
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

    /// <summary>It can be drawn. If not, its look is made beside the game, and is there a frame or two later.</summary>
    internal bool IsDressed
    {
        get
        {
            if (_body is null && _coming is null)
                Refit();
            return _body is not null;
        }
    }

    /// <summary>All guises together.</summary>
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

    /// <summary>Puts something on at a socket, in place of what is there; an empty name leaves it bare. The old look stays until the new one is ready.</summary>
    public void Wear(string socket, string item)
    {
        if (_worn.GetValueOrDefault(socket) == item)
            return;
        _worn[socket] = item;
        _misfit = true;
    }

    /// <summary>Puts on pairs of socket and item: "CAPE cape1 ARMOR armour2".</summary>
    public void Wear(string outfit)
    {
        foreach (string[] pair in outfit.Split(' ').Chunk(2))
            Wear(pair[0], pair[1]);
    }

    /// <summary>Puts on a guise under a name of its own, or changes it.</summary>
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

    /// <summary>The node at a socket. If the model has no such socket, it is in the figure's middle.</summary>
    public Node Socket(string name)
    {
        foreach (var socket in _sockets)
            if (socket.Name == name && socket)
                return socket;
        var fresh = new SocketNode(name, this);
        _sockets.Add(fresh);
        return fresh;
    }

    /// <summary>From a socket's space into the node's.</summary>
    internal Matrix4x4 PlaceOf(string socket)
    {
        if (Scene.Cameras.Count > 0 && !IsDressed)
            return Matrix4x4.Identity; // nobody sees it yet
        var pose = Pose;
        return Body.Model.Sockets.TryGetValue(socket, out var place)
            ? Matrix4x4.CreateScale(place.Size) * place.Local * pose[place.Part]
            : Matrix4x4.CreateTranslation(0, Size.Y / 2, 0);
    }

    protected internal override void OnCreated()
    {
        Animator.Jump(Scene.Dice.Between(0, 1)); // no two breathe in step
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
        if (_misfit && (_body is not null || Scene.Cameras.Count > 0)) // soon somebody will look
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

    /// <summary>Puts on its present look. One that nobody has worn yet is made beside the game; until then the old one stays.</summary>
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
