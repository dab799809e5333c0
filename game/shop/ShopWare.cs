using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>What lies in one place of a shelf: the very thing that is sold, and how many of it the buyer wants.</summary>
public sealed class ShopWare
{
    const uint Endless = uint.MaxValue - 1;

    ShopWare(ShopData row, Item item, uint left, int percent) => (Row, Item, Left, Percent, Count) = (row, item, left, percent, Math.Min(1, left));

    public ShopData Row { get; }

    public Item Item { get; }

    public uint Left { get; private set; }

    public bool IsEndless => Left > int.MaxValue;

    /// <summary>What is asked of the usual price.</summary>
    public int Percent { get; }

    /// <summary>How many are bought at once; 0 when it is sold out.</summary>
    public uint Count { get; private set; }

    /// <summary>Puts a new one on the shelf. Null if there is no such thing.</summary>
    public static ShopWare? Make(ShopData row)
    {
        var item = Item.ForSale(row.idItem.data);
        if (item._itemData is null)
            return null;
        int percent = Lot.Draw(row.offset, static step => step._nItemNum) is { } drawn ? (int)drawn._uItemID : 100;
        return new(row, item, row.uItemCnt.data == 0 ? Endless : row.uItemCnt.data, percent);
    }

    /// <summary>Wants one more or one less. False if that can't be.</summary>
    public bool Want(int more)
    {
        long count = Count + more;
        if (count < 1 || count > Left)
            return false;
        Count = (uint)count;
        return true;
    }

    /// <summary>So many are sold.</summary>
    public void Take(uint count)
    {
        Left -= count;
        Count = Math.Min(1, Left);
    }

    public JsonArray PackJsonData(int place) => new(Row.idShop.Digits(), Left.Digits(), Item.PackJsonData(place), Percent.Digits());

    /// <summary>What <see cref="PackJsonData"/> wrote. Null if the game no longer has it, or something else is sold there now.</summary>
    public static ShopWare? Unpack(JsonNode? saved)
    {
        if (saved is not JsonArray { Count: > 2 } data || data[2] is not { } thing || DataManager.Instance().GetShopsData(data[0].As(0u)) is not { } row)
            return null;
        var item = new Item();
        item.UnpackFromJsonData(thing, null);
        return item._itemData is null || item._idData != row.idItem.data ? null : new(row, item, data[1].As(0u), data.ElementAtOrDefault(3).As(100));
    }
}
