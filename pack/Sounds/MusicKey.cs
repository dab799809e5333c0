namespace Gloamhold.Pack;

/// <summary>A musical key: its root note and its scale.</summary>
sealed class MusicKey
{
    static readonly int[] _major = [0, 2, 4, 5, 7, 9, 11];
    static readonly string[] _scales = ["major", "dorian", "phrygian", "lydian", "mixolydian", "minor"]; // each starts one step higher in the major scale

    readonly int _rootNote, _scaleStart;

    /// <summary>Reads a key such as "Eb,minor".</summary>
    public MusicKey(string text)
    {
        string[] parts = text.Split(',');
        _scaleStart = parts.Length == 2 ? Array.IndexOf(_scales, parts[1]) : -1;
        int note = parts[0].Length > 0 ? "C D EF G A B".IndexOf(parts[0][0]) : -1;
        if (_scaleStart < 0 || note < 0 || parts[0][1..] is not ("" or "b" or "#"))
            throw new FormatException();
        _rootNote = 60 + note + (parts[0].EndsWith('b') ? -1 : parts[0].EndsWith('#') ? 1 : 0);
    }

    /// <summary>Returns the MIDI number of a step such as "3", "#4" or "b7", shifted by some steps of the scale.</summary>
    public int Pitch(string step, int shift = 0)
    {
        const int Octaves = 10; // added before the division and subtracted after it, to keep the sum above zero
        int at = _scaleStart + step[^1] - '1' + shift + 7 * Octaves;
        int sharp = step[0] == '#' ? 1 : step[0] == 'b' ? -1 : 0;
        return _rootNote + _major[at % 7] - _major[_scaleStart] + 12 * (at / 7 - Octaves) + sharp;
    }
}
