using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>Reads a line of a text asset word by word. Errors contain the line number.</summary>
ref struct WordReader(ReadOnlySpan<char> text, int line)
{
    ReadOnlySpan<char> _rest = text.Trim();

    /// <summary>Returns all lines with content, without their comments. An indented line belongs to the last line without indentation.</summary>
    public static IEnumerable<(int Line, bool Indented, string Text)> LinesOf(string text)
    {
        int line = 0;
        foreach (string whole in text.Split('\n'))
        {
            line++;
            int comment = whole.IndexOf('#');
            string content = (comment < 0 ? whole : whole[..comment]).TrimEnd();
            if (content.Length > 0)
                yield return (line, char.IsWhiteSpace(content[0]), content);
        }
    }

    public readonly bool HasMore => !_rest.IsEmpty;

    public ReadOnlySpan<char> NextWord()
    {
        if (_rest.IsEmpty)
            throw Fault("the line ends too early");
        int end = _rest.IndexOfAny(' ', '\t');
        var word = end < 0 ? _rest : _rest[..end];
        _rest = end < 0 ? [] : _rest[end..].TrimStart();
        return word;
    }

    public float Number() => Read(NextWord());

    public Vector3 Vector() => new(Number(), Number(), Number());

    /// <summary>Reads a number or a range: "2" or "2..4".</summary>
    public NumberRange NumberRange()
    {
        var word = NextWord();
        int dots = word.IndexOf("..");
        return dots < 0 ? new(Read(word), Read(word)) : new(Read(word[..dots]), Read(word[(dots + 2)..]));
    }

    public Colour Colour() => Read(NextWord(), out Colour colour) ? colour : throw Fault("a colour is wrong");

    /// <summary>Reads one or more colours: "FFFFFF,FFD060".</summary>
    public Colour[] Colours()
    {
        string[] parts = NextWord().ToString().Split(',');
        var colours = new Colour[parts.Length];
        for (int i = 0; i < parts.Length; i++)
            if (!Read(parts[i], out colours[i]))
                throw Fault($"\"{parts[i]}\" is no colour");
        return colours;
    }

    public readonly TextFault Fault(string what) => new(line, what);

    static bool Read(ReadOnlySpan<char> word, out Colour colour) => Engine.Colour.TryParse(word, out colour);

    readonly float Read(ReadOnlySpan<char> word) => AssetNumber.TryRead(word, out float number) ? number : throw Fault($"\"{word}\" is no number");
}
