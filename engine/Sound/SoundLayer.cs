using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>Sounds of one kind that share a volume and some channels. Layers never interrupt each other.</summary>
public sealed class SoundLayer
{
    const int Together = Qoa.Rate / 30; // samples

    readonly SoundPlayer _player;
    readonly SoundChannel[] _channels;
    readonly bool _loops, _resumes;
    int _newest;
    int _left; // the sample at which the last sound was stopped
    PackedSound? _sound;

    /// <param name="channels">How many sounds play at once; one more cuts off the oldest.</param>
    /// <param name="loops">Its sounds start over when they end.</param>
    /// <param name="fade">Seconds in which a loop comes and goes.</param>
    /// <param name="resumes">A loop that was stopped goes on where it was, unless another one has played since.</param>
    internal SoundLayer(SoundPlayer player, int channels, bool loops = false, float volume = 1, bool music = false, float fade = .1f, bool resumes = false)
    {
        (_player, _loops, _resumes, IsMusic) = (player, loops, resumes, music);
        _channels = [.. Enumerable.Range(0, channels).Select(_ => new SoundChannel(loops ? fade : 0))];
        Volume = volume;
    }

    /// <summary>The player's switch for music turns it off, not the one for sound.</summary>
    public bool IsMusic { get; }

    /// <summary>From 0 to 1. At 0 the layer plays on unheard.</summary>
    public float Volume
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Balance();
        }
    }

    /// <summary>The name of the sound that was played last, even if it is over.</summary>
    public string? Sound => _sound?.Name;

    /// <summary>Nothing plays here: all is over or stopped. Volume doesn't count.</summary>
    public bool Silent => !Array.Exists(_channels, channel => channel.Plays);

    /// <summary>The place in the newest sound, in seconds.</summary>
    public float Position
    {
        get => (float)_channels[_newest].At / Qoa.Rate;
        set => _channels[_newest].At = (int)(value * Qoa.Rate);
    }

    /// <summary>
    /// Plays a sound from its start: on the channel that was used longest ago, over what still plays there. An unknown name does nothing.
    /// A loop that plays already goes on, and ambience where it was stopped. Two equal sounds of one moment are one: together they would only be louder.
    /// </summary>
    public void Play(string name) => Play(name, 1, 0);

    /// <summary>Plays a sound that comes from a place in the world.</summary>
    public void Play(string name, Vector3 place)
    {
        var (near, pan) = _player.Hear(place);
        Play(name, near, pan);
    }

    /// <summary>A sound can still be heard here.</summary>
    public bool Rings(string name) => Array.Exists(_channels, channel => channel.Begins(name, int.MaxValue));

    /// <summary>Plays a sound unless it can still be heard here: for what may follow quickly again and again.</summary>
    public void Ring(string name)
    {
        if (!Rings(name))
            Play(name);
    }

    public void Stop()
    {
        if (!Silent)
            _left = _channels[_newest].At;
        foreach (var channel in _channels)
            channel.Stop();
    }

    internal void Balance()
    {
        foreach (var channel in _channels)
            channel.Loud = _player.Allows(this) ? Volume : 0;
    }

    internal void Mix(Span<float> mix)
    {
        foreach (var channel in _channels)
            channel.Mix(mix);
    }

    internal void Pass(float seconds)
    {
        foreach (var channel in _channels)
            channel.Pass(seconds);
    }

    void Play(string name, float near, float pan)
    {
        if (Array.Exists(_channels, channel => channel.Begins(name, _loops ? int.MaxValue : Together)) || _player.Find(name) is not var (sound, pitch))
            return;
        int at = _resumes && name == Sound ? _left : 0;
        _sound = sound;
        _newest = (_newest + 1) % _channels.Length;
        _channels[_newest].Play(sound, _loops, pitch, near, pan, at);
        _player.Tell(this, name);
    }
}
