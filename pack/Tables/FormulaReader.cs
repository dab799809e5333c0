/*
 * Compiles the text of a formula into nested delegates, which can then run many times with
 * different scopes. The constructor cuts the text into words, and the Read methods walk through
 * them with one shared index, each calling the method for what binds tighter: ReadOperators,
 * ReadPower, ReadPrimary, and from there back to ReadOperators for brackets, keys and arguments.
 * Mistakes of grammar are thrown while reading. Names are looked up and types checked when the
 * delegate runs.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace Gloamhold.Pack;

/// <summary>Reads formulas: numbers, 'texts', names, + - * / % ^, = != &lt; &lt;= &gt; &gt;=, and, or, calls f(x), cells row.column and rows list[key].</summary>
sealed partial class FormulaReader
{
    static readonly string[][] _operatorsByPrecedence = [["or"], ["and"], ["=", "!=", "<", "<=", ">", ">="], ["+", "-"], ["*", "/", "%"]]; // the lowest first

    readonly string _text;
    readonly Balance _balance;
    readonly List<string> _words;
    /// <summary>
    /// Points at the next word to read. It matters during reading alone; the finished delegates
    /// don't use it.
    /// </summary>
    int _wordIndex;

    FormulaReader(string text, Balance balance)
    {
        (_text, _balance) = (text, balance);
        _words = [.. Word().Matches(text).Select(static match => match.Value)];
        // Matches skips what it doesn't know, so whatever remains besides spaces once the words
        // are removed, such as a quote without its partner, is a fault.
        if (!string.IsNullOrWhiteSpace(Word().Replace(text, "")))
            throw new TableFault($"\"{text}\" is no formula");
    }

    public static Formula Read(string text, Balance balance)
    {
        var reader = new FormulaReader(text, balance);
        var formula = reader.ReadOperators(0);
        // Words left over, such as the 2 in "1 2", mean that the formula ended too early.
        return reader._wordIndex == reader._words.Count ? formula : throw reader.Unexpected();
    }

    /// <summary>
    /// Empty at the end of the text. No operator or bracket equals that, so the loops stop without
    /// checking the index.
    /// </summary>
    string NextWord => _wordIndex < _words.Count ? _words[_wordIndex] : "";

    /// <summary>
    /// Each level reads its operands from the next higher one, so "1 + 2 * 3" takes "2 * 3" as one
    /// operand. The loop groups from the left: "10 - 4 - 3" is (10 - 4) - 3 = 3.
    /// </summary>
    Formula ReadOperators(int level)
    {
        if (level == _operatorsByPrecedence.Length)
            return ReadPower();
        var left = ReadOperators(level + 1);
        // The arguments are evaluated from left to right, so the index has passed the operator
        // before the right operand is read.
        while (_operatorsByPrecedence[level].Contains(NextWord))
            left = Combine(left, _words[_wordIndex++], ReadOperators(level + 1));
        return left;
    }

    Formula ReadPower()
    {
        // A minus takes in a whole power, so -2^2 is -4.
        if (TryTake("-"))
        {
            var value = ReadPower();
            return scope => -Value.ToNumber(value(scope));
        }
        var baseValue = ReadPrimary();
        if (!TryTake("^"))
            return baseValue;
        // Calling ReadPower again groups from the right, so 2^3^2 is 2^9 = 512, and allows a minus
        // in the exponent, as in 2^-1.
        var exponent = ReadPower();
        return scope => Math.Pow(Value.ToNumber(baseValue(scope)), Value.ToNumber(exponent(scope)));
    }

    /// <summary>
    /// Truth is given as 1 or 0, and "or" and "and" leave out the right side once the left decides.
    /// "=" compares with Equals, so a number never equals a text. "+" adds two numbers and joins
    /// anything else as text.
    /// </summary>
    static Formula Combine(Formula left, string sign, Formula right) => sign switch
    {
        "or" => scope => Value.IsTrue(left(scope)) || Value.IsTrue(right(scope)) ? 1d : 0d,
        "and" => scope => Value.IsTrue(left(scope)) && Value.IsTrue(right(scope)) ? 1d : 0d,
        "=" => scope => left(scope).Equals(right(scope)) ? 1d : 0d,
        "!=" => scope => left(scope).Equals(right(scope)) ? 0d : 1d,
        "+" => scope => (left(scope), right(scope)) is var (a, b) && a is double && b is double ? (double)a + (double)b : Value.ToText(a) + Value.ToText(b),
        _ => scope => Value.Calculate(Value.ToNumber(left(scope)), sign, Value.ToNumber(right(scope))),
    };

    Formula ReadPrimary()
    {
        string word = NextWord;
        _wordIndex++;
        Formula value;
        if (word == "(")
        {
            value = ReadOperators(0);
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
            value = TryTake("(") ? ReadCall(word) : scope => scope.Find(word) ?? _balance.Find(word);
        else
        {
            // Steps back so that the message names the word that did not fit.
            _wordIndex--;
            throw Unexpected();
        }
        return ReadCellAccess(value);
    }

    Formula ReadCellAccess(Formula value)
    {
        while (true)
            if (TryTake("."))
            {
                // The delegate needs its own copy of the value so far. If it captured "value",
                // which is assigned below, it would call itself without end.
                var (row, column) = (value, NextWord);
                _wordIndex++;
                value = scope => row(scope) is ListRow cells ? cells[column] : throw new TableFault($"what stands before .{column} is no row of a list");
            }
            else if (TryTake("["))
            {
                var (list, key) = (value, ReadOperators(0));
                Expect("]");
                value = scope => Value.FindRow(list(scope), key(scope));
            }
            else
                return value;
    }

    /// <summary>
    /// Starts behind the opening bracket, which ReadPrimary has taken.
    /// </summary>
    Formula ReadCall(string name)
    {
        var arguments = new List<Formula>();
        while (!TryTake(")"))
        {
            if (arguments.Count > 0)
                Expect(",");
            arguments.Add(ReadOperators(0));
        }
        if (name == "if" && arguments is [var condition, var yes, var no]) // only the chosen branch is evaluated
            return scope => Value.IsTrue(condition(scope)) ? yes(scope) : no(scope);
        // Unlike "if", every argument is evaluated before the call, from left to right.
        return scope =>
        {
            object[] values = new object[arguments.Count];
            for (int i = 0; i < values.Length; i++)
                values[i] = arguments[i](scope);
            return _balance.Call(name, values);
        };
    }

    bool TryTake(string word)
    {
        if (NextWord != word)
            return false;
        _wordIndex++;
        return true;
    }

    void Expect(string word)
    {
        if (!TryTake(word))
            throw Unexpected();
    }

    TableFault Unexpected() => new($"\"{_text}\" can't be read at \"{NextWord}\"");

    /// <summary>
    /// Two-character comparisons stand before the single signs, or "&gt;=" would fall apart. A sign
    /// is no part of a number, so "a-1" is three words.
    /// </summary>
    [GeneratedRegex(@"'[^']*'|\d+(\.\d+)?(e-?\d+)?|\.\d+|[\p{L}_][\p{L}\d_]*|[<>!]=|[-+*/%^=<>().,\[\]]")]
    private static partial Regex Word();
}
