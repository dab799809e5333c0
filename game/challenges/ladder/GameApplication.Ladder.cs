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
        return hero.NextRung is { } rung && Data.GetMonsterData(rung.idMonster) is { } monster && GetGamePvp().StartPve(monster, new(GamePvp._PVPType.PVETrain, End)
        {
            Tricks = rung._AI,
            TimeLimit = config._crazyTimeTrain,
            TimeUp = () => GetGamePvp().GetPVPTarget()?.GetRoleStatus().AddStatus(config._crazyStatusIDTrain.data, durationOverride: 0, unsaved: true, skillOwner: null),
        });

        void End(TownFightResult result)
        {
            var prizes = result.Won ? hero.ClimbRung() : [];
            if (result.Won)
                Network?.TellRungBeaten(hero._trainPveLv.data);
            ShowAtHome(() => Windows.Of<uiTrainPve>().ShowResultWnd(result.Won, prizes));
        }
    }
}
