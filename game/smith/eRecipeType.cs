namespace Gloamhold;

public enum eRecipeType
{
    eRecipeIronBlockType,
    eRecipeWeaponType,
    eRecipeOmamentType,
    eRecipeArmorType,

    /// <summary>Stands for all kinds in queries.</summary>
    eRecipeTypeMax,
}
