namespace Gloamhold;

/// <summary>A possible ware for a shelf, for heroes within a range of layers.</summary>
public sealed class ShopData(CsvRow row)
{
    public readonly uint idShop = row.Uint(0);
    public readonly RandomData._UINT idItem = row.Uint(1).Guarded();
    public readonly eShopType eType = (eShopType)row.Uint(2);
    public readonly RandomData._UINT uItemCnt = row.Uint(3).Guarded(); // the stock; 0 for no limit
    public readonly RandomData._UINT uLevelMin = row.Uint(4).Guarded(), uLevelMax = row.Uint(5).Guarded();
    public readonly RandomData._UINT uUncommonLevel = row.Uint(6).Guarded(); // the place on the shelf, the last one for the rarest goods; the rarity of goods for obsidian
    public readonly uint priceType = row.PairOr0(7).First; // the id of a currency or an item
    public readonly RandomData._UINT price = row.PairOr0(7).Second.Guarded();
    public readonly uint uPriceOrg = row.UintOr0(8); // the full price if the ware is reduced; else 0
    public readonly int nGravity = row.IntOr0(9); // weight in the draw
    public readonly List<CItemInfo> offset = RecordCells.ItemsOrNone(row[10]); // possible percentages of the price, with their weights

    public static bool Load(List<ShopData> list) => Records.Load("@shop", list, row => new(row));
}
