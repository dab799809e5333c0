using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>
/// Shows an animated model with its worn items at a node. Events in the model's clips go to the node's components, see <see cref="Node.Call"/>.
/// The model's sockets are child nodes: <c>node["WEAPON"]</c>.
/// </summary>
public sealed class Figure : Visible, IHasAlpha
{
    readonly ModelLibrary _library;
    readonly Dictionary<string, string> _worn = [];
    readonly Dictionary<string, Guise> _guises = [];
    readonly List<SocketNode> _sockets = [];
    BakedModel? _look;
    Lazy<BakedModel>? _nextLook; // the next look, while another thread builds it
    Pose? _pose;
    float _secondsSincePose;
    bool _isPoseOutdated, _isLookOutdated = true;

    public Figure(ModelLibrary library, string model)
    {
        (_library, Model) = (library, model);
        Animator.EventReached += call => Node.Call(call.Name, call.Argument);
    }

    public string Model
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Animator.SetModel(_library[value]);
            (_look, _nextLook) = (null, null);
        }
    } = "";

    /// <summary>New colours for the model, by the names of the old ones: "cape 3c78e0 cloth red".</summary>
    public string Tint
    {
        get;
        set => _isLookOutdated |= field != (field = value);
    } = "";

    /// <summary>True for meshes with fewer vertices, for a figure that is small on the screen.</summary>
    public bool Coarse
    {
        get;
        set => _isLookOutdated |= field != (field = value);
    }

    /// <summary>True while the graphics quality asks for <see cref="Coarse"/> meshes.</summary>
    internal bool CoarseByQuality
    {
        get;
        set => _isLookOutdated |= field != (field = value) && !Coarse;
    }

    /// <summary>True to keep moving while the game is paused, as previews in windows do.</summary>
    public bool Real { get; set; }

    public Animator Animator { get; } = new();

    /// <summary>The meshes to draw. The matrices of their parts are in <see cref="Pose"/>.</summary>
    public IReadOnlyList<MeshData> Meshes => CurrentLook.Meshes;

    /// <summary>The largest coordinates of the model in its rest pose. Y is its height.</summary>
    public Vector3 Size => CurrentLook.High;

    /// <summary>The matrix of each part, from the part's space to the node's. Computed on demand.</summary>
    public ReadOnlySpan<Matrix4x4> Pose
    {
        get
        {
            _ = CurrentLook;
            if (_isPoseOutdated)
            {
                _pose!.Set(Animator.GetDrawnMoves(), _secondsSincePose);
                (_isPoseOutdated, _secondsSincePose) = (false, 0);
            }
            return _pose!.Places;
        }
    }

    /// <summary>True if the figure can be drawn. If not, its look is built on another thread, which takes a frame or two.</summary>
    internal bool IsDressed
    {
        get
        {
            if (_look is null && _nextLook is null)
                RequestLook();
            return _look is not null;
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
            CombineGuises();
        }
    } = 1;

    BakedModel CurrentLook
    {
        get
        {
            if (_look is null)
            {
                _isLookOutdated = false;
                ApplyLook(GetLook().Value);
            }
            return _look!;
        }
    }

    /// <summary>Puts an item on a socket, in place of the old one; an empty name leaves the socket bare. The old look stays until the new one is built.</summary>
    public void Wear(string socket, string item)
    {
        if (_worn.GetValueOrDefault(socket) == item)
            return;
        _worn[socket] = item;
        _isLookOutdated = true;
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
        CombineGuises();
    }

    public void TakeOff(string name)
    {
        if (_guises.Remove(name))
            CombineGuises();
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
    internal Matrix4x4 GetSocketMatrix(string socket)
    {
        if (Scene.Cameras.Count > 0 && !IsDressed)
            return Matrix4x4.Identity; // the figure isn't drawn yet
        var pose = Pose;
        return CurrentLook.Model.Sockets.TryGetValue(socket, out var place)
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
        _secondsSincePose += seconds;
        InvalidatePose();
    }

    protected internal override void OnLateFrame()
    {
        if (_isLookOutdated && (_look is not null || Scene.Cameras.Count > 0)) // without a camera, the first look can wait until it is needed
            RequestLook();
    }

    void InvalidatePose()
    {
        _isPoseOutdated = true;
        foreach (var socket in _sockets)
            socket.InvalidateWorld();
    }

    void AddSockets(Model model)
    {
        foreach (string socket in model.Sockets.Keys)
            Socket(socket);
    }

    /// <summary>Shows the look that is now asked for. A new one is built on another thread; until then the old look stays.</summary>
    void RequestLook()
    {
        var look = GetLook();
        (_isLookOutdated, _nextLook) = (false, look);
        Scene.RunInBackground(look, builtLook =>
        {
            if (_nextLook == look && !Gone)
                ApplyLook(builtLook);
        });
    }

    Lazy<BakedModel> GetLook() => _library.GetLook(Model, new Dictionary<string, string>(_worn), Tint, Coarse || CoarseByQuality);

    void ApplyLook(BakedModel look)
    {
        (_nextLook, _look, _pose) = (null, look, new(look.Model));
        InvalidatePose();
        if (Created)
            AddSockets(look.Model);
    }

    void CombineGuises()
    {
        var all = new Guise { Alpha = Alpha };
        foreach (var guise in _guises.Values)
            all = all.CombineWith(guise);
        Guise = all;
    }
}
