namespace Gloamhold;

/// <summary>An entry in a skill's list of statuses, from which one is drawn at random.</summary>
public readonly record struct RandomStatus(int Weight, bool ToCaster, uint Status, int Copies)
{
    /// <summary>Reads a list such as "25_1_50121_1;75_2_31002_3": weight, 1 for the caster, status, copies.</summary>
    /// <exception cref="BadCell">An entry has a different form.</exception>
    public static RandomStatus[] Read(CsvRow row, int column) => row[column] is "0" ? [] : [.. row.List(column).Select(text =>
        text.Split('_') is [var weight, var who, var status, var copies] && CsvRow.Number<int>(weight) is { } often && CsvRow.Number<uint>(status) is { } id && CsvRow.Number<int>(copies) is { } count
            ? new RandomStatus(often, who == "1", id, count) : throw row.BadCellAt(column))];
}
