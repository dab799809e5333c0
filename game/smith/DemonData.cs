namespace Gloamhold;

/// <summary>An enchantment level of a gear slot. It gives one of two attributes, depending on the path that the player has chosen.</summary>
public sealed class DemonData(CsvRow row)
{
    public readonly uint _idGroup = row.Uint(0); // the gear slot
    public readonly uint _uLev = row.UintOr0(1);
    public readonly uint _AttrType1 = row.UintOr0(2);
    public readonly RandomData._FLOAT _AttrAddon1 = row.FloatOr0(3).Guarded();
    public readonly uint _AttrType2 = row.UintOr0(4);
    public readonly RandomData._FLOAT _AttrAddon2 = row.FloatOr0(5).Guarded();
    public readonly uint _ConsumeID = Price(row, 6).Id; // the material for a try to reach the next level
    public readonly RandomData._UINT _ConsumeCount = Price(row, 6).Count.Guarded();
    public readonly RandomData._UINT _ConsumeCoin = row.UintOr0(7).Guarded(); // the gold for a try
    public readonly uint _ChangeConsumeID = Price(row, 8).Id; // the currency for changing the path: 1 gems, 2 gold
    public readonly RandomData._UINT _ChangeConsume = Price(row, 8).Count.Guarded();
    public readonly uint[] _Result = row.Uints(9) is { Length: >= 3 } weights ? weights[..3] : throw row.BadCellAt(9); // the weights for gaining 0, 1 and 2 levels

    public static bool Load(List<DemonData> list) => Records.Load("@demon", list, row => new(row), keepsIdZero: true);

    /// <summary>Returns the amount of material for a try, with the hero's discount.</summary>
    public uint GetConsumeCount() => DataManager.Instance().PriceFor(_ConsumeCount, eAddonEffectType.eAETReduceEquitEnchant);

    public (eRoleAttr Kind, float Value) Gain(uint path) => path == 0 ? ((eRoleAttr)_AttrType1, _AttrAddon1) : ((eRoleAttr)_AttrType2, _AttrAddon2);

    /// <summary>Returns the number of levels that a try gains. The lowest throw always fails, so no try is completely safe.</summary>
    /// <param name="thrown">A random number from 0 to <see cref="Throws"/> - 1.</param>
    public uint Result(uint thrown)
    {
        for (uint steps = 0; steps < _Result.Length; steps++)
        {
            if (_Result[steps] >= thrown)
                return steps;
            thrown -= _Result[steps];
        }
        return 0;
    }

    /// <summary>The chance that a try gains something, in percent.</summary>
    public uint Odds => Throws == 0 ? 0 : 100 * (Throws - Math.Min(Throws, _Result[0] + 1)) / Throws;

    /// <summary>The number of possible throws, which is the sum of the weights.</summary>
    public uint Throws => (uint)_Result.Sum(static weight => weight);

    static (uint Id, uint Count) Price(CsvRow row, int column) => row.Pairs(column) is [var price] ? price : throw row.BadCellAt(column);
}
