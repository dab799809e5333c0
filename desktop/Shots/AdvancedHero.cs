namespace Gloamhold.Desktop;

/// <summary>Creates a hero who has come far, with the gear of one tier, wings and a pet.</summary>
static class AdvancedHero
{
    public const uint Toastfox = 1_000_000;
    const uint Tier = 12, Wings = 7;

    public static void Create(GameApplication game)
    {
        var hero = game.Data.Hero = new();
        hero.Create(null);
        hero.Equip(Tier);
        hero._uWingLevel = Wings;
        hero.OnGetPet(Toastfox);
    }
}
