using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>
/// Plays the bundle's sounds by name. They are mixed on the sound thread, so that no slow frame interrupts them. Before <see cref="Open"/>,
/// and on a computer without sound output, everything works the same way but silently.
/// </summary>
public sealed class SoundPlayer : IDisposable
{
    const float FullVolumeDistance = 6, HalfVolumeDistance = 30; // world units
    const float MaxPanDistance = 14, MaxPan = .6f; // world units to the side at which the pan is largest, and that pan: below 1, so that the other ear hears the sound too
    const float Detune = .03f;
    const float CompressionStart = .7f; // the mix is compressed above this level, so that many sounds at once stay below 1
    const int MusicSize = 1 << 20; // bytes; a sound of this size is music, and loads while the game goes on
    const int MaxCachedTunes = 3;

    readonly Assets _assets;
    readonly Dice _dice = new(0); // separate dice, so that sounds never change the game's random numbers
    readonly SoundLayer[] _layers;
    readonly Dictionary<string, PackedSound[]> _takes = [];
    readonly List<PackedSound> _tunes = []; // the music that was played last: it stays loaded, because that of a layer and that of its fights take turns
    SoundDevice? _device;
    Vector3 _listenerPosition;
    float _listenerYaw;

    public SoundPlayer(Assets assets)
    {
        _assets = assets;
        _layers =
        [
            Music = new(this, channels: 1, loops: true, volume: .3f, music: true, fade: .7f),
            Ambience = new(this, channels: 1, loops: true, volume: .5f, fade: .7f, resumes: true),
            Steps = new(this, channels: 1, loops: true),
            Warning = new(this, channels: 1, loops: true),
            Effects = new(this, channels: 5),
            Interface = new(this, channels: 3),
        ];
    }

    /// <summary>Raised when a sound starts, with its layer and name.</summary>
    public event Action<SoundLayer, string>? Played;

    public SoundLayer Music { get; }
    public SoundLayer Ambience { get; }
    public SoundLayer Steps { get; }
    public SoundLayer Warning { get; }
    public SoundLayer Effects { get; }
    public SoundLayer Interface { get; }

    public bool MusicOn
    {
        get;
        set
        {
            field = value;
            UpdateVolumes();
        }
    } = true;

    /// <summary>The player's setting for all sounds but music.</summary>
    public bool SoundOn
    {
        get;
        set
        {
            field = value;
            UpdateVolumes();
        }
    } = true;

    public void Open() => _device ??= SoundDevice.Open(Mix);

    /// <summary>Sets where the listener is in the world, and the direction in degrees.</summary>
    public void Listen(Vector3 place, float yaw) => (_listenerPosition, _listenerYaw) = (place, yaw);

    /// <summary>Advances the sounds while there is no sound output, which would do that itself. Must be called in every frame.</summary>
    public void Step(float seconds)
    {
        if (_device is null)
            foreach (var layer in _layers)
                layer.Advance(seconds);
    }

    /// <summary>Fills a buffer with the next samples, which alternate between left and right.</summary>
    public void Mix(Span<float> mix)
    {
        mix.Clear();
        foreach (var layer in _layers)
            layer.Mix(mix);
        foreach (ref float x in mix)
            if (MathF.Abs(x) > CompressionStart)
                x = MathF.CopySign(CompressionStart + (1 - CompressionStart) * MathF.Tanh((MathF.Abs(x) - CompressionStart) / (1 - CompressionStart)), x);
    }

    public void Dispose() => _device?.Dispose();

    internal bool Allows(SoundLayer layer) => layer.IsMusic ? MusicOn : SoundOn;

    internal void RaisePlayed(SoundLayer layer, string name) => Played?.Invoke(layer, name);

    /// <summary>Returns the volume of a sound at a place, from 0 to 1, and its pan, from −1 (left) to 1 (right).</summary>
    internal (float Volume, float Pan) GetVolumeAndPan(Vector3 place)
    {
        var (sin, cos) = MathF.SinCos(_listenerYaw * MathF.PI / 180);
        var way = place - _listenerPosition;
        float off = MathF.Max(0, way.Length() - FullVolumeDistance) / (HalfVolumeDistance - FullVolumeDistance), aside = way.X * cos - way.Z * sin;
        return (1 / (1 + off * off), Math.Clamp(aside / MaxPanDistance, -1, 1) * MaxPan);
    }

    /// <summary>Returns a random take of a sound, or null. A sound with several takes is heard often, so its pitch varies as well; music always keeps its pitch.</summary>
    internal (PackedSound Sound, float Pitch)? Find(string name)
    {
        if (_assets.Length($"{name}.qoa") >= MusicSize)
            return (FindTune(name), 1);
        if (!_takes.TryGetValue(name, out var takes))
            _takes[name] = takes = Read(name);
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
        if (_tunes.Count > MaxCachedTunes)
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

    void UpdateVolumes()
    {
        foreach (var layer in _layers)
            layer.UpdateVolume();
    }
}
