namespace Gloamhold.Engine;

/// <summary>Plays one sound at a time. The one before fades out under the new one, so that nothing clicks. Used by the game's thread and the sound thread.</summary>
/// <param name="fade">The seconds in which sounds fade in and out. At 0 they start at once.</param>
sealed class SoundChannel(float fade)
{
    const float QuickFade = .005f, SoftFade = .1f; // seconds of a fade

    readonly Lock _lock = new();
    SoundVoice _voice = new(), _fadingVoice = new();
    float _volume;
    float _distanceVolume = 1; // the share of the volume that is left at the sound's distance

    public bool IsPlaying
    {
        get
        {
            lock (_lock)
                return _voice.IsPlaying;
        }
    }

    /// <summary>The position in the sound, in samples.</summary>
    public int Position
    {
        get
        {
            lock (_lock)
                return _voice.Position;
        }
        set
        {
            lock (_lock)
                if (_voice.IsPlaying)
                    Jump(value);
        }
    }

    /// <summary>The volume from 0 to 1. Changes are quick but smooth.</summary>
    public float Volume
    {
        set
        {
            lock (_lock)
            {
                _volume = value;
                if (_voice.IsPlaying)
                    _voice.FadeTo(_volume * _distanceVolume, SoftFade);
            }
        }
    }

    /// <summary>Returns true if the channel plays this sound and hasn't reached the given sample yet.</summary>
    public bool PlaysBefore(string name, int endSample)
    {
        lock (_lock)
            return _voice.IsPlaying && _voice.Name == name && _voice.Position < endSample;
    }

    /// <param name="distanceVolume">The share of the volume that is left at the sound's distance.</param>
    /// <param name="pan">From -1 (left) to 1 (right).</param>
    /// <param name="at">The sample to start with.</param>
    public void Play(PackedSound sound, bool loops, float pitch, float distanceVolume, float pan, int at)
    {
        lock (_lock)
        {
            FreeVoice();
            _distanceVolume = distanceVolume;
            _voice.Start(sound, loops, pitch, pan, at);
            _voice.FadeTo(_volume * distanceVolume, fade);
        }
    }

    public void Stop()
    {
        lock (_lock)
            _voice.FadeOut(MathF.Max(fade, SoftFade));
    }

    public void Mix(Span<float> mix)
    {
        lock (_lock)
        {
            _fadingVoice.Mix(mix);
            _voice.Mix(mix);
        }
    }

    public void Advance(float seconds)
    {
        lock (_lock)
        {
            _fadingVoice.Advance(seconds);
            _voice.Advance(seconds);
        }
    }

    void Jump(int at)
    {
        var playing = _voice;
        FreeVoice();
        _voice.PlayFrom(playing, at);
        _voice.FadeTo(_volume * _distanceVolume, fade);
    }

    /// <summary>Frees a voice for a new sound: the quieter one, which stops at once. The louder one fades out.</summary>
    void FreeVoice()
    {
        if (_voice.Volume >= _fadingVoice.Volume)
            (_voice, _fadingVoice) = (_fadingVoice, _voice);
        _fadingVoice.FadeOut(MathF.Max(fade, QuickFade));
    }
}
