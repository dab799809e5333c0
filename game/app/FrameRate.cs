namespace Gloamhold;

/// <summary>Measures the frames per second, and detects a machine that is too slow for the layers.</summary>
public sealed class FrameRate
{
    const float SampleSeconds = .5f, LowestGoodRate = 28, MaxSlowShare = .7f; // seconds, frames per second, and a share of all samples
    const float LongestFrame = .25f; // seconds; a longer frame has only loaded something, unless the frame before was as long
    const int MinSamples = 2; // a single slow sample may be chance

    float _time;
    int _frames, _samples, _slowSamples;
    bool _wasLong;

    /// <summary>The frames per second in the last half second.</summary>
    public float Now { get; private set; }

    /// <summary>True if the player has already been asked to lower the picture quality. He is asked only once.</summary>
    public bool HasAskedPlayer { get; set; }

    public bool IsLow => !HasAskedPlayer && _samples >= MinSamples && _slowSamples > MaxSlowShare * _samples;

    /// <summary>Deletes all samples. Called after a change of settings, because the game may be fast enough now.</summary>
    public void Reset() => (_samples, _slowSamples) = (0, 0);

    /// <param name="seconds">The duration of the frame.</param>
    /// <param name="onLayer">True if the frame has shown a layer. Only these frames can show that the machine is too slow.</param>
    public void Count(float seconds, bool onLayer)
    {
        bool loads = seconds > LongestFrame && !_wasLong;
        _wasLong = seconds > LongestFrame;
        if (loads)
            return;
        _time += seconds;
        _frames++;
        if (_time < SampleSeconds)
            return;
        Now = _frames / _time;
        if (onLayer)
            _samples++;
        if (onLayer && Now < LowestGoodRate)
            _slowSamples++;
        (_time, _frames) = (0, 0);
    }
}
