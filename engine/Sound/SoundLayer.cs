using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>Sounds of one kind that share a volume and some channels. Layers never interrupt each other.</summary>
public sealed class SoundLayer
{
    const int MinRepeatGap = Qoa.SampleRate / 30; // samples; an equal sound that starts this soon after the first is left out

    readonly SoundPlayer _player;
    readonly SoundChannel[] _channels;
    readonly bool _loops, _resumes;
    int _newestChannel;
    int _stoppedAt; // the sample at which the last sound was stopped
    PackedSound? _sound;

    /// <param name="channels">The number of sounds that can play at once; one more cuts off the oldest.</param>
    /// <param name="loops">True if sounds start over when they end.</param>
    /// <param name="fade">The seconds in which a loop fades in and out.</param>
    /// <param name="resumes">True if a loop that was stopped goes on where it was, unless another one has played since.</param>
    internal SoundLayer(SoundPlayer player, int channels, bool loops = false, float volume = 1, bool music = false, float fade = .1f, bool resumes = false)
    {
        (_player, _loops, _resumes, IsMusic) = (player, loops, resumes, music);
        _channels = [.. Enumerable.Range(0, channels).Select(_ => new SoundChannel(loops ? fade : 0))];
        Volume = volume;
    }

    /// <summary>True if the player's setting for music turns the layer off, not the one for sound.</summary>
    public bool IsMusic { get; }

    /// <summary>The volume from 0 to 1. At 0, sounds go on silently.</summary>
    public float Volume
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            UpdateVolume();
        }
    }

    /// <summary>The name of the sound that was played last, even if it is over.</summary>
    public string? Sound => _sound?.Name;

    /// <summary>True if no sound is playing, whatever the volume.</summary>
    public bool Silent => !Array.Exists(_channels, channel => channel.IsPlaying);

    /// <summary>The position in the newest sound, in seconds.</summary>
    public float Position
    {
        get => (float)_channels[_newestChannel].Position / Qoa.SampleRate;
        set => _channels[_newestChannel].Position = (int)(value * Qoa.SampleRate);
    }

    /// <summary>
    /// Plays a sound on the channel that was used longest ago, in place of the one there. Nothing happens if the name is unknown, if the sound is a loop
    /// that is already playing, or if the same sound has only just started: two together would only be louder.
    /// </summary>
    public void Play(string name) => Play(name, distanceVolume: 1, pan: 0);

    /// <summary>Plays a sound that comes from a place in the world.</summary>
    public void Play(string name, Vector3 place)
    {
        var (distanceVolume, pan) = _player.GetVolumeAndPan(place);
        Play(name, distanceVolume, pan);
    }

    public bool IsPlaying(string name) => Array.Exists(_channels, channel => channel.PlaysBefore(name, int.MaxValue));

    /// <summary>Plays a sound unless it is still playing on this layer, for sounds that can follow each other quickly.</summary>
    public void Ring(string name)
    {
        if (!IsPlaying(name))
            Play(name);
    }

    public void Stop()
    {
        if (!Silent)
            _stoppedAt = _channels[_newestChannel].Position;
        foreach (var channel in _channels)
            channel.Stop();
    }

    internal void UpdateVolume()
    {
        foreach (var channel in _channels)
            channel.Volume = _player.Allows(this) ? Volume : 0;
    }

    internal void Mix(Span<float> mix)
    {
        foreach (var channel in _channels)
            channel.Mix(mix);
    }

    internal void Advance(float seconds)
    {
        foreach (var channel in _channels)
            channel.Advance(seconds);
    }

    void Play(string name, float distanceVolume, float pan)
    {
        if (Array.Exists(_channels, channel => channel.PlaysBefore(name, _loops ? int.MaxValue : MinRepeatGap)) || _player.Find(name) is not var (sound, pitch))
            return;
        int at = _resumes && name == Sound ? _stoppedAt : 0;
        _sound = sound;
        _newestChannel = (_newestChannel + 1) % _channels.Length;
        _channels[_newestChannel].Play(sound, _loops, pitch, distanceVolume, pan, at);
        _player.RaisePlayed(this, name);
    }
}
