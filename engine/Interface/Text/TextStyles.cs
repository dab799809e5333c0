namespace Gloamhold.Engine;

/// <summary>The text styles by name, as assets/interface/styles.txt lists them.</summary>
public sealed class TextStyles
{
    readonly Dictionary<string, TextStyle> _styles = [];

    public IEnumerable<string> Names => _styles.Keys;

    /// <summary>The style with this name, or "body" if it is missing.</summary>
    public TextStyle this[string name]
    {
        get
        {
            if (_styles.TryGetValue(name, out var style))
                return style;
            Log.Warn($"There is no text style \"{name}\"");
            return _styles[name] = _styles["body"];
        }
    }

    /// <summary>Reads a list with one style per line and the columns name, face, size, top, bottom, outline, ink and drop.</summary>
    /// <exception cref="FormatException">A line is wrong; the message names it.</exception>
    public static TextStyles Read(string text)
    {
        var styles = new TextStyles();
        int number = 0;
        foreach (string line in text.Split('\n'))
        {
            number++;
            string[] words = line.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
            if (words.Length == 0 || words[0][0] == '#')
                continue;
            if (words.Length != 8 || words[1] is not ("text" or "title")
                || !AssetNumber.TryRead(words[2], out float size) || !AssetNumber.TryRead(words[5], out float outline) || !AssetNumber.TryRead(words[7], out float drop)
                || !Colour.TryParse(words[3], out var top) || !Colour.TryParse(words[4], out var bottom) || !Colour.TryParse(words[6], out var ink))
                throw new FormatException($"Line {number} of the text styles is not \"name text|title size top bottom outline ink drop\": {line.Trim()}");
            styles._styles[words[0]] = new(words[0], words[1] == "title", size, top, bottom, outline, ink, drop);
        }
        if (!styles._styles.ContainsKey("body"))
            throw new FormatException("The text styles lack \"body\", which stands in for others");
        return styles;
    }
}
