namespace Gloamhold;

/// <summary>A choice in a layer's event: its button, and up to four things that it does.</summary>
public sealed class LayerEventSelect(CsvRow row, int column)
{
    public const int s_MaxSelectCount = 4;

    public readonly uint selectTextID = row.Uint(column);

    readonly LayerEventOption[] _options =
        [new(row, column + 1), new(row, column + 2), new(row, column + 3), new(row, column + 4)];

    /// <summary>What it takes from the hero in any case. Several costs of one kind add up.</summary>
    public IEnumerable<(uint Id, long Count)> Costs => _options.Where(static option => option is { Type: _eLayerEventType.COUNT, Must: true, Param2: < 0 })
        .GroupBy(static option => (uint)option.Param1, static option => -(long)option.Param2).Select(static costs => (costs.Key, costs.Sum()));

    /// <summary>How much health or mana it takes in any case, in per cent of all that he can have.</summary>
    public (bool Mana, double Percent)? Strain => Array.Find(_options, static option => option is { Type: _eLayerEventType.HPMP, Must: true, Param1: 0 or 1, Param2: < 0 }) is { } strain
        ? (strain.Param1 == 1, strain.Param2 * -100) : null;

    /// <summary>The status that comes with it in any case; 0 for none.</summary>
    public uint Status => (uint)(Array.Find(_options, static option => option is { Type: _eLayerEventType.STATUS, Must: true })?.Param1 ?? 0);

    public _eLayerEventType GetOptionType(int index) => (uint)index < s_MaxSelectCount ? _options[index].Type : _eLayerEventType.MAX;

    public uint GetOptionParam1(int index) => (uint)_options[index].Param1;

    public uint UintOptionParam2(int index) => (uint)_options[index].Param2;

    public int IntOptionParam2(int index) => (int)_options[index].Param2;

    public float FloatOptionParam2(int index) => (float)_options[index].Param2;

    public uint UintOptionParam3(int index) => _options[index].Param3;

    /// <summary>Its weight among those of which one is drawn, or -1 if it is none of these.</summary>
    public int GetRelativeRate(int index) => _options[index].RelativeRate;

    /// <summary>Its own chance in ten-thousandths, or -1 if it has none.</summary>
    public int GetAbsoluteRate(int index) => _options[index].AbsoluteRate;

    /// <summary>It happens in any case.</summary>
    public bool ItMust(int index) => _options[index].Must;
}
