namespace Gloamhold.Engine;

/// <summary>Plays one sound at a time. The one before fades out under the new one, so that nothing clicks. Used by the game's thread and the sound thread.</summary>
/// <param name="fade">The seconds in which sounds fade in and out. At 0 they start at once.</param>
sealed class SoundChannel(float fade)
{
    const float Quick = .005f, Soft = .1f; // seconds of a fade

    readonly Lock _door = new();
    SoundVoice _voice = new(), _last = new();
    float _loud;
    float _near = 1; // the share of the volume that is left at the sound's distance

    public bool Plays
    {
        get
        {
            lock (_door)
                return _voice.Plays;
        }
    }

    /// <summary>The position in the sound, in samples.</summary>
    public int At
    {
        get
        {
            lock (_door)
                return _voice.At;
        }
        set
        {
            lock (_door)
                if (_voice.Plays)
                    Jump(value);
        }
    }

    /// <summary>The volume from 0 to 1. Changes are quick but smooth.</summary>
    public float Loud
    {
        set
        {
            lock (_door)
            {
                _loud = value;
                if (_voice.Plays)
                    _voice.Go(_loud * _near, Soft);
            }
        }
    }

    /// <summary>Returns true if the channel plays this sound and hasn't reached the given sample yet.</summary>
    public bool Begins(string name, int farthest)
    {
        lock (_door)
            return _voice.Plays && _voice.Name == name && _voice.At < farthest;
    }

    /// <param name="near">The share of the volume that is left at the sound's distance.</param>
    /// <param name="pan">From -1 (left) to 1 (right).</param>
    /// <param name="at">The sample to start with.</param>
    public void Play(PackedSound sound, bool loops, float pitch, float near, float pan, int at)
    {
        lock (_door)
        {
            MakeRoom();
            _near = near;
            _voice.Start(sound, loops, pitch, pan, at);
            _voice.Go(_loud * near, fade);
        }
    }

    public void Stop()
    {
        lock (_door)
            _voice.End(MathF.Max(fade, Soft));
    }

    public void Mix(Span<float> mix)
    {
        lock (_door)
        {
            _last.Mix(mix);
            _voice.Mix(mix);
        }
    }

    public void Pass(float seconds)
    {
        lock (_door)
        {
            _last.Pass(seconds);
            _voice.Pass(seconds);
        }
    }

    void Jump(int at)
    {
        var playing = _voice;
        MakeRoom();
        _voice.Follow(playing, at);
        _voice.Go(_loud * _near, fade);
    }

    /// <summary>Frees a voice for a new sound: the quieter one, which stops at once. The louder one fades out.</summary>
    void MakeRoom()
    {
        if (_voice.Loud >= _last.Loud)
            (_voice, _last) = (_last, _voice);
        _last.End(MathF.Max(fade, Quick));
    }
}
