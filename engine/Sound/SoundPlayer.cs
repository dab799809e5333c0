using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>
/// Plays the bundle's sounds by name. All is mixed here, on the sound thread, so no slow frame interrupts it. Until <see cref="Open"/>, and on
/// a machine without loudspeakers, everything goes the same way unheard.
/// </summary>
public sealed class SoundPlayer : IDisposable
{
    const float Near = 6, Far = 30; // metres: heard in full up to here, and half as loud at this distance
    const float Wide = 14, MostPan = .6f; // so far aside a sound comes from one side, but never from there alone
    const float Detune = .03f;
    const float Knee = .7f; // up to here the mix stays as it is; when much happens at once, what goes beyond is pressed below 1
    const int Long = 1 << 20; // bytes; such a sound is a tune, and no frame waits for it
    const int KeptTunes = 3;

    readonly Assets _assets;
    readonly Dice _dice = new(0); // its own, so that sounds never change the game's luck
    readonly SoundLayer[] _layers;
    readonly Dictionary<string, PackedSound[]> _known = [];
    readonly List<PackedSound> _tunes = []; // the last ones, for a fight's and a layer's take turns
    SoundDevice? _device;
    Vector3 _place;
    float _yaw;

    public SoundPlayer(Assets assets)
    {
        _assets = assets;
        _layers =
        [
            Music = new(this, 1, loops: true, volume: .3f, music: true, fade: .7f),
            Ambience = new(this, 1, loops: true, volume: .5f, fade: .7f, resumes: true),
            Steps = new(this, 1, loops: true),
            Warning = new(this, 1, loops: true),
            Effects = new(this, 5),
            Interface = new(this, 3),
        ];
    }

    /// <summary>Tells the layer and the name of each sound that starts.</summary>
    public event Action<SoundLayer, string>? Played;

    public SoundLayer Music { get; }
    public SoundLayer Ambience { get; }
    public SoundLayer Steps { get; }
    public SoundLayer Warning { get; }
    public SoundLayer Effects { get; }
    public SoundLayer Interface { get; }

    /// <summary>The player's switch for music.</summary>
    public bool MusicOn
    {
        get;
        set
        {
            field = value;
            Balance();
        }
    } = true;

    /// <summary>The player's switch for everything but music.</summary>
    public bool SoundOn
    {
        get;
        set
        {
            field = value;
            Balance();
        }
    } = true;

    /// <summary>Opens the machine's loudspeakers.</summary>
    public void Open() => _device ??= SoundDevice.Open(Mix);

    /// <summary>Says where the ears are in the world, and which way they face.</summary>
    public void Listen(Vector3 place, float yaw) => (_place, _yaw) = (place, yaw);

    /// <summary>Lets time pass; call it every frame. Where loudspeakers play, they do it themselves.</summary>
    public void Step(float seconds)
    {
        if (_device is null)
            foreach (var layer in _layers)
                layer.Pass(seconds);
    }

    /// <summary>Gives what is heard next, left and right in turn.</summary>
    public void Mix(Span<float> mix)
    {
        mix.Clear();
        foreach (var layer in _layers)
            layer.Mix(mix);
        foreach (ref float x in mix)
            if (MathF.Abs(x) > Knee)
                x = MathF.CopySign(Knee + (1 - Knee) * MathF.Tanh((MathF.Abs(x) - Knee) / (1 - Knee)), x);
    }

    public void Dispose() => _device?.Dispose();

    internal bool Allows(SoundLayer layer) => layer.IsMusic ? MusicOn : SoundOn;

    internal void Tell(SoundLayer layer, string name) => Played?.Invoke(layer, name);

    /// <summary>How loud a sound from a place is, and from which side it comes.</summary>
    internal (float Near, float Pan) Hear(Vector3 place)
    {
        var (sin, cos) = MathF.SinCos(_yaw * MathF.PI / 180);
        var way = place - _place;
        float off = MathF.Max(0, way.Length() - Near) / (Far - Near), aside = way.X * cos - way.Z * sin;
        return (1 / (1 + off * off), Math.Clamp(aside / Wide, -1, 1) * MostPan);
    }

    /// <summary>Draws one of a sound's takes. What comes in several is heard often, so its pitch varies as well; a tune has one take and stays in tune.</summary>
    internal (PackedSound Sound, float Pitch)? Find(string name)
    {
        if (_assets.Length($"{name}.qoa") >= Long)
            return (FindTune(name), 1);
        if (!_known.TryGetValue(name, out var takes))
            _known[name] = takes = Read(name);
        return takes.Length switch
        {
            0 => null,
            1 => (takes[0], 1),
            _ => (takes[_dice.Whole(0, takes.Length)], 1 + _dice.Between(-Detune, Detune)),
        };
    }

    PackedSound FindTune(string name)
    {
        var tune = _tunes.Find(known => known.Name == name) ?? new(name, Task.Run(() => ReadTune($"{name}.qoa")));
        _tunes.Remove(tune);
        _tunes.Add(tune);
        if (_tunes.Count > KeptTunes)
            _tunes.RemoveAt(0);
        return tune;
    }

    byte[] ReadTune(string file)
    {
        try
        {
            byte[] data = _assets.Bytes(file)!;
            if (Qoa.Length(data) > 0)
                return data;
            Log.Warn($"{file} is no sound that can be played.");
        }
        catch (Exception fault) when (fault is BundleDamaged or IOException)
        {
            Log.Error($"{file} can't be read", fault);
        }
        return [];
    }

    PackedSound[] Read(string name)
    {
        var takes = new List<PackedSound>();
        string file = $"{name}.qoa";
        int take = 1;
        do
        {
            byte[] data = _assets.Bytes(file) ?? [];
            var sound = new PackedSound(name, Task.FromResult(data));
            if (sound.Length > 0)
                takes.Add(sound);
            else if (data.Length > 0)
                Log.Warn($"{file} is no sound that can be played.");
            file = $"{name}~{++take}.qoa";
        }
        while (_assets.Has(file));
        return [.. takes];
    }

    void Balance()
    {
        foreach (var layer in _layers)
            layer.Balance();
    }
}
