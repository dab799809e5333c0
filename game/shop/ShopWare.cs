using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>A ware on a shelf: the very item that the hero gets, and how many the player wants.</summary>
public sealed class ShopWare
{
    const uint UnlimitedStock = uint.MaxValue - 1;

    ShopWare(ShopData row, Item item, uint left, int percent) => (Row, Item, Left, Percent, Count) = (row, item, left, percent, Math.Min(1, left));

    public ShopData Row { get; }

    public Item Item { get; }

    public uint Left { get; private set; }

    public bool HasUnlimitedStock => Left > int.MaxValue;

    /// <summary>The percentage of the usual price that the ware costs.</summary>
    public int Percent { get; }

    /// <summary>The number that the player wants to buy; 0 if the ware is sold out.</summary>
    public uint Count { get; private set; }

    /// <summary>Creates a ware from a table row. Returns null if its item doesn't exist.</summary>
    public static ShopWare? Create(ShopData row)
    {
        var item = Item.CreateForSale(row.idItem.data);
        if (item._itemData is null)
            return null;
        int percent = WeightedChoice.Draw(row.offset, static step => step._nItemNum) is { } drawn ? (int)drawn._uItemID : 100;
        return new(row, item, row.uItemCnt.data == 0 ? UnlimitedStock : row.uItemCnt.data, percent);
    }

    /// <summary>Changes the number to buy. Returns false if it would be less than 1 or more than the stock.</summary>
    public bool ChangeCount(int more)
    {
        long count = Count + more;
        if (count < 1 || count > Left)
            return false;
        Count = (uint)count;
        return true;
    }

    public void ReduceStock(uint count)
    {
        Left -= count;
        Count = Math.Min(1, Left);
    }

    public JsonArray PackJsonData(int place) => new(Row.idShop.ToJsonText(), Left.ToJsonText(), Item.PackJsonData(place), Percent.ToJsonText());

    /// <summary>Reads what <see cref="PackJsonData"/> wrote. Returns null if the item no longer exists, or its table row sells another one now.</summary>
    public static ShopWare? Unpack(JsonNode? saved)
    {
        if (saved is not JsonArray { Count: > 2 } data || data[2] is not { } thing || DataManager.Instance().GetShopsData(data[0].As(0u)) is not { } row)
            return null;
        var item = new Item();
        item.UnpackFromJsonData(thing, player: null);
        return item._itemData is null || item._idData != row.idItem.data ? null : new(row, item, data[1].As(0u), data.ElementAtOrDefault(3).As(100));
    }
}
