namespace Gloamhold;

/// <summary>An enchanting level of a slot. It follows one of two paths, each with an attribute of its own.</summary>
public sealed class DemonData(CsvRow row)
{
    public readonly uint _idGroup = row.Uint(0); // the slot
    public readonly uint _uLev = row.UintOr0(1);
    public readonly uint _AttrType1 = row.UintOr0(2);
    public readonly RandomData._FLOAT _AttrAddon1 = row.FloatOr0(3).Guarded();
    public readonly uint _AttrType2 = row.UintOr0(4);
    public readonly RandomData._FLOAT _AttrAddon2 = row.FloatOr0(5).Guarded();
    public readonly uint _ConsumeID = Price(row, 6).Id; // what a try takes …
    public readonly RandomData._UINT _ConsumeCount = Price(row, 6).Count.Guarded();
    public readonly RandomData._UINT _ConsumeCoin = row.UintOr0(7).Guarded(); // … and its gold
    public readonly uint _ChangeConsumeID = Price(row, 8).Id; // the price of the other path: 1 gems, 2 gold
    public readonly RandomData._UINT _ChangeConsume = Price(row, 8).Count.Guarded();
    public readonly uint[] _Result = row.Uints(9) is { Length: >= 3 } weights ? weights[..3] : throw row.Bad(9); // how often a try gains 0, 1 and 2 levels

    public static bool Load(List<DemonData> list) => Records.Load("@demon", list, row => new(row), zeroCounts: true);

    /// <summary>How much of the material a try takes our hero.</summary>
    public uint GetConsumeCount() => DataManager.Instance().PriceFor(_ConsumeCount, eAddonEffectType.eAETReduceEquitEnchant);

    /// <summary>What one of its two paths gives.</summary>
    public (eRoleAttr Kind, float Value) Gain(uint path) => path == 0 ? ((eRoleAttr)_AttrType1, _AttrAddon1) : ((eRoleAttr)_AttrType2, _AttrAddon2);

    /// <summary>How many steps a try gains. Even where none should fail, the lowest throw does: no charm is quite sure.</summary>
    /// <param name="thrown">From 0 up to, but without, the sum of the weights.</param>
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

    /// <summary>So many tries of 100 gain something.</summary>
    public uint Odds => Throws == 0 ? 0 : 100 * (Throws - Math.Min(Throws, _Result[0] + 1)) / Throws;

    /// <summary>How many throws there are.</summary>
    public uint Throws => (uint)_Result.Sum(static weight => weight);

    static (uint Id, uint Count) Price(CsvRow row, int column) => row.Pairs(column) is [var price] ? price : throw row.Bad(column);
}
