/*
 * Names what happens when an item is used; the item window offers use of non-gear with another
 * effect than None, and the Chest effect also makes a sale ask first.
 */
namespace Gloamhold;

/// <summary>What using an item does.</summary>
public enum eItemEffectType
{
    eItemEffectTypeNone,
    eItemEffectTypeAddHP,
    eItemEffectTypeAddMP,
    eItemEffectTypeAddStatus,
    eItemEffectTypeAddExtMoney,
    eItemEffectTypeDoubleExp,
    eItemEffectRandomTransport,
    eItemEffectFollowStone, // removes the common monsters beside the hero
    eItemEffectTransportNearEnter,
    eItemEffectSoulItem,
    eItemEffectPetItem,
    eItemEffectTypeAddHPPercent,
    eItemEffectTypeAddMPPercent,
    eItemEffectTypeHeadFrame,
    eItemEffectTypeDropID,
    eItemEffectTypeRandomExchange,
    eItemEffectTypeRideItem,
    eItemEffectTypeSkin,
    eItemEffectTypeChest,
}
