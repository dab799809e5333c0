namespace Gloamhold.Engine;

/// <summary>Plays one sound: decodes it block by block, and applies pitch, pan and fades.</summary>
sealed class SoundVoice
{
    readonly short[] _block = new short[2 * Qoa.BlockLength];

    PackedSound? _sound;
    bool _loops;
    int _nextSample;
    int _decodedBlock = -1; // the index of the decoded block; -1 for none
    float _pitch, _fraction; // source samples for each output sample, and the position between the last two, from 0 to 1
    float _left, _right, _lastLeft, _lastRight;
    float _panLeft, _panRight;
    float _volume, _targetVolume, _volumeStep;
    bool _isEnding; // the sound stops when it has faded out

    /// <summary>True while a sound plays, even at volume 0, unless it is fading out to stop.</summary>
    public bool IsPlaying => _sound is not null && !_isEnding;

    public string? Name => _sound?.Name;

    /// <summary>The current volume, which may still be fading.</summary>
    public float Volume => _volume;

    /// <summary>The position in the sound, in samples.</summary>
    public int Position => _sound is null || _isEnding ? 0 : _nextSample;

    public void Start(PackedSound sound, bool loops, float pitch, float pan, int at = 0)
    {
        (_sound, _loops, _nextSample, _pitch) = (sound, loops, at, pitch);
        (_panLeft, _panRight) = (MathF.Min(1, 1 - pan), MathF.Min(1, 1 + pan));
        (_fraction, _lastLeft, _lastRight, _left, _right) = (1, 0, 0, 0, 0);
        (_decodedBlock, _isEnding, _volume) = (-1, false, 0);
    }

    /// <summary>Plays the sound of another voice, or of this one, from another position.</summary>
    public void PlayFrom(SoundVoice other, int at)
    {
        var (left, right) = (other._panLeft, other._panRight);
        Start(other._sound!, other._loops, other._pitch, 0, Math.Max(0, at)); // no upper limit, because the length is unknown while the sound is loading
        (_panLeft, _panRight) = (left, right);
    }

    public void FadeTo(float volume, float seconds)
    {
        _isEnding = false;
        Fade(volume, seconds);
    }

    /// <summary>Fades out within some seconds and then stops.</summary>
    public void FadeOut(float seconds)
    {
        _isEnding = true;
        Fade(0, seconds);
    }

    /// <summary>Adds the sound to a buffer whose samples alternate between left and right.</summary>
    public void Mix(Span<float> mix)
    {
        if (_sound is { IsLoading: true })
            return;
        for (int i = 0; i < mix.Length && _sound is not null; i += 2)
        {
            _volume += Math.Clamp(_targetVolume - _volume, -_volumeStep, _volumeStep);
            if (_volume == 0 && _isEnding)
            {
                _sound = null;
                return;
            }
            for (; _fraction >= 1 && _sound is not null; _fraction--)
                Unpack();
            mix[i] += _volume * _panLeft * (_lastLeft + _fraction * (_left - _lastLeft));
            mix[i + 1] += _volume * _panRight * (_lastRight + _fraction * (_right - _lastRight));
            _fraction += _pitch;
        }
    }

    /// <summary>Advances the sound without playing it.</summary>
    public void Advance(float seconds)
    {
        _volume = _targetVolume;
        if (_sound is null || _isEnding)
            _sound = null;
        else if (_sound.IsLoading)
            return;
        else if (_nextSample + (long)(seconds * Qoa.SampleRate * _pitch) is var next && (next < _sound.Length || _loops && _sound.Length > 0))
            _nextSample = (int)(next % _sound.Length);
        else
            _sound = null;
    }

    void Fade(float volume, float seconds)
    {
        _targetVolume = volume;
        _volumeStep = seconds > 0 ? MathF.Max(volume, _volume) / (seconds * Qoa.SampleRate) : 1;
    }

    void Unpack()
    {
        (_lastLeft, _lastRight) = (_left, _right);
        if (_nextSample >= _sound!.Length)
        {
            _nextSample = 0;
            if (!_loops || _sound.Length == 0)
            {
                _sound = null;
                return;
            }
        }
        var (block, at) = Math.DivRem(_nextSample, Qoa.BlockLength);
        if (block != _decodedBlock)
            Qoa.Unpack(_sound.Data, _decodedBlock = block, _block);
        (_left, _right) = (_block[2 * at] / 32768f, _block[2 * at + 1] / 32768f);
        _nextSample++;
    }
}
