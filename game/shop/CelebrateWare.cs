namespace Gloamhold;

/// <summary>A ware in the celebration shop, with the very item that the hero gets.</summary>
public sealed class CelebrateWare(Item item, uint itemsPerPurchase, uint count, uint priceType, long price)
{
    static readonly uint[] _currencies = [0, Resource.Gems, Resource.Gold, Resource.Obsidian];

    public Item Item => item;

    public uint ItemsPerPurchase => itemsPerPurchase;

    /// <summary>How often the hero can still buy the ware.</summary>
    public uint Left { get; private set; } = count;

    public uint PriceType => priceType;

    /// <summary>The resource id of the currency; 0 if the ware is free.</summary>
    public uint Currency => priceType < _currencies.Length ? _currencies[priceType] : 0;

    public long Price => price;

    /// <summary>Draws the offer of a line. Pets, rides, skins and frames that the hero has are left out. Returns null if no readable offer is drawn.</summary>
    /// <param name="offers">Offers such as "201034_10_3_1_22", separated by semicolons: item, count, purchases, currency and price.</param>
    public static CelebrateWare? Draw(string offers)
    {
        string[] all = [.. offers.Split(';').Where(static offer => !DataManager.Instance().HaveGetItem(RecordCells.UintOr0(offer.Split('_')[0])))];
        if (all.Length == 0)
            return null;
        string drawn = all[GameApplication.Instance.GetRandom().Whole(0, all.Length)];
        if (drawn.Split('_') is not [var id, var itemsPerPurchase, var count, var priceType, var price, ..])
        {
            Log.Warn($"This is no offer of the celebration shop: {drawn}");
            return null;
        }
        var item = Item.CreateForSale(RecordCells.UintOr0(id), RecordCells.UintOr0(itemsPerPurchase));
        return item._itemData is null ? null
            : new(item, item._uOverlayCnt, RecordCells.UintOr0(count), RecordCells.UintOr0(priceType), Math.Max(0, CsvRow.Number<long>(price) ?? 0));
    }

    public void ReduceStock() => Left = Math.Max(1, Left) - 1;
}
