namespace Gloamhold;

/// <summary>Notices a machine that can't draw the layers fast enough.</summary>
public sealed class FrameRate
{
    const float Sample = .5f, Least = 28, MostlySlow = .7f; // seconds, frames a second, and the part of all samples
    const float Longest = .25f; // a longer frame loaded something
    const int Fewest = 20; // samples that tell enough

    float _time;
    int _frames, _samples, _slow;

    public bool IsLow => _samples >= Fewest && _slow > MostlySlow * _samples;

    public void Count(float seconds)
    {
        if (seconds > Longest)
            return;
        _time += seconds;
        _frames++;
        if (_time < Sample)
            return;
        _samples++;
        if (_frames < Least * _time)
            _slow++;
        (_time, _frames) = (0, 0);
    }

    public void Forget() => (_time, _frames, _samples, _slow) = (0, 0, 0, 0);
}
