/*
 * Fills the hero and the shared data with made-up opponents, past duels and a rank, then opens the
 * arena window on a chosen page or with a result banner.
 */
namespace Gloamhold;

// Examples of the arena window, for pictures and tests.
public sealed partial class uiArena
{
    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", () => Example(0)),
        ("log", () => Example(1)),
        ("prizes", () => Example(2)),
        ("won", () =>
        {
            // Example sets the rank to 1240 afterwards, so the banner tells of a climb from 1300
            // to 1240.
            Hero.SetPVPRank(1300);
            ShowResultWnd(true, Hero.GetPVPRank());
            Example(0);
        }),
        ("lost", () =>
        {
            Example(0);
            ShowResultWnd(false, Hero.GetPVPRank());
        }),
    ];

    void Example(int page)
    {
        string build = Hero.PackToJsonData(bSynch: true);
        Data._arrCurrentPvpTargetList.Clear();
        // Ranks run from 1190 to 1290 around the hero's 1240, and power falls from 1.3 to 0.7
        // times his, which gives harder, equal and lower-ranked rivals.
        Data._arrCurrentPvpTargetList.AddRange(SamplePlayers.Make(5, (one, i) =>
            (one._uFrame, one._keyvalue, one._combat, one._playerdata) = (22 + i % 4, 1190 + i * 25, (uint)(Hero.GetFightVaule() * (1.3f - i * .15f)), build)));
        Hero._arrPVPRecord.Clear();
        foreach (var (i, foe) in Data._arrCurrentPvpTargetList.Index())
            Hero._arrPVPRecord.Add(new()
            {
                _uFace = foe._uFace,
                _uFrame = foe._uFrame,
                _name = foe._name,
                _combat = foe._combat,
                _level = foe._level,
                _keyvalue = (uint)(i % 3) * 11,
                _result = i % 4,
                _time = "2026-12-21 12:00",
                _playerdata = build,
            });
        Hero.SetPVPRank(1240);
        // Marks the list as today's, so that AskForRivals doesn't request another.
        Hero._uLastFlashPVPTargetListTime.data = Game.GetServerTime();
        _pages[page].On = true;
        Windows.Show(this);
    }
}
