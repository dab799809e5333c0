using System.Globalization;
using System.Text.RegularExpressions;

namespace Gloamhold.Pack;

/// <summary>Reads formulas: numbers, 'texts', names, + - * / % ^, = != &lt; &lt;= &gt; &gt;=, and, or, calls f(x), cells row.column and rows list[key].</summary>
sealed partial class FormulaReader
{
    static readonly string[][] _levels = [["or"], ["and"], ["=", "!=", "<", "<=", ">", ">="], ["+", "-"], ["*", "/", "%"]]; // operators by precedence, the lowest first

    readonly string _text;
    readonly Balance _balance;
    readonly List<string> _words;
    int _at;

    FormulaReader(string text, Balance balance)
    {
        (_text, _balance) = (text, balance);
        _words = [.. Word().Matches(text).Select(static match => match.Value)];
        if (!string.IsNullOrWhiteSpace(Word().Replace(text, "")))
            throw new TableFault($"\"{text}\" is no formula");
    }

    /// <exception cref="TableFault">The text is no valid formula.</exception>
    public static Formula Read(string text, Balance balance)
    {
        var reader = new FormulaReader(text, balance);
        var formula = reader.Level(0);
        return reader._at == reader._words.Count ? formula : throw reader.Unexpected();
    }

    string Next => _at < _words.Count ? _words[_at] : "";

    Formula Level(int level)
    {
        if (level == _levels.Length)
            return Power();
        var left = Level(level + 1);
        while (_levels[level].Contains(Next))
            left = Join(left, _words[_at++], Level(level + 1));
        return left;
    }

    Formula Power()
    {
        if (Take("-"))
        {
            var value = Power();
            return scope => -Value.Number(value(scope));
        }
        var low = Primary();
        if (!Take("^"))
            return low;
        var high = Power();
        return scope => Math.Pow(Value.Number(low(scope)), Value.Number(high(scope)));
    }

    static Formula Join(Formula left, string sign, Formula right) => sign switch
    {
        "or" => scope => Value.True(left(scope)) || Value.True(right(scope)) ? 1d : 0d,
        "and" => scope => Value.True(left(scope)) && Value.True(right(scope)) ? 1d : 0d,
        "=" => scope => left(scope).Equals(right(scope)) ? 1d : 0d,
        "!=" => scope => left(scope).Equals(right(scope)) ? 0d : 1d,
        "+" => scope => (left(scope), right(scope)) is var (a, b) && a is double && b is double ? (double)a + (double)b : Value.Show(a) + Value.Show(b),
        _ => scope => Value.Reckon(Value.Number(left(scope)), sign, Value.Number(right(scope))),
    };

    Formula Primary()
    {
        string word = Next;
        _at++;
        Formula value;
        if (word == "(")
        {
            value = Level(0);
            Expect(")");
        }
        else if (word.StartsWith('\''))
        {
            string text = word[1..^1];
            value = _ => text;
        }
        else if (double.TryParse(word, NumberStyles.Float, CultureInfo.InvariantCulture, out double number))
        {
            object boxed = number;
            value = _ => boxed;
        }
        else if (word.Length > 0 && (char.IsLetter(word[0]) || word[0] == '_'))
            value = Take("(") ? Call(word) : scope => scope.Find(word) ?? _balance.Find(word);
        else
        {
            _at--;
            throw Unexpected();
        }
        return Tail(value);
    }

    Formula Tail(Formula value)
    {
        while (true)
            if (Take("."))
            {
                var (row, column) = (value, Next);
                _at++;
                value = scope => row(scope) is ListRow cells ? cells[column] : throw new TableFault($"what stands before .{column} is no row of a list");
            }
            else if (Take("["))
            {
                var (list, key) = (value, Level(0));
                Expect("]");
                value = scope => Value.Row(list(scope), key(scope));
            }
            else
                return value;
    }

    Formula Call(string name)
    {
        var arguments = new List<Formula>();
        while (!Take(")"))
        {
            if (arguments.Count > 0)
                Expect(",");
            arguments.Add(Level(0));
        }
        if (name == "if" && arguments is [var condition, var yes, var no]) // only the chosen branch is evaluated
            return scope => Value.True(condition(scope)) ? yes(scope) : no(scope);
        return scope =>
        {
            object[] values = new object[arguments.Count];
            for (int i = 0; i < values.Length; i++)
                values[i] = arguments[i](scope);
            return _balance.Call(name, values);
        };
    }

    bool Take(string word)
    {
        if (Next != word)
            return false;
        _at++;
        return true;
    }

    void Expect(string word)
    {
        if (!Take(word))
            throw Unexpected();
    }

    TableFault Unexpected() => new($"\"{_text}\" can't be read at \"{Next}\"");

    [GeneratedRegex(@"'[^']*'|\d+(\.\d+)?(e-?\d+)?|\.\d+|[\p{L}_][\p{L}\d_]*|[<>!]=|[-+*/%^=<>().,\[\]]")]
    private static partial Regex Word();
}
