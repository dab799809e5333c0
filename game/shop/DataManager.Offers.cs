/*
 * Finds a store product by its id, product id or kind, scanning _arrGiftBoxData from the start;
 * the first match wins, and null means none.
 */
using static Gloamhold.eGiftBoxType;

namespace Gloamhold;

// The products of the stores, by what is asked for.
public sealed partial class DataManager
{
    const uint Super = 1;

    public GiftBoxData? GetGiftBox(uint id) => _arrGiftBoxData.Find(box => box._id == id);

    public GiftBoxData? GetGiftBoxByProductID(string product) => _arrGiftBoxData.Find(box => box._sProductId == product);

    public GiftBoxData? GetVipGiftBox() => _arrGiftBoxData.Find(static box => box._type == eGiftBoxVIP && box._uSubType == 0);

    public GiftBoxData? GetSuperVipGiftBox() => _arrGiftBoxData.Find(static box => box._type == eGiftBoxVIP && box._uSubType == Super);

    /// <summary>
    /// Doesn't check _uSubType, so among several week cards the first in the list is returned.
    /// </summary>
    public GiftBoxData? GetWeekCardBox() => _arrGiftBoxData.Find(static box => box._type == eGiftBoxWeekCard);
}
