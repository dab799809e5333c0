/*
 * Numbers the gear slots from 0, so a value doubles as a package index and matches _subType.
 */
namespace Gloamhold;

/// <summary>The gear slots.</summary>
public enum UIEquipmentType
{
    eEquipHead,
    eEquipClothes,
    eEquipShoulder,
    eEquipTrousers,
    eEquipShoes,
    eEquipGloves,
    eEquipNecklace,
    eEquipRing,
    eEquipProtect, // a shield
    eEquipWeapon,
    eEquipMax,
}
