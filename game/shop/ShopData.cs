namespace Gloamhold;

/// <summary>Something that a shelf can hold for a hero who has come so deep.</summary>
public sealed class ShopData(CsvRow row)
{
    public readonly uint idShop = row.Uint(0);
    public readonly RandomData._UINT idItem = row.Uint(1).Guarded();
    public readonly eShopType eType = (eShopType)row.Uint(2);
    public readonly RandomData._UINT uItemCnt = row.Uint(3).Guarded(); // 0 for as many as one likes
    public readonly RandomData._UINT uLevelMin = row.Uint(4).Guarded(), uLevelMax = row.Uint(5).Guarded();
    public readonly RandomData._UINT uUncommonLevel = row.Uint(6).Guarded(); // the place on the shelf, the rarest last
    public readonly uint priceType = row.PairOr0(7).First; // a currency, or a thing that is given for it
    public readonly RandomData._UINT price = row.PairOr0(7).Second.Guarded();
    public readonly uint uPriceOrg = row.UintOr0(8); // what it costs elsewhere; 0 if nobody says so
    public readonly int nGravity = row.IntOr0(9);
    public readonly List<CItemInfo> offset = RecordCells.ItemsOrNone(row[10]); // percents of the price, and how often each comes up

    public static bool Load(List<ShopData> list) => Records.Load("@shop", list, row => new(row));
}
