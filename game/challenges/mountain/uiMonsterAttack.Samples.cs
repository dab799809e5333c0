/*
 * Puts made-up data where the window looks for the server's answers, then shows the window.
 * Example writes the state and the ranking into Data and picks the page, and the samples vary its
 * arguments or add a fight result; "away" instead removes the state.
 */
using System.Text.Json.Nodes;

namespace Gloamhold;

// Examples of Mount Hiccup's visit, for pictures and tests.
public sealed partial class uiMonsterAttack
{
    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", () => Example(0)),
        ("beaten", () => Example(0, healthPercent: 0)),
        ("prizes", () => Example(1)),
        ("ranks", () => Example(2)),
        ("result", () =>
        {
            // ShowPrize does nothing without a state, so Example comes first. ShowResult empties
            // the loot and the prize line, so ShowPrize has to follow it.
            Example(0);
            ShowResult("8051", true);
            ShowPrize(48_200_000);
        }),
        ("away", () =>
        {
            // Moves the clock one second past the end, so that the visit is over as well as its
            // state missing.
            if (Data.GetCurEvent(eEventType.eEventWorldBoss) is { } visit)
                Game.SetServerTime(visit._uEndTime + 1);
            Data._monsterAttack = null;
            Windows.Show(this);
        }),
    ];

    void Example(int page, int healthPercent = 64)
    {
        var row = Data._arrWorldBoss[5];
        uint now = Game.GetServerTime();
        var info = new JsonObject
        {
            ["endTime"] = now + 200_000,
            ["curBossLevel"] = 1,
            ["boss"] = $"1_{row._monster}_{row._health}",
            ["curBossHp"] = row._health / 100 * healthPercent,
            ["buff"] = row._buff,
            ["ai"] = string.Join(';', row._tricks),
            ["killBossReward"] = row.FormatPrizes(),
            ["randReward"] = "1_1_150_404001_1;3_1_100;10_1_60;40_1_20",
            ["celebrateBegin"] = now + 200_000,
            ["celebrateEnd"] = now + 400_000,
        };
        for (uint line = 0; line < CommonDefine._shop_items_max; line++)
            info[$"celebrateItem{line}"] = CelebrationData.FormatOffers(line + 1, row._layer, row._coin);
        for (int i = 0; i < MonsterAttackInfo.GuardCount; i++)
            info[$"monster{i}"] = $"1_{row._guards[i].One}";
        // The damage is about 2% of the boss's full health, whatever healthPercent says.
        Data._monsterAttack = new(new() { ["info"] = info, ["damage"] = row._health / 51, ["rank"] = 4, ["challenge"] = 2, ["monster"] = $"0;{now};0" });
        Data._monsterAttackRank = SamplePlayers.MakeFighters(row._health / 30);
        _pages[page].On = true;
        Windows.Show(this);
    }
}
