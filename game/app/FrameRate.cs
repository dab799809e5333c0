namespace Gloamhold;

/// <summary>Measures the frames per second, and detects a machine that is too slow for the layers.</summary>
public sealed class FrameRate
{
    const float Sample = .5f, Least = 28, MostlySlow = .7f; // seconds, frames per second, and a share of all samples
    const float Longest = .25f; // seconds; a longer frame has only loaded something, unless the frame before was as long
    const int Fewest = 2; // a single slow sample may be chance

    float _time;
    int _frames, _samples, _slow;
    bool _long;

    /// <summary>The frames per second in the last half second.</summary>
    public float Now { get; private set; }

    /// <summary>True if the player has already been asked to lower the picture quality. He is asked only once.</summary>
    public bool Told { get; set; }

    public bool IsLow => !Told && _samples >= Fewest && _slow > MostlySlow * _samples;

    /// <summary>Deletes all samples. Called after a change of settings, because the game may be fast enough now.</summary>
    public void Forget() => (_samples, _slow) = (0, 0);

    /// <param name="seconds">The duration of the frame.</param>
    /// <param name="onLayer">True if the frame has shown a layer. Only these frames can show that the machine is too slow.</param>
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
