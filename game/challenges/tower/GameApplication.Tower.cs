namespace Gloamhold;

// The tower's stairs.
public sealed partial class GameApplication
{
    /// <summary>Leads the hero to whoever holds his floor of the tower. False if there is nobody, or his bag is full, which he is told.</summary>
    public bool ClimbTower()
    {
        var hero = GetPlayer()!;
        uint floor = hero.GetTowerPveLev();
        if (hero.Tower is not { } tower || tower.MonsterOf(floor) is not { } monster || !HasPlaceForPrize(hero)
            || !GetGamePvp().StartPve(monster, new(GamePvp._PVPType.PVETower, End) { Ready = Tire }))
            return false;
        hero.Did(Deed.StartedTowerFight);
        return true;

        void Tire() // he brings what the floors below have left him
        {
            hero.ResetHp(Math.Min(hero.GetMaxHp(), hero._uTowerPVEHP.data));
            hero.ResetMp((int)Math.Min(hero.GetMaxMp(), hero._uTowerPVEMP.data), dontcheck: true);
        }

        void End(SideResult result)
        {
            if (result.Won)
                hero.WinTowerFloor(tower, floor, result);
            Windows.Of<uiTowerPve>().ShowResultWnd(result.Won);
        }
    }

    /// <summary>Nobody climbs for what he can't carry.</summary>
    bool HasPlaceForPrize(Player hero) => MayGo(hero.GetItemPackage().GetEmptySlotAmount() == 0 ? "1064" : null);
}
