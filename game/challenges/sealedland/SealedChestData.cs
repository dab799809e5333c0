using System.Globalization;

namespace Gloamhold;

/// <summary>A chest of the sealed land.</summary>
public sealed class SealedChestData(CsvRow row)
{
    public readonly uint _row = row.Uint(1); // 1 opens by the hero's wool, 2 by what all have given, 3 when the guard of its tower is beaten
    public readonly float _from = row.Float(2); // so much wool, such a share of it, or the tower
    public readonly List<CItemInfo> _prizes = row.Items(3);

    /// <summary>The chest as the world tells of it.</summary>
    public string Tell() => string.Create(CultureInfo.InvariantCulture, $"{_from}_{string.Join('_', _prizes.Select(static prize => $"{prize._uItemID}_{prize._nItemNum}"))}");

    public static bool Load(List<SealedChestData> list) => Records.Load("@sealedchest", list, row => new(row));
}
