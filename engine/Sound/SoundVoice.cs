namespace Gloamhold.Engine;

/// <summary>One sound on its way out: unpacked piece by piece, bent in pitch, placed between left and right, faded in and out.</summary>
sealed class SoundVoice
{
    readonly short[] _block = new short[2 * Qoa.BlockLength];

    PackedSound? _sound;
    bool _loops;
    int _next; // the sample that is unpacked next
    int _inBlock = -1; // the block that is unpacked now
    float _step, _part; // samples a step, and how far we are between the last two
    float _left, _right, _wasLeft, _wasRight;
    float _panLeft, _panRight;
    float _loud, _wanted, _fade;
    bool _ends; // it fades away for good

    /// <summary>It plays, even if at no volume.</summary>
    public bool Plays => _sound is not null && !_ends;

    public string? Name => _sound?.Name;

    /// <summary>The volume that it has now.</summary>
    public float Loud => _loud;

    /// <summary>The place in samples.</summary>
    public int At => _sound is null || _ends ? 0 : _next;

    public void Start(PackedSound sound, bool loops, float pitch, float pan, int at = 0)
    {
        (_sound, _loops, _next, _step) = (sound, loops, at, pitch);
        (_panLeft, _panRight) = (MathF.Min(1, 1 - pan), MathF.Min(1, 1 + pan));
        (_part, _wasLeft, _wasRight, _left, _right) = (1, 0, 0, 0, 0);
        (_inBlock, _ends, _loud) = (-1, false, 0);
    }

    /// <summary>Plays what another voice plays, or itself, from another place.</summary>
    public void Follow(SoundVoice other, int at)
    {
        var (left, right) = (other._panLeft, other._panRight);
        Start(other._sound!, other._loops, other._step, 0, Math.Max(0, at)); // how long it is isn't known before it has come
        (_panLeft, _panRight) = (left, right);
    }

    /// <summary>Goes to a volume within some seconds.</summary>
    public void Go(float loud, float seconds)
    {
        _ends = false;
        Fade(loud, seconds);
    }

    /// <summary>Fades away for good.</summary>
    public void End(float seconds)
    {
        _ends = true;
        Fade(0, seconds);
    }

    /// <summary>Adds its sound to a mix of left and right in turn.</summary>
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

    /// <summary>Lets time pass without a sound.</summary>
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
