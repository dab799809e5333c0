/*
 * Finds the text behind a portrait by following names from model to model. The constructor files
 * colours and models under their names in one table; CollectText searches it breadth first from
 * the given names.
 */
using System.Text;
using System.Text.RegularExpressions;

namespace Gloamhold.Pack;

/// <summary>Collects the text that a model's looks depend on: its own, that of the models it names, and the colours in them.</summary>
sealed partial class PortraitSources
{
    readonly Dictionary<string, string> _textsByName = [];

    public PortraitSources(string palette, IEnumerable<ModelText> models)
    {
        foreach (Match colour in Colour().Matches(palette))
            _textsByName[colour.Groups[1].Value] = colour.Value;
        // Appends, so a model that shares its name with a colour or another model keeps both
        // texts.
        foreach (var model in models)
            _textsByName[model.Name] = _textsByName.GetValueOrDefault(model.Name) + model.Text;
    }

    public string CollectText(params ReadOnlySpan<string> models)
    {
        var seen = new HashSet<string>([.. models]);
        var source = new StringBuilder();
        for (var next = new Queue<string>(seen); next.TryDequeue(out string? name);)
            if (_textsByName.TryGetValue(name, out string? text))
            {
                source.Append(text);
                // A word is queued only when first seen, so models that name each other cannot
                // loop.
                foreach (var match in Word().EnumerateMatches(text))
                    if (text.Substring(match.Index, match.Length) is var word && _textsByName.ContainsKey(word) && seen.Add(word))
                        next.Enqueue(word);
            }
        return source.ToString();
    }

    /// <summary>
    /// In "red a0b1c2/x" the name is "red" and the whole match is stored.
    /// </summary>
    [GeneratedRegex(@"\b([a-z]\w*) [0-9a-f]{6}\b\S*")]
    private static partial Regex Colour();

    [GeneratedRegex(@"[a-z]\w*")]
    private static partial Regex Word();
}
