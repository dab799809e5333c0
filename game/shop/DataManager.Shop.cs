/*
 * Keeps the rows of the shop, store, VIP gift and celebration tables in lists that start empty and
 * are filled by the Load methods through the row classes. The lookups scan a list in order and
 * return the first match, so row order decides between duplicates. They return null if nothing
 * matches, as before loading.
 */
using static Gloamhold.eGiftBoxType;

namespace Gloamhold;

// The tables of all goods in the shop and the store.
public sealed partial class DataManager
{
    const uint SuperVipKind = 1;

    public readonly List<ShopData> _arrShopData = [];
    public readonly List<GiftBoxData> _arrGiftBoxData = [];
    public readonly List<CReChangePacket> _ListReChangeData = [];
    public readonly List<CelebrationData> _arrCelebration = [];

    public ShopData? GetShopsData(uint id) => _arrShopData.Find(row => row.idShop == id);

    /// <summary>
    /// GiftBoxData.ServiceProductId passes a _uSubType here and falls back to its own product id on
    /// null.
    /// </summary>
    public GiftBoxData? GetGiftBox(uint id) => _arrGiftBoxData.Find(box => box._id == id);

    public GiftBoxData? GetGiftBoxByProductID(string product) => _arrGiftBoxData.Find(box => box._sProductId == product);

    /// <summary>
    /// Super VIP has the same type, so only the subtype tells them apart.
    /// </summary>
    public GiftBoxData? GetVipGiftBox() => _arrGiftBoxData.Find(static box => box._type == eGiftBoxVIP && box._uSubType == 0);

    public GiftBoxData? GetSuperVipGiftBox() => _arrGiftBoxData.Find(static box => box._type == eGiftBoxVIP && box._uSubType == SuperVipKind);

    public GiftBoxData? GetWeekCardBox() => _arrGiftBoxData.Find(static box => box._type == eGiftBoxWeekCard);

    [Loads(16, "@shop", "shop.txt failed!")]
    bool LoadShop() => ShopData.Load(_arrShopData);

    [Loads(19, "@giftbox", "LoadGiftBoxData failed!")]
    bool LoadGiftBoxes() => GiftBoxData.Load(_arrGiftBoxData);

    [Loads(40, "@celebration", "Load celebration.txt failed!")]
    bool LoadCelebration() => CelebrationData.Load(_arrCelebration);

    [Loads(23, "@vipgift", "ReChangePacket failed!")]
    bool LoadOffers() => CReChangePacket.Load(_ListReChangeData);
}
