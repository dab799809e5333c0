/*
 * Compiles a recipe into nested steps and then runs them to add rows and texts to the table book.
 * ReadBlock turns all lines of one depth into a step, with ReadLine and ReadRow reading the lines
 * nested below theirs, so the whole recipe is read before anything runs. Values travel in the
 * Scope that each step takes and returns: a "let" passes on a larger one, the other steps return
 * what they were given. A fault in reading or running is reported with its line, and the work goes
 * on with the next step.
 */
using System.Text.RegularExpressions;

namespace Gloamhold.Pack;

/// <summary>
/// Makes many table rows from a few lines, nested by indentation: "for x in list", "for n in 1 to 9", "when formula", "let name = formula",
/// "row table" with a column a line, "text id English | Simplified | Traditional | Russian".
/// </summary>
sealed partial class RowRecipe
{
    /// <summary>Runs a line of the recipe, and returns the scope for the lines after it.</summary>
    delegate Scope Step(Scope scope);

    readonly string _file;
    readonly TableBook _book;
    readonly List<(int Line, int Indent, string Text)> _lines = [];
    readonly HashSet<int> _faultyLines = [];
    /// <summary>
    /// The next line to read, shared by ReadBlock and ReadRow. A nested block moves it past its own
    /// lines, so the outer block goes on behind them.
    /// </summary>
    int _lineIndex;

    RowRecipe(string file, string[] lines, TableBook book)
    {
        (_file, _book) = (file, book);
        // Blank lines and comments are dropped here, so they can't end a block. The indentation
        // counts characters, so a tab counts as one.
        for (int i = 0; i < lines.Length; i++)
            if (Schema.WithoutComment(lines[i]) is var line && !string.IsNullOrWhiteSpace(line))
                _lines.Add((i + 1, line.Length - line.TrimStart().Length, line.Trim()));
    }

    public static void Run(string file, string[] lines, TableBook book)
    {
        var recipe = new RowRecipe(file, lines, book);
        // No line has an indentation below 0, so -1 takes in the whole recipe.
        recipe.ReadBlock(outerIndent: -1)(Scope.Empty);
    }

    /// <summary>Reads the lines that are indented deeper than <paramref name="outerIndent"/>, and returns one step that runs them all.</summary>
    Step ReadBlock(int outerIndent)
    {
        var steps = new List<(int Line, Step Step)>();
        while (_lineIndex < _lines.Count && _lines[_lineIndex].Indent > outerIndent)
        {
            var (line, indent, text) = _lines[_lineIndex++];
            try
            {
                steps.Add((line, ReadLine(text, line, indent)));
            }
            catch (TableFault fault)
            {
                ReportFault(line, fault);
                // Skips what is nested below the faulty line. Otherwise those lines would be read
                // as part of this block and run without their loop or condition.
                while (_lineIndex < _lines.Count && _lines[_lineIndex].Indent > indent)
                    _lineIndex++;
            }
        }
        return scope =>
        {
            var inner = scope;
            foreach (var (line, step) in steps)
                try
                {
                    // If the step throws, inner keeps its value, and the next step runs with the
                    // scope from before the fault.
                    inner = step(inner);
                }
                catch (TableFault fault)
                {
                    ReportFault(line, fault, inner);
                }
            // Returns the scope it was given, not inner, so a "let" ends with its block.
            return scope;
        };
    }

    Step ReadLine(string text, int line, int indent)
    {
        var balance = _book.Balance;
        if (ForLine().Match(text) is { Success: true } loop)
        {
            string name = loop.Groups[1].Value;
            // The formulas must be read before the body: if one is faulty, the nested lines are
            // still unread, and ReadBlock can skip them.
            var from = FormulaReader.Read(loop.Groups[2].Value, balance);
            var to = loop.Groups[3].Success ? FormulaReader.Read(loop.Groups[3].Value, balance) : null;
            var body = ReadBlock(indent);
            return scope =>
            {
                // The range or list is evaluated once, in the scope outside the loop. Each round
                // starts again from that scope, so nothing passes from one round to the next.
                foreach (object value in to is null ? Items(from(scope)) : Numbers(Value.ToNumber(from(scope)), Value.ToNumber(to(scope))))
                    body(scope.With(name, value));
                return scope;
            };
        }
        if (LetLine().Match(text) is { Success: true } let)
        {
            var (name, value) = (let.Groups[1].Value, FormulaReader.Read(let.Groups[2].Value, balance));
            return scope => scope.With(name, value(scope));
        }
        switch (text.Split(' ', 2))
        {
            case ["when", var condition]:
                var holds = FormulaReader.Read(condition, balance);
                var body = ReadBlock(indent);
                return scope => Value.IsTrue(holds(scope)) ? body(scope) : scope;
            case ["row", var head]:
                return ReadRow(head, line, indent);
            // A text without exactly four languages doesn't match here and ends up as a fault in
            // the default case.
            case ["text", var rest] when TextLine().Match(rest) is { Success: true } words && words.Groups[2].Value.Split('|') is { Length: 4 } languages:
                Template[] cells = [new(words.Groups[1].Value, balance), .. languages.Select(language => new Template(language.Trim(), balance))];
                return scope =>
                {
                    // The filled cells become one line with commas between them: the id, then the
                    // four languages.
                    _book.AddText(new(_file, line, scope), string.Join(',', cells.Select(cell => cell.Fill(scope))));
                    return scope;
                };
            default:
                throw new TableFault($"\"{text}\" is no line of a recipe");
        }
    }

    /// <summary>Reads a "row" line and the cells below it. "row item from potion" also copies the cells of the list row "potion" whose names are those of columns.</summary>
    Step ReadRow(string head, int line, int indent)
    {
        string[] words = head.Split(' ');
        var shape = _book.FindShape(words[0]);
        string? source = words is [_, "from", var from] ? from : null;
        var cells = new List<(int Column, string Name, double? Number, Template Template)>();
        while (_lineIndex < _lines.Count && _lines[_lineIndex].Indent > indent)
        {
            var (cellLine, _, text) = _lines[_lineIndex++];
            string[] cell = text.Split(' ', 2);
            try
            {
                var template = new Template(cell.Length > 1 ? cell[1].Trim() : "", _book.Balance);
                // Compared with the count afterwards, this shows whether the name has matched any
                // column.
                int before = cells.Count;
                if (cell[0].Contains('*')) // "need* {n * 5}" fills need1, need2 …
                {
                    // "need*" becomes ^need(\d+)$, which finds need1 and need12 but not need. The
                    // digits found become n, so "need* {n * 5}" gives 5 for need1 and 10 for
                    // need2. "day*.7" finds day2.7 with n = 2.
                    var group = new Regex($"^{Regex.Escape(cell[0]).Replace("\\*", "(\\d+)")}$");
                    foreach (var (i, other) in shape.Columns.Index())
                        if (group.Match(other.Name) is { Success: true } match)
                            cells.Add((i, other.Name, double.Parse(match.Groups[1].Value), template));
                }
                else if (shape.FindColumn(cell[0]) is >= 0 and var column)
                    cells.Add((column, cell[0], null, template));
                if (cells.Count == before)
                    throw new TableFault($"the table {shape.Name} has no column \"{cell[0]}\"");
            }
            catch (TableFault fault)
            {
                // A faulty cell is left out, but the rest of the row is still read and made.
                ReportFault(cellLine, fault);
            }
        }
        return scope =>
        {
            // A cell that neither the list nor the recipe fills stays null.
            string?[] row = new string?[shape.Columns.Count];
            var inner = scope;
            // The copied cells come first, so that the cells written in the recipe replace them in
            // the row. Empty cells of the list are not copied.
            if (source is not null && scope.Find(source) is ListRow list)
                for (int i = 0; i < row.Length; i++)
                    if (list.Cells.TryGetValue(shape.Columns[i].Name, out object? value) && value is not "")
                    {
                        row[i] = Value.ToText(value);
                        inner = WithCell(inner, shape.Columns[i].Name, value);
                    }
            // The order of the cells matters: a template can use the cells written above it, not
            // those below. A fault in a template leaves this loop, so the row isn't added, and it
            // is reported for the "row" line.
            foreach (var (column, name, number, template) in cells)
            {
                // n is added for this one template and doesn't get into inner.
                row[column] = template.Fill(number is null ? inner : inner.With("n", number));
                // Parsing the filled text lets later formulas calculate with a number instead of a
                // text.
                inner = WithCell(inner, name, Value.Parse(row[column]!));
            }
            // The row's origin gets the outer scope, without the cells, and the step returns it
            // too, so the cells' names end with the row.
            _book.AddRow(shape, new(new(_file, line, scope), row));
            return scope;
        };
    }

    // Adds a cell to the scope by its column's name, so that later cells can use it, unless a loop or "let" has taken the name.
    static Scope WithCell(Scope scope, string column, object value) => scope.Find(column) is null ? scope.With(column, value) : scope;

    // Reports each faulty line only once, even if it runs in a loop.
    void ReportFault(int line, TableFault fault, Scope? scope = null)
    {
        // A line that was faulty in one round of a loop still runs in the others; just the message
        // is left out.
        if (_faultyLines.Add(line))
            _book.ReportFault(new(_file, line, scope), fault.Message);
    }

    static IEnumerable<object> Items(object list) => list as List<ListRow> ?? throw new TableFault("what stands after \"in\" is no list");

    /// <summary>
    /// Both ends are included: 1 to 3 gives 1, 2, 3, and 1 to 2.5 gives 1, 2. If from is above to,
    /// the loop doesn't run.
    /// </summary>
    static IEnumerable<object> Numbers(double from, double to)
    {
        for (double number = from; number <= to; number++)
            yield return number;
    }

    /// <summary>
    /// The first formula is matched as short as possible, so the first " to " separates the two
    /// ends. Without one, the third group fails, and the line loops over a list.
    /// </summary>
    [GeneratedRegex(@"^for (\w+) in (.+?)(?: to (.+))?$")]
    private static partial Regex ForLine();

    /// <summary>
    /// The id is a number or one template in braces, which may hold spaces but no closing brace.
    /// </summary>
    [GeneratedRegex(@"^(\{[^}]*\}|\d+) +(.+)$")]
    private static partial Regex TextLine();

    /// <summary>
    /// The name can't contain =, so the first one ends it, and the formula may hold others.
    /// </summary>
    [GeneratedRegex(@"^let (\w+) = (.+)$")]
    private static partial Regex LetLine();
}
