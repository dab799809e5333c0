/*
 * Fills the mine war window with made-up rivals and log entries and opens it in one of several
 * states. Each sample calls Example, which replaces the state of the war and its log, picks the
 * page, the mine and the unread entry, and then shows the window.
 */
using System.Text.Json.Nodes;
using static Gloamhold.MineWarLog._logEvent;

namespace Gloamhold;

// Examples of the mine war window, for pictures and tests.
public partial class uiMineWar
{
    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", () => Example()),
        ("log", () => Example(page: 1)),
        ("held", () => Example(detail: 3)),
        ("own", () => Example(detail: OwnExample)),
        ("free", () => Example(detail: War.Rules.ReservedMine)),
        ("lost", () => Example(defence_fail)),
        ("won", () => Example(challenge_success)),
        ("over", () => Example(finish)),
        ("kept", () => Example(defence_success)),
    ];

    /// <summary>
    /// Three places before the reserved mine, so a ReservedMine of 10 gives 7. It has to be at
    /// least 3, or the index is negative.
    /// </summary>
    int OwnExample => War.Rules.ReservedMine - 3;

    void Example(MineWarLog._logEvent news = none, int page = 0, int detail = -1)
    {
        for (uint town = 2; town < 5; town++)
            Data._dicServerList.TryAdd(town, "Duskwater");
        // The first object takes the guard and the kind and output of each size; the holders go
        // into the object at the number of their mine's size.
        var info = new JsonArray(new JsonObject { ["monster"] = "8011" }, new JsonObject(), new JsonObject(), new JsonObject(), new JsonObject());
        foreach (var (size, kind, output) in new[] { ("huge", 1, 1200), ("large", 4, 4), ("medium", 2, 6), ("small", 1, 160) })
            (info[0]![$"{size}type"], info[0]![$"{size}output"]) = (kind, output);
        // The hero's mine is always held and the reserved one always free. Before the reserved
        // one, each third mine from 6 on is free too, unless it is the hero's. Mine 0 gets 1.3
        // times the hero's strength, enough to be marked as strong.
        foreach (var (i, (size, index)) in War.Rules.Mines.Index())
            if (i == OwnExample || i != War.Rules.ReservedMine && (i < 4 || i % 3 != 0 || i > War.Rules.ReservedMine))
                info[(int)size]![index.ToString()] = new JsonObject
                {
                    ["playerid"] = i == OwnExample ? Hero._idPlayer : 1000 + i,
                    ["serverid"] = War.Rules == MineWarRules.World ? 1 + i % 4 : 0,
                    ["name"] = SamplePlayers.NameOf(i),
                    ["face"] = 1 + i % 11,
                    ["frame"] = i % 4 == 3 ? 206 : IPlayer.FirstFrame,
                    ["power"] = (uint)(Hero.GetFightVaule() * (i == 0 ? 1.3f : .9f)),
                    ["starttime"] = Now - 2000 - i * 900,
                    ["protecttime"] = War.Rules.ShieldSeconds > 0 && i % 5 == 1 ? Now + 900 : 0,
                };
        War.UnpackInfo(new() { ["areaid"] = 4, ["info"] = info }, Now);
        War.Log.Clear();
        // Times rise by 20 minutes per entry, because Refresh expects the oldest first. Only the
        // entry of the kind asked for is unread, so at most one note is due.
        War.Log.AddRange(Enum.GetValues<MineWarLog._logEvent>().Skip(1).Select((what, i) => new MineWarLog
        {
            _event = what,
            time = Now - 9000 + (uint)i * 1200,
            minetype = 2,
            attacker_name = "Bartholomew Marmalade",
            serverid = War.Rules == MineWarRules.World ? 2u : 0,
            occupie = i % 2 == 1,
            outputtype = 4,
            mineTake = what is finish ? 20_000 : 340,
            mineRemain = what is occupy or defence_success or challenge_fail ? 0 : 1250,
            _read = what != news,
        }));
        (_note.Active, _notedEntry, _detailMine, _pages[page].On) = (false, null, detail, true);
        Windows.Show(this);
    }
}
