namespace Gloamhold;

/// <summary>An answer in a meeting: the text of its button, and up to four effects.</summary>
public sealed class LayerEventSelect(CsvRow row, int column)
{
    public const int s_MaxSelectCount = 4;

    public readonly uint selectTextID = row.Uint(column);

    public readonly LayerEventOption[] Options =
        [.. Enumerable.Range(column + 1, s_MaxSelectCount).Where(cell => row[cell].Length > 0).Select(cell => new LayerEventOption(row, cell))];

    /// <summary>The items that the answer always takes from the hero. Several costs of one kind are added up.</summary>
    public IEnumerable<(uint Id, long Count)> Costs => Options.Where(static option => option is { Type: _eLayerEventType.COUNT, IsCertain: true, Param2: < 0 })
        .GroupBy(static option => option.Param1, static option => -(long)option.Param2).Select(static costs => (costs.Key, costs.Sum()));

    /// <summary>The health or mana that the answer always takes, in percent of the maximum; null for none.</summary>
    public (bool Mana, double Percent)? HealthOrManaCost =>
        Array.Find(Options, static option => option is { Type: _eLayerEventType.HPMP, IsCertain: true, Param1: 0 or 1, Param2: < 0 }) is { } strain
            ? (strain.Param1 == 1, strain.Param2 * -100) : null;

    /// <summary>The status that the answer always gives; 0 for none.</summary>
    public uint Status => Array.Find(Options, static option => option is { Type: _eLayerEventType.STATUS, IsCertain: true })?.Param1 ?? 0;
}
