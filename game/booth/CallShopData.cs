namespace Gloamhold;

/// <summary>An item for sale in the soul shop.</summary>
public sealed class CallShopData(CsvRow row)
{
    public readonly uint _itemID = row.UintOr0(1);
    public readonly RandomData._INT _count = row.IntOr0(2).Guarded();
    public readonly uint _idExchange = row.UintOr0(3); // currency
    public readonly RandomData._INT _countExchange = row.IntOr0(4).Guarded(); // price
    public readonly int _buyTimes = row.IntOr0(5); // how often the hero can ever buy the item; 0 for no limit
    public readonly uint _minMapLv = row.UintOr0(6); // the hero's deepest layer must be in this range, ends included
    public readonly uint _maxMapLv = row.UintOr0(7);

    public static bool Load(List<CallShopData> list) => Records.Load("@call_shop", list, row => new(row));
}
