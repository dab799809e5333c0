namespace Gloamhold;

/// <summary>A kind of ride.</summary>
public sealed class RideData(CsvRow row)
{
    public const int AttributeCount = 4, StepCount = 4;

    public readonly uint _id = row.Uint(0);
    public readonly uint _uName = row.UintOr0(1);
    public readonly uint _uDesc = row.UintOr0(2);
    public readonly uint _uComeFrom = row.UintOr0(3);
    public readonly string[] _prefab = [row.Text(4), row.Text(5), row.Text(6), row.Text(7)]; // one for each growth step
    public readonly string _icon = row.Text(8);
    public readonly bool _isSpecial = row.UintOr0(9) == 2;
    public readonly float[] _fGrow = [.. row.List(10).Select(share => CsvRow.Number<float>(share) ?? throw row.BadCellAt(10))]; // shares of the highest power where the next growth steps begin
    public readonly Band[] _Cost = ReadBands(row, 11); // prices of ordinary tempering
    public readonly Band[] _CostPro = ReadBands(row, 12); // prices of the better tempering
    public readonly uint _uStepUpID = row.UintOr0(13); // id of the next ride; 0 if there is none
    public readonly uint _uStepItem = row.UintOr0(14);
    public readonly int _nStepItemCount = row.IntOr0(15);
    public readonly uint _uStepLevel = row.UintOr0(16); // growth step needed to become the next ride
    public readonly uint _uStepRide = row.UintOr0(17); // growth step needed for mounting
    public readonly uint[] _uRight = row.Uints(18);
    public readonly int[] _nAttrMax = [row.IntOr0(19), row.IntOr0(20), row.IntOr0(21), row.IntOr0(22)];
    public readonly (uint Kind, int Least, int Most)[] _init = [ReadInitialRange(row, 23), ReadInitialRange(row, 24), ReadInitialRange(row, 25), ReadInitialRange(row, 26)]; // attributes with the ranges of their first values
    public readonly Band[][] _UpgradeAttr = [ReadBands(row, 27), ReadBands(row, 28), ReadBands(row, 29), ReadBands(row, 30)]; // how ordinary tempering changes each attribute
    public readonly Band[][] _UpgradeAttrPro = [ReadBands(row, 31), ReadBands(row, 32), ReadBands(row, 33), ReadBands(row, 34)];
    public readonly string _audio = row.Text(35);

    /// <summary>The power of a ride with every attribute at its maximum.</summary>
    public uint BestPower => field > 0 ? field : field = IPlayer.CalaculateFightValue(GetAttrMax(), bEquipment: false);

    public static bool Load(Dictionary<uint, RideData> map) => Records.Load("@ride", map, row => new(row));

    public string GetName() => Records.Text(_uName);

    public string GetDesc() => Records.Text(_uDesc);

    public RoleAttr GetAttrMax() => AttributesFrom(i => _nAttrMax[i]);

    public RoleAttr AttributesFrom(Func<int, int> value)
    {
        var attr = new RoleAttr();
        for (int i = 0; i < AttributeCount; i++)
            attr._arrAttrVal[_init[i].Kind] = value(i);
        return attr;
    }

    /// <summary>A currency and its price, or the range of an attribute's change, for rides whose <see cref="Ride.GetFightRate"/> is in a range, without its end.</summary>
    public readonly record struct Band(float From, float To, int First, int Second)
    {
        public bool Contains(float rate) => From <= rate && rate < To;
    }

    static Band[] ReadBands(CsvRow row, int column) => [.. row.List(column).Select(band => band.Split('_') is [var from, var to, var first, var second]
        && CsvRow.Number<float>(from) is { } least && CsvRow.Number<float>(to) is { } most && CsvRow.Number<int>(first) is { } one && CsvRow.Number<int>(second) is { } other
            ? new Band(least, most, one, other) : throw row.BadCellAt(column))];

    static (uint, int, int) ReadInitialRange(CsvRow row, int column) =>
        row.List(column, '_') is [var kind, var least, var most] && CsvRow.Number<uint>(kind) is { } attribute and < (uint)eRoleAttr.eRAMax
            && CsvRow.Number<int>(least) is { } from && CsvRow.Number<int>(most) is { } to ? (attribute, from, to) : throw row.BadCellAt(column);
}
