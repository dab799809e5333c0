namespace Gloamhold.Desktop;

/// <summary>A hero who has come far: in the gear of one tier, with wings and a pet.</summary>
static class HeroHome
{
    const int Tier = 12;
    const uint Wings = 7, Toastfox = 1000000;

    public static void Dress(GameApplication game)
    {
        var hero = game.Data.Hero = new();
        hero.Create(null);
        for (int slot = 0; slot < IPlayer.Slots; slot++)
            hero._equipPackage.CreateNewItem((uint)((slot == (int)UIEquipmentType.eEquipWeapon ? 111 : 101 + slot) * 1000 + Tier), 1, out _, slot);
        hero._uWingLevel = Wings;
        hero.OnGetPet(Toastfox);
    }
}
