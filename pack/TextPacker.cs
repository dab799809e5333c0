/*
 * Pack runs through the lines of all text files and then those of recipes, checks each with
 * FindFault, and writes the good ones in the order of their ids. A faulty or repeated line is
 * reported and left out, so the first line with an id wins.
 */
using System.Text;
using System.Text.RegularExpressions;

namespace Gloamhold.Pack;

/// <summary>
/// Joins assets/texts/*.csv (id,English,Simplified,Traditional,Russian) and the texts that table recipes make into texts.csv.
/// An id is a number that tables or the server use, or a name such as "@settings".
/// </summary>
sealed partial class TextPacker
{
    static readonly string[] _languages = ["English", "Simplified", "Traditional", "Russian"];

    public void Pack(Packing packing, IEnumerable<(Origin Origin, string Text)> recipeTexts)
    {
        // In ordinal order digits come before "@", so numbered texts stand ahead of named ones.
        var rows = new SortedDictionary<string, string>(StringComparer.Ordinal);
        var lines = packing.Files("texts", "*.csv").SelectMany(static file => File.ReadLines(file).Select((text, i) => (Origin: new Origin(file, i + 1), Text: text)));
        foreach (var (origin, text) in lines.Concat(recipeTexts))
        {
            if (text.Length == 0 || text.StartsWith("id,"))
                continue;
            string[] cells = text.Split(',');
            // FindFault has to pass first, as it makes sure that an id without "@" can be parsed.
            // Padding also makes 7 and 007 the same id.
            if (FindFault(cells) is { } fault)
                packing.ReportFault(origin, fault);
            else if (!rows.TryAdd(cells[0].StartsWith('@') ? cells[0] : $"{long.Parse(cells[0]):00000000000000000000}", text)) // leading zeros sort the numbers by value
                packing.ReportFault(origin, $"the id {cells[0]} stands twice");
            // Offered even after a fault, so that references to this id do not add reports of
            // their own.
            packing.Offer("text", cells[0]);
        }
        packing.Add("texts.csv", Encoding.UTF8.GetBytes(string.Join('\n', rows.Values) + "\n"));
    }

    static string? FindFault(string[] cells)
    {
        if (!Name().IsMatch(cells[0]) && !long.TryParse(cells[0], out _))
            return $"the id \"{cells[0]}\" is neither a number nor a name such as @settings";
        // Must precede the loop, which relies on an id and four texts being there.
        if (cells.Length != 1 + _languages.Length)
            return $"has {cells.Length - 1} texts instead of {_languages.Length}; inside a text \"~\" stands for a comma";
        for (int i = 0; i < _languages.Length; i++)
            if (string.IsNullOrWhiteSpace(cells[i + 1]))
                return $"{_languages[i]} is empty";
            else if (ListMarks(cells[i + 1]) is var marks && marks != ListMarks(cells[1]))
                return $"{_languages[i]} has the marks {marks} where English has {ListMarks(cells[1])}";
        return null;
    }

    /// <summary>
    /// Sorting lets a translation move its marks but not drop or add any: "{0} of {1}" and "{1}:
    /// {0}" both give "[{0} {1}]".
    /// </summary>
    static string ListMarks(string text) => "[" + string.Join(' ', PlaceholderOrTag().Matches(text).Select(m => m.Value).Order(StringComparer.Ordinal)) + "]";

    [GeneratedRegex("^@[a-z][a-zA-Z0-9]*$")]
    private static partial Regex Name();

    [GeneratedRegex(@"\{\d+\}|<[^>]*>")]
    private static partial Regex PlaceholderOrTag();
}
