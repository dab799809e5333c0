using System.Text.RegularExpressions;

namespace Gloamhold.Pack;

/// <summary>Reads the shapes of all tables, and the names that stand for numbers, from assets/tables/schema.</summary>
/// <remarks>See docs/tables.md.</remarks>
sealed partial class Schema
{
    public Dictionary<string, TableShape> Tables { get; } = [];

    /// <summary>"names slot helmet armour" lets cells of the kind "slot" say "armour" for 1.</summary>
    public Dictionary<string, Dictionary<string, int>> Names { get; } = [];

    public void Read(string[] lines, Action<int, string> fault)
    {
        TableShape? table = null;
        (int Times, int Indent, List<Column> Columns)? group = null;
        for (int i = 0; i <= lines.Length; i++)
        {
            string line = i < lines.Length ? Comment().Replace(lines[i], "") : "end";
            string[] words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (words.Length == 0)
                continue;
            int indent = line.Length - line.TrimStart().Length;
            if (group is var (times, inner, columns) && indent <= inner)
            {
                for (int n = 1; n <= times; n++)
                    table!.Columns.AddRange(columns.Select(column => column with { Name = column.Name + n }));
                group = null;
            }
            if (i == lines.Length)
                break;
            try
            {
                if (indent > 0 && table is null)
                    throw new TableFault("stands under no table");
                if (indent == 0)
                    table = Top(words);
                else if (words is [var repeat] && Repeat().Match(repeat) is { Success: true } match)
                    group = (int.Parse(match.Groups[1].Value), indent, []);
                else
                    (group?.Columns ?? table!.Columns).Add(ReadColumn(words));
            }
            catch (Exception problem) when (problem is TableFault or FormatException)
            {
                fault(i + 1, problem.Message);
            }
        }
    }

    TableShape? Top(string[] words)
    {
        if (words is ["names", var kind, .. var names])
        {
            var values = Names[kind] = [];
            int next = 0;
            foreach (string name in names)
                if (int.TryParse(name, out int number))
                    next = number;
                else
                    values[name] = next++;
            return null;
        }
        if (words is not ["table", var title, .. var rules])
            throw new TableFault("is neither a table nor names");
        var table = new TableShape(title);
        for (int i = 0; i < rules.Length; i++)
            switch (rules[i])
            {
                case "key":
                    table.Key.AddRange(rules[++i].Split('+'));
                    break;
                case "steps":
                    table.Steps = rules[++i];
                    break;
                case "known":
                    table.Known = TableShape.Range(rules[++i]);
                    break;
                case "used":
                    table.Used = true;
                    break;
                case "down":
                    table.Down = true;
                    break;
                default:
                    throw new TableFault($"there is no rule \"{rules[i]}\"");
            }
        return Tables.TryAdd(title, table) ? table : throw new TableFault($"there are two tables {title}");
    }

    Column ReadColumn(string[] words)
    {
        if (words.Length < 2)
            throw new TableFault("a column has a name and a type");
        if (words[1] == "attributes")
            return new(words[0], new("word"), "", null) { Spread = [.. Names["attribute"].Keys] };
        var type = new CellType(words[1]);
        string? missing = type.IsNumber ? "0" : "";
        (double, double)? range = null;
        foreach (string word in words[2..])
            if (word == "!")
                missing = null;
            else if (word.StartsWith('='))
                missing = word[1..];
            else
                range = TableShape.Range(word);
        return new(words[0], type, missing, range);
    }

    [GeneratedRegex(@"(^|\s+)#(\s.*|$)")]
    private static partial Regex Comment();

    [GeneratedRegex(@"^(\d+)x$")]
    private static partial Regex Repeat();
}
