namespace Gloamhold;

/// <summary>The reasons why a weapon glows, the most important first.</summary>
public enum _eWeaponEffect
{
    RUNE,
    ACTIVE,
    DUNT,
    ELEMENT_ICE,
    ELEMENT_FIRE,
    ELEMENT_THUNDER,
    ELEMENT_TOXIC,
    STRENGTH,
}
