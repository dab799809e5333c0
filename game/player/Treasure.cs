namespace Gloamhold;

/// <summary>Rare items whose total the hero's save keeps. Jewels of one grade count together.</summary>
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
