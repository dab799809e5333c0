namespace Gloamhold;

/// <summary>Why a weapon glows. The first reason in this order shows.</summary>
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
