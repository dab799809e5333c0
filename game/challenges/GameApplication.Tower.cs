namespace Gloamhold;

// The ways up: the tower's stairs, and the training ladder.
public sealed partial class GameApplication
{
    /// <summary>Leads the hero to whoever holds his floor of the tower. False if there is nobody.</summary>
    public bool ClimbTower()
    {
        var hero = GetPlayer()!;
        if (hero.Tower is not { } tower || tower.MonsterOf(hero.GetTowerPveLev()) is not { } monster || !GetGamePvp().StartPve(monster, new(GamePvp._PVPType.PVETower, End) { Ready = Tire }))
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
                hero.WinTowerFloor(tower, result);
            Windows.Of<uiTowerPve>().ShowResultWnd(result.Won);
        }
    }

    /// <summary>Leads the hero to whoever waits on the next rung. After some time that one goes mad. False if he has reached the top.</summary>
    public bool ClimbLadder()
    {
        var (hero, config) = (GetPlayer()!, Data.GetGameConfig());
        return hero.NextRung is { } rung && Data.GetMonsterData(rung.idMonster) is { } monster && GetGamePvp().StartPve(monster, new(GamePvp._PVPType.PVETrain, End)
        {
            Tricks = rung._AI,
            Seconds = config._crazyTimeTrain,
            TimeUp = () => GetGamePvp().GetPVPTarget()?.GetRoleStatus().AddStatus(config._crazyStatusIDTrain.data, 0, true, null),
        });

        void End(SideResult result)
        {
            var prizes = result.Won ? hero.ClimbRung() : [];
            if (result.Won)
                Network?.TellRungBeaten(hero._trainPveLv.data);
            Windows.Of<uiTrainPve>().ShowResultWnd(result.Won, prizes);
        }
    }
}
