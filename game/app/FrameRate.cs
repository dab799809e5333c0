namespace Gloamhold;

/// <summary>How fast the game is drawn. Notices a machine that can't draw the layers fast enough.</summary>
public sealed class FrameRate
{
    const float Sample = .5f, Least = 28, MostlySlow = .7f; // seconds, frames a second, and the part of all samples
    const float Longest = .25f; // a longer frame loaded something, unless all are so long
    const int Fewest = 2; // samples: a single one may be chance

    float _time;
    int _frames, _samples, _slow;
    bool _long;

    /// <summary>Frames a second, lately.</summary>
    public float Now { get; private set; }

    /// <summary>The player has been asked about it. Once is enough.</summary>
    public bool Told { get; set; }

    public bool IsLow => !Told && _samples >= Fewest && _slow > MostlySlow * _samples;

    /// <summary>The player has changed a setting: what was slow before may be fast now.</summary>
    public void Forget() => (_samples, _slow) = (0, 0);

    /// <param name="seconds">How long a frame took.</param>
    /// <param name="onLayer">It showed a layer.</param>
    public void Count(float seconds, bool onLayer)
    {
        bool loads = seconds > Longest && !_long;
        _long = seconds > Longest;
        if (loads)
            return;
        _time += seconds;
        _frames++;
        if (_time < Sample)
            return;
        Now = _frames / _time;
        if (onLayer)
            _samples++;
        if (onLayer && Now < Least)
            _slow++;
        (_time, _frames) = (0, 0);
    }
}
