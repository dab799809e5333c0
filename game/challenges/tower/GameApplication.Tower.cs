namespace Gloamhold;

public sealed partial class GameApplication
{
    /// <summary>Starts the fight on the next floor of the tower. Returns false if no floor is left, or if the hero's bag is full, which the player is told.</summary>
    public bool ClimbTower()
    {
        var hero = GetPlayer()!;
        uint floor = hero.GetTowerPveLev();
        if (hero.Tower is not { } tower || tower.MonsterOf(floor) is not { } monster || !HasRoomForPrize(hero)
            || !GetGamePvp().StartPve(monster, new(GamePvp._PVPType.PVETower, End) { Ready = RestoreClimbHealth }))
            return false;
        GetGamePvp().Duel!.Ended += _ => hero.KeepTowerHealth(floor); // after the last blow he recovers a little
        hero.Did(Deed.StartedTowerFight);
        return true;

        void RestoreClimbHealth() // the hero begins with the health and mana that he had left on the last floor
        {
            hero.ResetHp(Math.Min(hero.GetMaxHp(), hero._uTowerPVEHP.data));
            hero.ResetMp((int)Math.Min(hero.GetMaxMp(), hero._uTowerPVEMP.data), dontcheck: true);
        }

        void End(TownFightResult result)
        {
            if (result.Won)
                hero.WinTowerFloor(tower, floor);
            ShowAtHome(() => Windows.Of<uiTowerPve>().ShowResultWnd(result.Won));
        }
    }

    /// <summary>True if the hero's bag has room for a prize. If not, tells the player.</summary>
    bool HasRoomForPrize(Player hero) => IsAllowed(hero.GetItemPackage().GetEmptySlotAmount() == 0 ? "1064" : null);
}
