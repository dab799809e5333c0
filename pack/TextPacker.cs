using System.Text;
using System.Text.RegularExpressions;

namespace Gloamhold.Pack;

/// <summary>Joins assets/texts/*.csv (id,English,Simplified,Traditional,Russian) into texts.csv, lowest id first.</summary>
sealed partial class TextPacker : IPacker
{
    const string FoundByWording = "恭喜获得"; // the game looks this one up by its wording, so it must not stand twice

    static readonly string[] _languages = ["English", "Simplified", "Traditional", "Russian"];

    public void Pack(Packing packing)
    {
        var rows = new SortedDictionary<long, string>();
        bool found = false;
        foreach (string file in packing.Files("texts", "*.csv"))
        {
            string[] lines = File.ReadAllLines(file);
            for (int i = 0; i < lines.Length; i++)
            {
                if (lines[i].Length == 0 || lines[i].StartsWith("id,"))
                    continue;
                string[] cells = lines[i].Split(',');
                if (Fault(cells) is { } fault)
                    packing.Fault(file, i + 1, fault);
                else if (!rows.TryAdd(long.Parse(cells[0]), lines[i]))
                    packing.Fault(file, i + 1, $"the id {cells[0]} stands twice");
                else if (cells[2] == FoundByWording && found)
                    packing.Fault(file, i + 1, $"{FoundByWording} stands twice");
                found |= cells.ElementAtOrDefault(2) == FoundByWording;
                packing.Offer("text", cells[0]);
            }
        }
        packing.Add("texts.csv", Encoding.UTF8.GetBytes(string.Join('\n', rows.Values) + "\n"));
    }

    static string? Fault(string[] cells)
    {
        if (!long.TryParse(cells[0], out _))
            return $"the id \"{cells[0]}\" is no number";
        if (cells.Length != 1 + _languages.Length)
            return $"has {cells.Length - 1} texts instead of {_languages.Length}; inside a text \"~\" stands for a comma";
        for (int i = 0; i < _languages.Length; i++)
            if (string.IsNullOrWhiteSpace(cells[i + 1]))
                return $"{_languages[i]} is empty";
            else if (Marks(cells[i + 1]) is var marks && marks != Marks(cells[1]))
                return $"{_languages[i]} has the marks {marks} where English has {Marks(cells[1])}";
        return null;
    }

    static string Marks(string text) => "[" + string.Join(' ', Mark().Matches(text).Select(m => m.Value).Order(StringComparer.Ordinal)) + "]";

    [GeneratedRegex(@"\{\d+\}|<[^>]*>")]
    private static partial Regex Mark();
}
