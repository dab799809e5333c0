using System.Globalization;

namespace Gloamhold;

/// <summary>A chest of the sealed land.</summary>
public sealed class SealedChestData(CsvRow row)
{
    public readonly uint _row = row.Uint(1); // what opens the chest: 1 the hero's wool, 2 the wool of all heroes, 3 a beaten guard
    public readonly float _from = row.Float(2); // in row 1 the amount of wool, in row 2 the share of all needed wool, in row 3 the guard's tower
    public readonly List<CItemInfo> _prizes = row.Items(3);

    /// <summary>Returns the chest as the server sends it.</summary>
    public string Format() => string.Create(CultureInfo.InvariantCulture, $"{_from}_{string.Join('_', _prizes.Select(static prize => $"{prize._uItemID}_{prize._nItemNum}"))}");

    public static bool Load(List<SealedChestData> list) => Records.Load("@sealedchest", list, row => new(row));
}
