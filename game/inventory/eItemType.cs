/*
 * Sorts items into kinds, of which gems, materials and demons need a question before sale.
 */
namespace Gloamhold;

public enum eItemType
{
    eItemTypeUnknow,
    eItemTypeEquip,
    eItemTypeConsume,
    eItemTypeMaterial,
    eItemTypeGem,
    eItemTypeChest,
    eItemTypeOther,
    eItemTypeDemon,
    eItemTypeMission,
    eItemTypeGemCoin,
    eItemTypeHeaderFrame,
    eItemTypeRandomItem,
}
