using System.Numerics;

namespace Gloamhold;

/// <summary>An effect of an answer; docs/layers.md lists them all. "2_1_-50" takes 50 gems, "3_2001;40" is one of several drawn by weight, and "4_0_0.3:5000" heals in half of all cases.</summary>
public sealed class LayerEventOption
{
    const int None = -1;

    static readonly int[] _parameterCounts = [1, 1, 2, 1, 2, 2, 1, 2, 1];

    public readonly _eLayerEventType Type;
    public readonly uint Param1;
    public readonly double Param2;
    public readonly uint Param3;
    /// <summary>The weight among options of which one is drawn, or the option's own chance in ten-thousandths; -1 if not given.</summary>
    public readonly int RelativeRate = None, AbsoluteRate = None;
    public readonly bool IsCertain = true;

    /// <exception cref="BadCell">The cell can't be read.</exception>
    public LayerEventOption(CsvRow row, int column)
    {
        string cell = row.Text(column);
        int cut = cell.IndexOf(';') is >= 0 and var weight ? weight : cell.IndexOf(':');
        if (cut >= 0)
        {
            IsCertain = false;
            int rate = Read<int>(cell[(cut + 1)..]);
            (RelativeRate, AbsoluteRate) = cell[cut] == ';' ? (rate, None) : (None, rate);
        }
        string[] parts = (cut < 0 ? cell : cell[..cut]).Split('_');
        uint type = Read<uint>(parts[0]);
        if (type >= _parameterCounts.Length || parts.Length <= _parameterCounts[type])
            throw row.BadCellAt(column);
        Type = (_eLayerEventType)type;
        Param1 = (uint)Read<int>(parts[1]);
        Param2 = parts.Length > 2 ? Read<double>(parts[2]) : 0;
        Param3 = parts.Length > 3 ? Read<uint>(parts[3]) : 0;

        T Read<T>(string text) where T : struct, INumber<T> => CsvRow.Number<T>(text) ?? throw row.BadCellAt(column);
    }
}
