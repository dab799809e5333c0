namespace Gloamhold;

/// <summary>What a recipe makes. The last one stands for all of them.</summary>
public enum eRecipeType
{
    eRecipeIronBlockType,
    eRecipeWeaponType,
    eRecipeOmamentType,
    eRecipeArmorType,
    eRecipeTypeMax,
}
