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

    static (uint Id, uint Count) Price(CsvRow row, int column) => row.Pairs(column) is [var price] ? price : throw row.Bad(column);
}
