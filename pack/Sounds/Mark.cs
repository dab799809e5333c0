using System.Text.RegularExpressions;

namespace Gloamhold.Pack;

/// <summary>A sign in a line of music, with its start and length in beats.</summary>
readonly partial record struct Mark(string Text, double Beat, double Beats)
{
    /// <summary>Divides some beats evenly among the marks of a text. A group in brackets shares the time of one mark. Rests are left out.</summary>
    /// <exception cref="FormatException">A bar can't be divided into this number of marks.</exception>
    public static IEnumerable<Mark> Divide(string text, double beat, double beats)
    {
        string[] marks = [.. Sign().Matches(text).Select(match => match.Value)];
        if (marks.Length is not (1 or 2 or 3 or 4 or 6 or 8 or 12 or 16) && marks.Length != 2 * beats) // a 7/8 bar has seven eighths
            throw new FormatException($"{marks.Length} marks share a bar: {text.Trim()}");
        double each = beats / marks.Length;
        for (int i = 0; i < marks.Length; i++)
            if (marks[i] is ['[', .., ']'])
                foreach (var inner in Divide(marks[i][1..^1], beat + i * beats / marks.Length, each))
                    yield return inner;
            else if (marks[i] != ".")
                yield return new Mark(marks[i], beat + i * beats / marks.Length, each);
    }

    [GeneratedRegex(@"\[[^\]]*\]|\S+")]
    private static partial Regex Sign();
}
