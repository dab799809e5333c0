namespace Gloamhold;

/// <summary>Rare things that are counted for life. Jewels of a grade count together.</summary>
public enum Treasure
{
    GoldEye,
    Artisan,
    Tooth,
    Tears,
    Scale,
    NobleGem,
    EmpireGem,
    RoyalGem1,
    RoyalGem2,
    RoyalGem3,
    RoyalGem4,
    GoldGear,
}
