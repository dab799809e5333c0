namespace Gloamhold;

/// <summary>The kinds of store products.</summary>
public enum eGiftBoxType
{
    eGiftBoxVIP,
    eGiftBoxEquip,
    eGiftBoxMaterial,
    eGiftBoxOffsale,
    eGiftBoxExplorer, // for the pass
    eGiftBoxDiamond,
    eGiftBoxPetFood,
    eGiftBoxGem,
    eGiftBoxPet,
    eGiftBoxWeekCard,
    eGiftBoxSuit, // for new heroes
}
