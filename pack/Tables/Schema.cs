using System.Text.RegularExpressions;

namespace Gloamhold.Pack;

/// <summary>The columns and rules of all tables, and the names that stand for numbers, from assets/tables/schema. See docs/tables.md.</summary>
sealed partial class Schema
{
    public Dictionary<string, TableShape> Tables { get; } = [];

    /// <summary>The numbers of names by kind: with "names slot helmet armour", a cell of the type "slot" can say "armour" for 1.</summary>
    public Dictionary<string, Dictionary<string, int>> Names { get; } = [];

    /// <summary>Types of cells that refer to one of several tables: with "either loot item droptablegroup", "loot" refers to one of these two.</summary>
    public Dictionary<string, string[]> AlternativeTables { get; } = [];

    /// <summary>Reads all schema files: first the names, because any table may use them.</summary>
    public void Read(IReadOnlyList<(string File, string[] Lines)> files, Action<string, int, string> fault)
    {
        foreach (var (file, lines) in files)
            foreach (var (i, line) in lines.Index())
                if (Words(line) is ["names", var kind, .. var names])
                    ReadNames(kind, names, what => fault(file, i + 1, what));
        foreach (var (file, lines) in files)
            ReadTables(lines, (line, what) => fault(file, line, what));
    }

    void ReadTables(string[] lines, Action<int, string> fault)
    {
        var remaining = new Queue<(int Line, int Indent, string[] Words)>(lines.Index()
            .Select(line => (line.Index + 1, line.Item.Length - line.Item.TrimStart().Length, Words(line.Item)))
            .Where(line => line.Item3.Length > 0));
        while (remaining.TryDequeue(out var top))
            try
            {
                var table = top.Indent == 0 ? ReadTopLine(top.Words) : throw new TableFault("stands under no table");
                table?.Columns.AddRange(ReadColumns(remaining, outerIndent: 0, fault));
            }
            catch (Exception problem) when (problem is TableFault or FormatException)
            {
                fault(top.Line, problem.Message);
            }
    }

    /// <summary>Reads the columns that are indented deeper than <paramref name="outerIndent"/>. Those below "5x" are repeated five times, with a number behind their names.</summary>
    List<Column> ReadColumns(Queue<(int Line, int Indent, string[] Words)> remaining, int outerIndent, Action<int, string> fault)
    {
        var columns = new List<Column>();
        while (remaining.TryPeek(out var line) && line.Indent > outerIndent)
        {
            remaining.Dequeue();
            try
            {
                if (line.Words is ["like", var other])
                    columns.AddRange(Tables.GetValueOrDefault(other)?.Columns ?? throw new TableFault($"there is no table {other} before this one"));
                else if (line.Words is [var word] && Repeat().Match(word) is { Success: true } repeat)
                {
                    var group = ReadColumns(remaining, line.Indent, fault);
                    for (int n = 1; n <= int.Parse(repeat.Groups[1].Value); n++)
                        columns.AddRange(group.Select(column => column with { Name = AddNumber(column.Name, n) }));
                }
                else
                    columns.Add(ReadColumn(line.Words));
            }
            catch (Exception problem) when (problem is TableFault or FormatException)
            {
                fault(line.Line, problem.Message);
            }
        }
        return columns;
    }

    // Returns "day2" for "day", and "day2.7" for "day7", which comes from a group within the group.
    static string AddNumber(string name, int number)
    {
        string word = name.TrimEnd('0', '1', '2', '3', '4', '5', '6', '7', '8', '9', '.');
        return word.Length == name.Length ? $"{name}{number}" : $"{word}{number}.{name[word.Length..]}";
    }

    TableShape? ReadTopLine(string[] words)
    {
        if (words[0] is "names")
            return null;
        if (words is ["either", var kind, .. var tables])
        {
            AlternativeTables[kind] = tables;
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
                    table.GaplessColumn = rules[++i];
                    break;
                case "known":
                    table.IdsWithoutRow = TableShape.ReadRange(rules[++i]);
                    break;
                case "used":
                    table.NeedsReferences = true;
                    break;
                case "down":
                    table.IsSingleRecord = true;
                    break;
                case "listed":
                    table.KeepsWrittenOrder = true;
                    break;
                default:
                    throw new TableFault($"there is no rule \"{rules[i]}\"");
            }
        return Tables.TryAdd(title, table) ? table : throw new TableFault($"there are two tables {title}");
    }

    void ReadNames(string kind, string[] names, Action<string> fault)
    {
        var values = new Dictionary<string, int>();
        int next = 0;
        foreach (string name in names)
            if (int.TryParse(name, out int number)) // a number in the list is the value of the next name
                next = number;
            else if (!values.TryAdd(name, next++))
                fault($"\"{name}\" stands twice");
        if (!Names.TryAdd(kind, values))
            fault($"there are two lists of {kind} names");
    }

    Column ReadColumn(string[] words)
    {
        if (words.Length < 2)
            throw new TableFault("a column has a name and a type");
        if (words[1] == "attributes")
            return new(words[0], new("word"), "", null) { AttributeNames = [.. Names["attribute"].Keys] };
        var type = new CellType(words[1]);
        string? defaultText = type.EmptyIsZero ? "0" : "";
        (double, double)? range = null;
        foreach (string word in words[2..])
            if (word == "!")
                defaultText = null;
            else if (word.StartsWith('='))
                defaultText = word[1..];
            else
                range = TableShape.ReadRange(word);
        return new(words[0], type, defaultText, range);
    }

    /// <summary>Returns a line without its comment, which starts with a separate #. A # within a word starts none.</summary>
    public static string WithoutComment(string line) => Note().Replace(line, "");

    static string[] Words(string line) => WithoutComment(line).Split(' ', StringSplitOptions.RemoveEmptyEntries);

    [GeneratedRegex(@"(^|\s+)#(\s.*|$)")]
    private static partial Regex Note();

    [GeneratedRegex(@"^(\d+)x$")]
    private static partial Regex Repeat();
}
