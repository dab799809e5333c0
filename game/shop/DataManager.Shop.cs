namespace Gloamhold;

// What is sold, drawn and unpacked.
public sealed partial class DataManager
{
    public readonly List<ShopData> _arrShopData = [];
    public readonly List<GiftBoxData> _arrGiftBoxData = [];
    public readonly List<CReChangePacket> _ListReChangeData = [];
    public readonly List<CallBoxData> _arrCallBoxData = [];
    public readonly List<CallData> _arrCallData = [];
    public readonly List<CallShopData> _arrCallShopData = [];

    public ShopData? GetShopsData(uint id) => _arrShopData.Find(row => row.idShop == id);

    public CallBoxData? GetCallBoxData(int index) => _arrCallBoxData.ElementAtOrDefault(index);

    [Loads(16, "@shop", "shop.txt failed!")]
    bool LoadShop() => ShopData.Load(_arrShopData);

    [Loads(19, "@giftbox", "LoadGiftBoxData failed!")]
    bool LoadGiftBoxes() => GiftBoxData.Load(_arrGiftBoxData);

    [Loads(23, "@vipgift", "ReChangePacket failed!")]
    bool LoadOffers() => CReChangePacket.Load(_ListReChangeData);

    [Loads(45, "@call_box", "Load call_box.txt failed!")]
    bool LoadCallBoxes() => CallBoxData.Load(_arrCallBoxData);

    [Loads(46, "@call", "Load call.txt failed!")]
    bool LoadCalls() => CallData.Load(_arrCallData);

    [Loads(47, "@call_shop", "Load call_shop.txt failed!")]
    bool LoadCallShop() => CallShopData.Load(_arrCallShopData);
}
