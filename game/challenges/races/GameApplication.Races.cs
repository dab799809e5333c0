namespace Gloamhold;

public sealed partial class GameApplication
{
    /// <summary>Takes the hero to the start of a race, from the town or from another race. It costs nothing.</summary>
    public void EnterRace(SpecialLevelData level)
    {
        var hero = GetPlayer()!;
        EnterDungeon();
        hero.GetRoleStatus().RemoveStatusByCondition(eStatusRemoveCondition.eSRCNextLevel);
        hero.CalaculatePlayerAttr();
        var map = new GameMap(level);
        StartExpedition(map, map.Start);
    }

    void ShowRace(Race race)
    {
        race.Happened += moment =>
        {
            if (moment != RaceMoment.Over)
                return;
            var result = GetPlayer()!.Finish(race);
            Network?.SaveRaceRecord(race.Level, race.Collected, UndoUncounted(notice: "@raceUnheard"));
            Windows.Of<uiRaceResult>().ShowResult(result);
        };
        Windows.ShowWnd(eUIGameWndType.eWndMax); // hides the window of the town and that of ordinary layers
        Windows.Of<uiRace>().Watch(race);
    }
}
