namespace Gloamhold;

public sealed partial class GameApplication
{
    const string TopReachedText = "40090054";

    /// <summary>Starts the fight on the next rung, whose monster hits harder and faster after a while. Returns false if the hero can't climb, and tells the player why.</summary>
    public bool ClimbLadder()
    {
        var (hero, config) = (GetPlayer()!, Data.GetGameConfig());
        if (!HasRoomForPrize(hero) || !IsAllowed(hero.NextRung is null ? TopReachedText : null))
            return false;
        List<Item>? prizes = null;
        if (hero.NextRung is not { } rung || Data.GetMonsterData(rung.idMonster) is not { } monster || !GetGamePvp().StartPve(monster, new(GamePvp._PVPType.PVETrain, End)
        {
            Tricks = rung._AI,
            TimeLimit = config._crazyTimeTrain,
            TimeUp = () => GetGamePvp().GetPVPTarget()?.GetRoleStatus().AddStatus(config._crazyStatusIDTrain.data, durationOverride: 0, unsaved: true, skillOwner: null),
        }))
            return false;
        hero.Killed += CountRung;
        return true;

        void CountRung(Monster beaten) => Climb(); // at once, not after the victory dance: the player may close the game meanwhile

        void Climb()
        {
            prizes = hero.ClimbRung();
            Network?.TellRungBeaten(hero._trainPveLv.data);
        }

        void End(TownFightResult result)
        {
            hero.Killed -= CountRung;
            if (result.Won && prizes is null) // the hero fell together with his foe
                Climb();
            Windows.Of<uiTrainPve>().ShowResultWnd(result.Won, prizes ?? []);
        }
    }
}
