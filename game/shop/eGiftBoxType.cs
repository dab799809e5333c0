namespace Gloamhold;

/// <summary>What a product of the stores is about.</summary>
public enum eGiftBoxType
{
    eGiftBoxVIP,
    eGiftBoxEquip,
    eGiftBoxMaterial,
    eGiftBoxOffsale,
    eGiftBoxExplorer,
    eGiftBoxDiamond,
    eGiftBoxPetFood,
    eGiftBoxGem,
    eGiftBoxPet,
    eGiftBoxWeekCard,
    eGiftBoxSuit,
}
