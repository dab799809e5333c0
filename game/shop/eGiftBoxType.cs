namespace Gloamhold;

/// <summary>The kinds of store products.</summary>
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
