namespace Gloamhold;

/// <summary>The reasons why a weapon glows, the most important first: a status, a skill, a critical blow, an element, its strengthening level.</summary>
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
