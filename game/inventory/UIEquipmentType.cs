namespace Gloamhold;

/// <summary>The places where the hero wears something.</summary>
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
    eEquipProtect,
    eEquipWeapon,
    eEquipMax,
}
