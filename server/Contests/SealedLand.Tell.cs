/*
 * Answers the game with JSON in which most numbers are written as text. Tell sorts the values into
 * data for the course of the event, cfg for its rules and user for the hero's own progress, and
 * then adds what belongs to each tower. Rank gives the hero's place and the list of contenders,
 * once for the whole part or once for each guard. Both depend on Part, which follows from the time
 * of the request, so the same call can give another answer later.
 */
using System.Text.Json.Nodes;

namespace Gloamhold.Server;

// The answers that the game gets.
sealed partial class SealedLand
{
    /// <summary>Returns an answer with the whole state of the event, and more values.</summary>
    public JsonObject Tell(params (string, object?)[] more)
    {
        Keep();
        // If Begins is 1000 and Ends is 1299, each part takes 100 seconds. At 1150 this is 2, and
        // nextparttime is 1200. In the third part nextparttime is 0, because no other follows.
        // Ends is the last second that belongs to the event, so endtime is one more, 1300.
        int part = Part;
        var data = new JsonObject
        {
            ["curpart"] = part.Digits(),
            ["nextparttime"] = (part < Parts ? StartOf(part + 1) : 0).Digits(),
            ["begintime"] = Moment(Begins),
            ["endtime"] = Moment(Ends + 1),
            ["part1level"] = "1",
            ["part2monsterlevel"] = "1",
            ["part3monsterlevel"] = "1",
            ["part3monsterhp"] = Left(3, 1).Digits(),
        };
        // An element without an entry in _state is written as 0, so part3damages has a number at
        // every position.
        var user = new JsonObject
        {
            ["part1altar"] = Given.Digits(),
            ["part1reward1"] = _state["part1reward1"].Text(),
            ["part1reward2"] = _state["part1reward2"].Text(),
            ["part2reward"] = _state["part2reward"].Text(),
            ["part2fightnum"] = Fought(2).Digits(),
            ["part3fightnum"] = Fought(3).Digits(),
            ["part3damages"] = string.Join(';', Enumerable.Range(0, SealedLandInfo.Elements).Select(i => _state[$"element{i}"].As(0L))),
        };
        string places = string.Join(';', Tables.TellPrizes(eEventType.eEventSealedLand));
        // The 1 before each underscore is the level, and has to match the levels in data, which
        // are 1 too.
        var rules = new JsonObject
        {
            ["part1levels"] = $"1_{Need}",
            ["part1reward1"] = TellChests("part1reward1"),
            ["part1reward2"] = TellChests("part1reward2"),
            ["part1drop"] = TellDrop(),
            ["part2monsterlevels"] = $"1_{GuardHealth}",
            ["part2reward1"] = Self.TellPrizes(),
            ["part2reward2"] = TellChests("part2reward"),
            ["part3monster"] = Self._weather.Digits(),
            ["part3monsterlevels"] = $"1_{BossHealth}",
            ["part3monsterai1"] = string.Join(';', Self._habits),
            ["part3monsterai2"] = string.Join(';', Self._answers),
            ["part3reward"] = Self.TellPrizes(),
            ["part1rankreward"] = places,
            ["part2rankreward"] = places,
            ["part3rankreward"] = places,
        };
        var answer = Ask.Yes([("data", data), ("cfg", rules), ("user", user), ("refreshInfoTime", 300), ("part2fightnummax", _fights[2]), ("part3fightnummax", _fights[3]),
            ("part2battletime", BattleSeconds), ("part3battletime", BattleSeconds), .. more]);
        // Towers count from 1 in the keys and as foes, but from 0 in _towers, hence tower - 1
        // below.
        for (int tower = 1; tower <= Towers; tower++)
        {
            data[$"part1altar{tower}"] = _state[$"altar{tower}"].As(0L).Digits();
            answer[$"altarauto{tower}"] = TheirAltar(tower).Digits();
            data[$"part2monster{tower}hp"] = Left(2, tower).Digits();
            // The monster comes first and its tricks follow: monster 7 with the tricks 3 and 4
            // becomes "7_3_4".
            rules[$"part2monster{tower}"] = string.Join('_', [Self._towers[tower - 1].Monster, .. Self._towers[tower - 1].Tricks]);
        }
        return answer;
    }

    /// <summary>Returns the ranking of a part of the event. In the second part, each guard has a ranking of its own.</summary>
    public JsonObject Rank(int part)
    {
        // Refuses numbers below 1 and parts that haven't begun.
        if (part < 1 || part > Part)
            return Ask.No();
        var answer = Ask.Yes(("refreshTime", RankSeconds));
        for (int foe = 1; foe <= (part == 2 ? Towers : 1); foe++)
        {
            // The second part numbers its keys by guard, such as myrank2, data2 and part2val2. The
            // other parts run the loop once and use myrank and data without a number.
            string which = part == 2 ? $"{foe}" : "", value = part switch { 1 => "part1altar", 2 => $"part2val{foe}", _ => "part3val" };
            long own = Done(part, foe);
            var others = Standing(part, foe);
            // Place counts only rivals with more than the hero: with 200 against 300, 200 and 50
            // he is second. Without the check for 0, a hero who did nothing would get a place too.
            answer[$"myrank{which}"] = (own == 0 ? 0 : Participants.Place(own, others)).Digits();
            answer[$"data{which}"] = new JsonArray([.. _others.Rank(own, others).Select(one =>
            {
                // The row is changed and then put into the array, so each contender needs an
                // object of his own: a JSON node can have only one parent.
                var row = _ask.Describe(one.Who);
                row[value] = one.Done.Digits();
                return row;
            })]);
        }
        return answer;
    }

    /// <summary>
    /// The four values keep a fixed order: table, boss, elite, normal. If the calendar has no such
    /// event today, the pattern fails and the text is empty.
    /// </summary>
    string TellDrop() => Tables.GetCalendarEvent(eEventType.eEventSealedLand, Calendar.DayOf(_ask.Now)) is { _DropItemInfo: var drop }
        ? $"{drop._uDropTableID.data};{drop._uBossDropRate.data};{drop._uElitDropRate.data};{drop._uNormalDropRate.data}" : "";

    /// <summary>
    /// Chests finds the row by its position in _chestRows, so part2reward, the third name there,
    /// selects the chests whose _row is 3.
    /// </summary>
    static string TellChests(string row) => string.Join(';', Chests(row).Select(static chest => chest.Tell()));

    /// <summary>
    /// Gives UTC: 90 becomes "1970-01-01 00:01:30". The invariant culture keeps the calendar and
    /// the separators independent of the server's settings.
    /// </summary>
    static string Moment(uint time) => DateTime.UnixEpoch.AddSeconds(time).ToString("yyyy-MM-dd HH:mm:ss", System.Globalization.CultureInfo.InvariantCulture);
}
