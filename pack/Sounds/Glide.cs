namespace Gloamhold.Pack;

/// <summary>A value that moves evenly through its points while a sound lasts: "900>300>250", notes "a4>e5", or multiples of the pitch "x6>x2".</summary>
sealed class Glide(string text)
{
    readonly float[] _points = [.. text.Split('>').Select(ReadPoint)];

    public bool IsRelativeToPitch { get; } = text.StartsWith('x');

    /// <summary>Returns the value at a moment of the sound, from 0 to 1. Positive values move by equal ratios, as pitch is heard.</summary>
    public float At(float way)
    {
        float place = Math.Clamp(way, 0, 1) * (_points.Length - 1);
        float part = place - (int)place;
        float from = _points[(int)place], to = _points[(int)MathF.Ceiling(place)];
        if (from == to)
            return from;
        return from > 0 && to > 0 ? from * MathF.Pow(to / from, part) : from + (to - from) * part;
    }

    /// <summary>Reads a number, or the pitch of a note in Hz: "440" or "a4".</summary>
    public static float ReadPoint(string text)
    {
        int step = text.Length > 0 ? "c d ef g a b".IndexOf(text[0]) : throw new FormatException();
        if (step < 0)
            return Settings.ParseNumber(text.TrimStart('x'));
        bool sharp = text.Length == 3 && text[1] == '#';
        if (text.Length != (sharp ? 3 : 2) || !char.IsDigit(text[^1]))
            throw new FormatException();
        return 440 * MathF.Pow(2, (step + (sharp ? 1 : 0) - 9) / 12f + text[^1] - '4');
    }
}
