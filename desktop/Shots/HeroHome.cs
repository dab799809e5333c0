namespace Gloamhold.Desktop;

/// <summary>A hero who has come far: in the gear of one tier, with wings and a pet.</summary>
static class HeroHome
{
    public const uint Toastfox = 1_000_000;
    const uint Tier = 12, Wings = 7;

    public static void Dress(GameApplication game)
    {
        var hero = game.Data.Hero = new();
        hero.Create(null);
        hero.Equip(Tier);
        hero._uWingLevel = Wings;
        hero.OnGetPet(Toastfox);
    }
}
