namespace Gloamhold.Engine;

/// <summary>Plays one sound: decodes it block by block, and applies pitch, pan and fades.</summary>
sealed class SoundVoice
{
    readonly short[] _block = new short[2 * Qoa.BlockLength];

    PackedSound? _sound;
    bool _loops;
    int _next;
    int _inBlock = -1; // the index of the decoded block; -1 for none
    float _step, _part; // source samples for each output sample, and the position between the last two, from 0 to 1
    float _left, _right, _wasLeft, _wasRight;
    float _panLeft, _panRight;
    float _loud, _wanted, _fade;
    bool _ends; // the sound stops when it has faded out

    /// <summary>True while a sound plays, even at volume 0, unless it is fading out to stop.</summary>
    public bool Plays => _sound is not null && !_ends;

    public string? Name => _sound?.Name;

    /// <summary>The current volume, which may still be fading.</summary>
    public float Loud => _loud;

    /// <summary>The position in the sound, in samples.</summary>
    public int At => _sound is null || _ends ? 0 : _next;

    public void Start(PackedSound sound, bool loops, float pitch, float pan, int at = 0)
    {
        (_sound, _loops, _next, _step) = (sound, loops, at, pitch);
        (_panLeft, _panRight) = (MathF.Min(1, 1 - pan), MathF.Min(1, 1 + pan));
        (_part, _wasLeft, _wasRight, _left, _right) = (1, 0, 0, 0, 0);
        (_inBlock, _ends, _loud) = (-1, false, 0);
    }

    /// <summary>Plays the sound of another voice, or of this one, from another position.</summary>
    public void Follow(SoundVoice other, int at)
    {
        var (left, right) = (other._panLeft, other._panRight);
        Start(other._sound!, other._loops, other._step, 0, Math.Max(0, at)); // no upper limit, because the length is unknown while the sound is loading
        (_panLeft, _panRight) = (left, right);
    }

    /// <summary>Fades to a volume within some seconds.</summary>
    public void Go(float loud, float seconds)
    {
        _ends = false;
        Fade(loud, seconds);
    }

    /// <summary>Fades out within some seconds and then stops.</summary>
    public void End(float seconds)
    {
        _ends = true;
        Fade(0, seconds);
    }

    /// <summary>Adds the sound to a buffer whose samples alternate between left and right.</summary>
    public void Mix(Span<float> mix)
    {
        if (_sound is { IsComing: true })
            return;
        for (int i = 0; i < mix.Length && _sound is not null; i += 2)
        {
            _loud += Math.Clamp(_wanted - _loud, -_fade, _fade);
            if (_loud == 0 && _ends)
            {
                _sound = null;
                return;
            }
            for (; _part >= 1 && _sound is not null; _part--)
                Unpack();
            mix[i] += _loud * _panLeft * (_wasLeft + _part * (_left - _wasLeft));
            mix[i + 1] += _loud * _panRight * (_wasRight + _part * (_right - _wasRight));
            _part += _step;
        }
    }

    /// <summary>Advances the sound without playing it.</summary>
    public void Pass(float seconds)
    {
        _loud = _wanted;
        if (_sound is null || _ends)
            _sound = null;
        else if (_sound.IsComing)
            return;
        else if (_next + (long)(seconds * Qoa.Rate * _step) is var next && (next < _sound.Length || _loops && _sound.Length > 0))
            _next = (int)(next % _sound.Length);
        else
            _sound = null;
    }

    void Fade(float loud, float seconds)
    {
        _wanted = loud;
        _fade = seconds > 0 ? MathF.Max(loud, _loud) / (seconds * Qoa.Rate) : 1;
    }

    void Unpack()
    {
        (_wasLeft, _wasRight) = (_left, _right);
        if (_next >= _sound!.Length)
        {
            _next = 0;
            if (!_loops || _sound.Length == 0)
            {
                _sound = null;
                return;
            }
        }
        var (block, at) = Math.DivRem(_next, Qoa.BlockLength);
        if (block != _inBlock)
            Qoa.Unpack(_sound.Data, _inBlock = block, _block);
        (_left, _right) = (_block[2 * at] / 32768f, _block[2 * at + 1] / 32768f);
        _next++;
    }
}
