using System.Globalization;

namespace Gloamhold.Pack;

/// <summary>A column of a table, as the schema describes it.</summary>
/// <param name="Default">The value for rows that leave the cell empty; null if every row must fill it.</param>
sealed record Column(string Name, CellType Type, string? Default, (double From, double To)? Range)
{
    const string AttributeKind = "attribute"; // a cell such as "attack 12; dodge +5%" is packed as two columns for each attribute: amount and percentage

    /// <summary>The attributes that a percentage of attack raises. Min and max are the lowest and highest damage of a blow.</summary>
    static readonly string[] _attackAttributes = ["min", "max", "attack"];

    /// <summary>This column's names in the head of the packed table: several if it holds attributes.</summary>
    public IEnumerable<string> PackedNames => AttributeNames is { } names ? names.SelectMany(name => new[] { $"{Name}.{name}", $"{Name}.{name}%" }) : [Name];

    /// <summary>The names of all attributes if this column holds attributes; null for any other column.</summary>
    public string[]? AttributeNames { get; init; }

    /// <summary>Checks a cell and returns what is packed for it: several cells if the column holds attributes.</summary>
    public string[] Read(string text, TableCheck check)
    {
        if (AttributeNames is null)
            return [Type.Read(text.Length == 0 && Type.EmptyIsZero ? "0" : text, this, check)];
        string[] cells = new string[AttributeNames.Length * 2];
        Array.Fill(cells, "0");
        foreach (string part in text.Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            if (part.Split(' ') is not [var name, var value] || !double.TryParse(value.TrimEnd('%'), NumberStyles.Float, CultureInfo.InvariantCulture, out double number))
                throw new TableFault($"\"{part}\" is no {AttributeKind} with its value, such as \"attack 12\" or \"dodge +5%\"");
            bool isPercentage = value.EndsWith('%');
            foreach (string raised in isPercentage && name == "attack" ? _attackAttributes : [name])
                cells[int.Parse(check.Resolve(AttributeKind, raised)) * 2 + (isPercentage ? 1 : 0)] = Value.ToText(number);
        }
        return cells;
    }
}
