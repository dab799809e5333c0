namespace Gloamhold;

/// <summary>A choice in a layer's event: its button, and up to four things that it does.</summary>
public sealed class LayerEventSelect(CsvRow row, int column)
{
    public const int s_MaxSelectCount = 4;

    public readonly uint selectTextID = row.Uint(column);

    /// <summary>All that it does.</summary>
    public readonly LayerEventOption[] Options =
        [.. Enumerable.Range(column + 1, s_MaxSelectCount).Where(cell => row[cell].Length > 0).Select(cell => new LayerEventOption(row, cell))];

    /// <summary>What it takes from the hero in any case. Several costs of one kind add up.</summary>
    public IEnumerable<(uint Id, long Count)> Costs => Options.Where(static option => option is { Type: _eLayerEventType.COUNT, Must: true, Param2: < 0 })
        .GroupBy(static option => option.Param1, static option => -(long)option.Param2).Select(static costs => (costs.Key, costs.Sum()));

    /// <summary>How much health or mana it takes in any case, in per cent of all that he can have.</summary>
    public (bool Mana, double Percent)? Strain =>
        Array.Find(Options, static option => option is { Type: _eLayerEventType.HPMP, Must: true, Param1: 0 or 1, Param2: < 0 }) is { } strain
            ? (strain.Param1 == 1, strain.Param2 * -100) : null;

    /// <summary>The status that comes with it in any case; 0 for none.</summary>
    public uint Status => Array.Find(Options, static option => option is { Type: _eLayerEventType.STATUS, Must: true })?.Param1 ?? 0;
}
