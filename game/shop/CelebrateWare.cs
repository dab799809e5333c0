namespace Gloamhold;

/// <summary>What lies in a line of the celebration shop: the very thing that is sold, and how many of it at once.</summary>
public sealed class CelebrateWare(Item item, uint countAdd, uint count, uint priceType, long price)
{
    static readonly uint[] _currencies = [0, Resource.Gems, Resource.Gold, Resource.Obsidian];

    public Item Item => item;

    public uint CountAdd => countAdd;

    /// <summary>So often it can still be bought.</summary>
    public uint Left { get; private set; } = count;

    public uint PriceType => priceType;

    /// <summary>In what it is paid; 0 if nothing is asked for it.</summary>
    public uint Currency => priceType < _currencies.Length ? _currencies[priceType] : 0;

    public long Price => price;

    /// <summary>Draws the offer of a line, but nothing of which a second one is of no use. Null if there is none that can be read.</summary>
    /// <param name="offers">Entries such as "201034_10_3_1_22": a thing, how many at once, how often, what is paid, and how much.</param>
    public static CelebrateWare? Draw(string offers)
    {
        string[] all = [.. offers.Split(';').Where(static offer => !DataManager.Instance().HaveGetItem(RecordCells.UintOr0(offer.Split('_')[0])))];
        if (all.Length == 0)
            return null;
        string drawn = all[GameApplication.Instance.GetRandom().Whole(0, all.Length)];
        if (drawn.Split('_') is not [var id, var countAdd, var count, var priceType, var price, ..])
        {
            Log.Warn($"This is no offer of the celebration shop: {drawn}");
            return null;
        }
        var item = Item.ForSale(RecordCells.UintOr0(id), RecordCells.UintOr0(countAdd));
        return item._itemData is null ? null
            : new(item, item._uOverlayCnt, RecordCells.UintOr0(count), RecordCells.UintOr0(priceType), Math.Max(0, CsvRow.Number<long>(price) ?? 0));
    }

    public void Take() => Left = Math.Max(1, Left) - 1;
}
