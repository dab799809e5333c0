namespace Gloamhold;

// The races against the clock.
public sealed partial class GameApplication
{
    /// <summary>Takes the hero to the start of a race, from the town or from another race. It costs nothing.</summary>
    public void EnterRace(SpecialLevelData level)
    {
        var hero = GetPlayer()!;
        GoDown();
        hero.GetRoleStatus().RemoveStatusByCondition(eStatusRemoveCondition.eSRCNextLevel);
        hero.CalaculatePlayerAttr();
        var map = new GameMap(level);
        Stand(map, map.Start);
    }

    void Watch(Race race)
    {
        race.Happened += moment =>
        {
            if (moment != RaceMoment.Over)
                return;
            var result = GetPlayer()!.Finish(race);
            Network?.SaveRaceRecord(race.Level, race.Got, Uncounted(notice: "@raceUnheard"));
            Windows.Of<uiRaceResult>().Tell(result);
        };
        Windows.ShowWnd(eUIGameWndType.eWndMax); // hides the window of the town and that of ordinary layers
        Windows.Of<uiRace>().Watch(race);
    }
}
