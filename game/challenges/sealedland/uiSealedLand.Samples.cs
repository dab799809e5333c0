/*
 * Builds made-up states of the sealed land and shows the window with them. Example writes a server
 * answer as JSON and passes it through the SealedLandInfo constructor, so the samples use the same
 * parsing as a real answer. It replaces the shared state, the rankings and the mark of seen
 * stories in Data, and the result samples build on the state it leaves there.
 */
using System.Text.Json.Nodes;

namespace Gloamhold;

// Examples of each part of the sealed land, for pictures and tests.
public sealed partial class uiSealedLand
{
    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("altars", static () => Example(1, 0)),
        ("guards", static () => Example(2, 0)),
        ("chest", static () => Example(2, 0, tower: 1)),
        ("weather", static () => Example(3, 0)),
        ("prizes", static () => Example(2, PrizesPage)),
        ("ranks", static () => Example(2, RanksPage)),
        ("story", static () => Example(1, 0, storyPart: 0)),
        ("story2", static () => Example(2, 0, storyPart: 1)),
        ("story3", static () => Example(3, 0, storyPart: 2)),
        ("result", () =>
        {
            Example(3, 0);
            ShowResult(State!, 0, new(900_000, 0, 340_000, 1_200_000, 20_000));
            // Comes after ShowResult, which empties the prize line.
            ShowPrize(State!, 48_200_000);
        }),
        ("result2", () =>
        {
            Example(2, 0);
            ShowResult(State!, 3, new(30_000, 0, 0, 0, 0));
            ShowPrize(State!, 30_000);
        }),
        ("away", static () =>
        {
            // One second past the end the event is over, and without a state Refresh shows the
            // waiting text.
            if (Data.GetCurEvent(eEventType.eEventSealedLand) is { } landEvent)
                Game.SetServerTime(landEvent._uEndTime + 1);
            Data._sealedLand = null;
            Windows.Show<uiSealedLand>();
        }),
    ];

    /// <summary>
    /// No part is above 3, so the default storyPart keeps the story away. A sample that wants the
    /// story passes one less than its part.
    /// </summary>
    static void Example(int part, int page, int tower = 0, int storyPart = 3)
    {
        var row = Data._arrWorldBoss[5];
        uint now = Game.GetServerTime();
        string Chests(int which) => string.Join(';', Data._arrSealedChest.Where(chest => chest._row == which).Select(static chest => chest.Format()));
        // The second number of an entry is the last place that gets the prize, and items follow as
        // pairs of id and count: "2_3_1_40_201035_1" gives places up to 3 40 of item 1 and one of
        // item 201035.
        const string Places = "1_1_1_60_201035_2;2_3_1_40_201035_1;4_10_1_25;11_40_1_10";
        var data = new JsonObject
        {
            ["curpart"] = part,
            ["nextparttime"] = part < 3 ? now + 40_000 : 0,
            ["begintime"] = $"{part}{storyPart}",
            ["endtime"] = DateTime.UnixEpoch.AddSeconds(now + 40_000).ToString("s"),
            ["part1level"] = 1,
            ["part2monsterlevel"] = 1,
            ["part3monsterlevel"] = 1,
            ["part3monsterhp"] = row._health / 3,
        };
        var rules = new JsonObject
        {
            ["part1levels"] = "1_2000",
            ["part1reward1"] = Chests(1),
            ["part1reward2"] = Chests(2),
            ["part2reward2"] = Chests(3),
            ["part2monsterlevels"] = $"1_{row._health / 3}",
            ["part3monsterlevels"] = $"1_{row._health}",
            ["part2reward1"] = row.FormatPrizes(),
            ["part3reward"] = row.FormatPrizes(),
            ["part3monster"] = row._weatherMonster,
            ["part3monsterai1"] = string.Join(';', row._constantTricks),
            ["part3monsterai2"] = string.Join(';', row._elementTricks),
            ["part1rankreward"] = Places,
            ["part2rankreward"] = Places,
            ["part3rankreward"] = Places,
        };
        // The altars get 530, 420, 310 and 200 wool, and each needs 2000 / 4 = 500. The surplus 30
        // doesn't count, so the common share is 1430 / 2000 = 71.5%. The second guard has no
        // health left, which the chest sample needs.
        for (int i = 1; i <= SealedLandInfo.TowerCount; i++)
        {
            (data[$"part1altar{i}"], data[$"part2monster{i}hp"]) = (640 - i * 110, i == 2 ? 0 : row._health / (3 + i));
            rules[$"part2monster{i}"] = string.Join('_', [row._towers[i - 1].Monster, .. row._towers[i - 1].Tricks]);
        }
        // The first of the hero's own chests is taken. The fights left are 6 - 2 = 4 in part 2 and
        // 4 - 1 = 3 in part 3.
        var user = new JsonObject { ["part1altar"] = 38, ["part1reward1"] = "1", ["part3damages"] = "5200000;0;48000000;910000;0", ["part2fightnum"] = 2, ["part3fightnum"] = 1 };
        Data._sealedLand = new(new()
        {
            ["data"] = data,
            ["cfg"] = rules,
            ["user"] = user,
            ["refreshInfoTime"] = 9999,
            ["part2fightnummax"] = 6,
            ["part3fightnummax"] = 4,
            ["part2battletime"] = 60,
            ["part3battletime"] = 60,
        }, now);
        Array.Fill(Data._sealedLandRanks, new(SamplePlayers.MakeFighters(row._health / 30), 4, now + 9999));
        Data._showSealedLandStory.data = storyPart;
        var window = Windows.Of<uiSealedLand>();
        // Show may still change this: in part 1 altar 0 is already full, so the selection moves on
        // to altar 1.
        window._selectTower = tower;
        window._pages[page].On = true;
        Windows.Show(window);
    }
}
