namespace Gloamhold.Pack;

/// <summary>Random numbers from -1 to 1. The same name always gives the same numbers, so that a sound never changes by itself.</summary>
sealed class Noise(string name)
{
    uint _state = name.Aggregate(2166136261, (state, letter) => (state ^ letter) * 16777619) | 1;

    public float Next()
    {
        _state ^= _state << 13;
        _state ^= _state >> 17;
        _state ^= _state << 5;
        return (int)_state * (1 / 2147483648f);
    }
}
