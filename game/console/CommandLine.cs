using System.Globalization;
using System.Numerics;

namespace Gloamhold;

/// <summary>A line that was typed into the console: a command and its arguments.</summary>
public sealed class CommandLine(string line)
{
    readonly string[] _words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);

    public string Word => this[0];

    public string[] Arguments => _words[1..];

    /// <summary>The command's answer, which the console shows.</summary>
    public string Answer { get; set; } = "";

    public string this[int place] => _words.ElementAtOrDefault(place) ?? "";

    /// <summary>Returns the first argument as text.</summary>
    /// <param name="all">True for all arguments, because a name can contain spaces.</param>
    /// <exception cref="FormatException">There is no argument.</exception>
    public string Text(bool all = false) => Arguments.Length == 0 ? throw new FormatException() : all ? string.Join(' ', Arguments) : this[1];

    /// <summary>Returns an argument as a number. The first one has place 1.</summary>
    /// <exception cref="FormatException">The argument is missing or no number.</exception>
    /// <exception cref="OverflowException">The number is too large, or below 0 where it can't be.</exception>
    public T Number<T>(int place = 1) where T : INumber<T> => T.Parse(this[place], CultureInfo.InvariantCulture);

    /// <inheritdoc cref="Number{T}(int)"/>
    /// <param name="otherwise">The result if the argument is missing.</param>
    public T Number<T>(int place, T otherwise) where T : INumber<T> => this[place].Length == 0 ? otherwise : Number<T>(place);
}
