using System.Globalization;
using System.Numerics;

namespace Gloamhold;

/// <summary>A line of the console: a word, and what was typed behind it.</summary>
public sealed class CommandLine(string line)
{
    readonly string[] _words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);

    public string Word => this[0];

    /// <summary>All words behind the first one.</summary>
    public string[] Rest => _words[1..];

    /// <summary>What the command answers.</summary>
    public string Answer { get; set; } = "";

    public string this[int place] => _words.ElementAtOrDefault(place) ?? "";

    /// <summary>The first word behind the command's own.</summary>
    /// <param name="rest">All words: a name may have blanks in it.</param>
    /// <exception cref="FormatException">There is none.</exception>
    public string Text(bool rest = false) => Rest.Length == 0 ? throw new FormatException() : rest ? string.Join(' ', Rest) : this[1];

    /// <summary>The number at a place, counted behind the command's own word.</summary>
    /// <exception cref="FormatException">There is none.</exception>
    /// <exception cref="OverflowException">It is too large, or below 0 where nothing can be.</exception>
    public T Number<T>(int place = 1) where T : INumber<T> => T.Parse(this[place], CultureInfo.InvariantCulture);

    /// <inheritdoc cref="Number{T}(int)"/>
    /// <param name="otherwise">What it is if nothing was typed there.</param>
    public T Number<T>(int place, T otherwise) where T : INumber<T> => this[place].Length == 0 ? otherwise : Number<T>(place);
}
