namespace Gloamhold;

/// <summary>The results of alchemy for a grade of gear, with the soul dust and the chance for each of its three bowls.</summary>
public sealed class RebuildData(CsvRow row)
{
    public readonly uint _idOrder = row.Uint(0); // the grade of the gear
    public readonly RandomData._UINT _needLow = row.UintOr0(2).Guarded();
    public readonly RandomData._FLOAT _rateLow = row.FloatOr0(3).Guarded();
    public readonly RandomData._UINT _needMedium = row.UintOr0(4).Guarded();
    public readonly RandomData._FLOAT _rateMedium = row.FloatOr0(5).Guarded();
    public readonly RandomData._UINT _needHeight = row.UintOr0(6).Guarded();
    public readonly RandomData._FLOAT _rateHeight = row.FloatOr0(7).Guarded();
    public readonly uint[] _arrEquipments = row.Uints(8); // the ids of the gear that can be made

    public static bool Load(List<RebuildData> list) => Records.Load("@rebuild", list, row => new(row), keepsIdZero: true);
}
