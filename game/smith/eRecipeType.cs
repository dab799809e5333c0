namespace Gloamhold;

public enum eRecipeType
{
    eRecipeIronBlockType,
    eRecipeWeaponType,
    eRecipeOmamentType,
    eRecipeArmorType,

    /// <summary>Whoever asks for it means all of them.</summary>
    eRecipeTypeMax,
}
