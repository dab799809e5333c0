namespace Gloamhold;

/// <summary>An offer in the shop of the summit duel.</summary>
public sealed class TopBattleShopData(CsvRow row)
{
    public readonly uint id = row.Uint(0);
    public readonly uint _itemID = row.UintOr0(1);
    public readonly RandomData._INT _count = row.IntOr0(2).Guarded();
    public readonly RandomData._INT _price = row.IntOr0(3).Guarded();
    public readonly int _buytime = row.IntOr0(4); // how often a hero can buy the offer in a week; 0 for no limit

    /// <summary>The amount that the player has chosen in the shop.</summary>
    public int _buycount { get; set; }

    /// <summary>Returns the price in summit coins.</summary>
    public long PriceOf(int count) => (long)_price.data * count;

    public static bool Load(List<TopBattleShopData> list) => Records.Load("@topbattleshop", list, row => new(row));
}
