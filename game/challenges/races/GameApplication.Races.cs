namespace Gloamhold;

// The races against the clock.
public sealed partial class GameApplication
{
    /// <summary>Leads him to the start of a race, from the town or from the end of another one. It costs nothing.</summary>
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
        Windows.ShowWnd(eUIGameWndType.eWndMax); // neither the town nor what surrounds him on other layers
        Windows.Of<uiRace>().Watch(race);
    }
}
