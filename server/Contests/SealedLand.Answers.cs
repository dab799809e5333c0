/*
 * Builds the two kinds of answer that the game gets about the event: its whole state, and the
 * rankings of one part. MakeAnswer stores _state, which the constructor has loaded, and then
 * writes it out beside the rules from the tables. What the rivals have done is not in _state:
 * their wool, their damage and so the health left are computed from the time of the request. Rank
 * compares the hero with them by the same scores that decide the prizes.
 */
using System.Text.Json.Nodes;

namespace Gloamhold.Server;

sealed partial class SealedLand
{
    /// <summary>Saves the state of the event, and returns an answer with all of it and more values.</summary>
    public JsonObject MakeAnswer(params (string, object?)[] more)
    {
        // Warm, CountDamage and OpenChest change _state only in memory. Without this call the game
        // would hear of progress that the next request no longer finds.
        Save();
        // Clamped to 1 to 3, so it stays 3 while a last fight after the end is still accepted.
        int part = Part;
        var data = new JsonObject
        {
            ["curpart"] = part.ToJsonText(),
            ["nextparttime"] = (part < Parts ? StartOf(part + 1) : 0).ToJsonText(),
            ["begintime"] = FormatTime(Begins),
            ["endtime"] = FormatTime(Ends + 1),
            ["part1level"] = "1", // altars, guards and boss could have several levels, but have only one
            ["part2monsterlevel"] = "1",
            ["part3monsterlevel"] = "1",
            ["part3monsterhp"] = GetHealthLeft(part: 3, foe: 1).ToJsonText(),
        };
        var user = new JsonObject
        {
            ["part1altar"] = GivenWool.ToJsonText(),
            ["part1reward1"] = _state["part1reward1"].Text(),
            ["part1reward2"] = _state["part1reward2"].Text(),
            ["part2reward"] = _state["part2reward"].Text(),
            ["part2fightnum"] = GetFightCount(2).ToJsonText(),
            ["part3fightnum"] = GetFightCount(3).ToJsonText(),
            ["part3damages"] = string.Join(';', Enumerable.Range(0, SealedLandInfo.ElementCount).Select(i => _state[$"element{i}"].As(0L))),
        };
        // One text serves all three parts, because SendRankPrizes also takes the prizes of every
        // part from the same event type.
        string rankPrizes = string.Join(';', Tables.PrizesAsText(eEventType.eEventSealedLand));
        var rules = new JsonObject
        {
            ["part1levels"] = $"1_{NeededWool}",
            ["part1reward1"] = WriteChests("part1reward1"),
            ["part1reward2"] = WriteChests("part1reward2"),
            ["part1drop"] = WriteDrop(),
            ["part2monsterlevels"] = $"1_{GuardHealth}",
            ["part2reward1"] = Boss.FormatPrizes(),
            ["part2reward2"] = WriteChests("part2reward"),
            ["part3monster"] = Boss._weatherMonster.ToJsonText(),
            ["part3monsterlevels"] = $"1_{BossHealth}",
            ["part3monsterai1"] = string.Join(';', Boss._constantTricks),
            ["part3monsterai2"] = string.Join(';', Boss._elementTricks),
            ["part3reward"] = Boss.FormatPrizes(),
            ["part1rankreward"] = rankPrizes,
            ["part2rankreward"] = rankPrizes,
            ["part3rankreward"] = rankPrizes,
        };
        // The limits are 6 and 4 fights, the ones that CountDamage enforces.
        var answer = Ask.Yes([("data", data), ("cfg", rules), ("user", user), ("refreshInfoTime", 300), ("part2fightnummax", _maxFights[2]), ("part3fightnummax", _maxFights[3]),
            ("part2battletime", BattleSeconds), ("part3battletime", BattleSeconds), .. more]);
        // Adds to data and rules after they went into the answer, so the answer must hold these
        // same objects, not copies.
        for (int tower = 1; tower <= Towers; tower++)
        {
            data[$"part1altar{tower}"] = _state[$"altar{tower}"].As(0L).ToJsonText();
            // The rivals' wool stays apart from the hero's. For tower 1 and event 5, (1 + 5) % 4
            // is 2, so this altar gets .22 + .02 * 2, or 26% of it.
            answer[$"altarauto{tower}"] = GetRivalWool(tower).ToJsonText();
            // Before the second part begins, the rivals' elapsed time is clamped to 0, so each
            // guard still has his full health.
            data[$"part2monster{tower}hp"] = GetHealthLeft(part: 2, tower).ToJsonText();
            rules[$"part2monster{tower}"] = string.Join('_', [Boss._towers[tower - 1].Monster, .. Boss._towers[tower - 1].Tricks]);
        }
        return answer;
    }

    /// <summary>Returns the ranking of a part of the event. In the second part, each guard has a ranking of its own.</summary>
    public JsonObject Rank(int part)
    {
        // Past parts can still be ranked, but not those to come.
        if (part < 1 || part > Part)
            return Ask.No();
        var answer = Ask.Yes(("refreshTime", RankCacheSeconds));
        for (int foe = 1; foe <= (part == 2 ? Towers : 1); foe++)
        {
            string which = part == 2 ? $"{foe}" : "", value = part switch { 1 => "part1altar", 2 => $"part2val{foe}", _ => "part3val" };
            long own = GetOwnScore(part, foe);
            var others = GetRivalScores(part, foe);
            // 0 means unranked. It fits the list below, which leaves out all who have done
            // nothing.
            answer[$"myrank{which}"] = (own == 0 ? 0 : Participants.Place(own, others)).ToJsonText();
            answer[$"data{which}"] = new JsonArray([.. _participants.Rank(own, others).Select(one =>
            {
                var row = _ask.Describe(one.Who);
                row[value] = one.Done.ToJsonText();
                return row;
            })]);
        }
        return answer;
    }

    /// <summary>
    /// Asks the calendar for today, because _state keeps no drop rates. On a day without the event
    /// the text is empty.
    /// </summary>
    string WriteDrop() => Tables.GetCalendarEvent(eEventType.eEventSealedLand, Calendar.DayOf(_ask.Now)) is { _DropItemInfo: var drop }
        ? $"{drop._uDropTableID.data};{drop._uBossDropRate.data};{drop._uElitDropRate.data};{drop._uNormalDropRate.data}" : "";

    /// <summary>
    /// The order is that of Chests, whose positions are the indexes that OpenChest expects.
    /// </summary>
    static string WriteChests(string row) => string.Join(';', Chests(row).Select(static chest => chest.Format()));

    static string FormatTime(uint time) => DateTime.UnixEpoch.AddSeconds(time).ToString("yyyy-MM-dd HH:mm:ss", System.Globalization.CultureInfo.InvariantCulture);
}
