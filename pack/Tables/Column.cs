using System.Globalization;

namespace Gloamhold.Pack;

/// <summary>A column of a table, as the schema describes it.</summary>
/// <param name="Default">Stands where a row says nothing; null if every row must say something.</param>
sealed record Column(string Name, CellType Type, string? Default, (double From, double To)? Range)
{
    const string Attributes = "attribute"; // "attributes" is a cell such as "attack 12; dodge +5%"; the game counts two columns for each of them

    /// <summary>A share of the attack raises all that a blow can count.</summary>
    static readonly string[] _attack = ["min", "max", "attack"];

    /// <summary>What the head of the packed table says.</summary>
    public IEnumerable<string> Heads => Spread is { } names ? names.SelectMany(name => new[] { $"{Name}.{name}", $"{Name}.{name}%" }) : [Name];

    /// <summary>The attributes' names if this column holds them all.</summary>
    public string[]? Spread { get; init; }

    /// <summary>Gives the cells that the game reads.</summary>
    /// <exception cref="TableFault">The text is not what belongs here.</exception>
    public string[] Read(string text, TableCheck check)
    {
        if (Spread is null)
            return [Type.Read(text.Length == 0 && Type.IsNumber ? "0" : text, this, check)];
        string[] cells = new string[Spread.Length * 2];
        Array.Fill(cells, "0");
        foreach (string part in text.Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            if (part.Split(' ') is not [var name, var value] || !double.TryParse(value.TrimEnd('%'), NumberStyles.Float, CultureInfo.InvariantCulture, out double number))
                throw new TableFault($"\"{part}\" is no {Attributes} with its value, such as \"attack 12\" or \"dodge +5%\"");
            bool share = value.EndsWith('%');
            foreach (string raised in share && name == "attack" ? _attack : [name])
                cells[int.Parse(check.Find(Attributes, raised)) * 2 + (share ? 1 : 0)] = Value.Show(number);
        }
        return cells;
    }
}
