namespace Gloamhold;

public sealed partial class GameApplication
{
    /// <summary>Starts the fight on the next floor of the tower. Returns false if no floor is left, or if the hero's bag is full, which the player is told.</summary>
    public bool ClimbTower()
    {
        var hero = GetPlayer()!;
        uint floor = hero.GetTowerPveLev();
        bool counted = false;
        if (hero.Tower is not { } tower || tower.MonsterOf(floor) is not { } monster || !HasRoomForPrize(hero)
            || !GetGamePvp().StartPve(monster, new(GamePvp._PVPType.PVETower, End) { Ready = RestoreClimbHealth }))
            return false;
        hero.Killed += CountFloor;
        hero.Did(Deed.StartedTowerFight);
        return true;

        void RestoreClimbHealth() // the hero begins with the health and mana that he had left on the last floor
        {
            hero.ResetHp(Math.Min(hero.GetMaxHp(), hero._uTowerPVEHP.data));
            hero.ResetMp((int)Math.Min(hero.GetMaxMp(), hero._uTowerPVEMP.data), dontcheck: true);
        }

        void CountFloor(Monster beaten) // at once, not after the victory dance: a save must never hold the loot of a monster that still waits on its floor
        {
            counted = true;
            hero.WinTowerFloor(tower, floor, new(FightResult.Won, Seconds: 0, hero.GetHp(), hero.GetMp(), FoeHp: 0, default));
        }

        void End(TownFightResult result)
        {
            hero.Killed -= CountFloor;
            if (counted)
                hero.KeepTowerHealth(floor, result);
            else if (result.Won) // the hero fell together with his foe
                hero.WinTowerFloor(tower, floor, result);
            Windows.Of<uiTowerPve>().ShowResultWnd(result.Won);
        }
    }

    /// <summary>True if the hero's bag has room for a prize. If not, tells the player.</summary>
    bool HasRoomForPrize(Player hero) => IsAllowed(hero.GetItemPackage().GetEmptySlotAmount() == 0 ? "1064" : null);
}
