using System.Text.Json.Nodes;

namespace Gloamhold.Server;

// The answers about a mine war. The field is all its ore mines.
sealed partial class MineWarState
{
    /// <summary>Returns an answer with the whole state of the mine war, and more values.</summary>
    public JsonObject MakeAnswer(params (string, object?)[] more)
    {
        var table = new JsonObject { ["monster"] = Area._monster.ToJsonText() };
        var info = new JsonArray(table); // after the table comes an object for each size, with its held mines by their index
        foreach (var size in Enum.GetValues<MineWar._MineType>().Skip(1))
        {
            string name = size.ToString().ToLowerInvariant();
            (table[$"{name}type"], table[$"{name}output"]) = (OutputOf(size).Kind.ToJsonText(), OutputOf(size).Output.ToJsonText());
            info.Add((JsonNode)new JsonObject());
        }
        foreach (var (i, (size, index)) in _rules.Mines.Index())
            if ((i == _heldMine ? _hero : _mines[i].Owner == 0 ? null : Rivals.Find(_ask, _mines[i].Owner)) is { } holder)
            {
                var row = _ask.Describe(holder);
                (row["power"], row["starttime"]) = (holder.Power.ToJsonText(), _mines[i].Since.ToJsonText());
                // "loss" is the metal that has left the mine already: paid to its holder or plundered.
                (row["loss"], row["protecttime"]) = (_mines[i].Paid.ToJsonText(), _mines[i].SafeUntil.ToJsonText());
                info[(int)size]![index.ToString()] = row;
            }
        long known = _ask.Whole("known"); // the last log entry that the game has. The server keeps that too, because the game may end before it has saved it
        var log = new JsonArray([.. _log.Where(one => one?["id"].As(0L) > known).Select(static one => one!.DeepClone())]);
        return Ask.Yes([("areaid", _areaId), ("info", info), ("usetime", SecondsUsed(Calendar.DayOf(_ask.Now))), ("log", log), .. more]);
    }

    JsonObject Refuse(string why)
    {
        var answer = MakeAnswer(("code", why));
        answer["result"] = "fail";
        return answer;
    }

    /// <summary>Returns the ranking of this week by the metal won.</summary>
    public JsonObject Rank()
    {
        double metalPerHero = Calendar.Week * MineWarRules.MaxOccupyTime / Minute * OutputOf(MineWar._MineType.Medium).Output;
        float elapsed = (_ask.Now - Calendar.StartOf(_weekStart)) / (float)(Calendar.Week * Calendar.Day);
        var rows = _participants.Rank(_weekMetal, _participants.GetProgress(FullTimeHeroes * metalPerHero, _weekStart, elapsed)).Select((one, i) =>
        {
            var row = _ask.Describe(one.Who, i + 1);
            row["val"] = one.Done.ToJsonText();
            return row;
        });
        return MakeAnswer(("updatetime", _ask.Now + RankCacheSeconds), ("data", new JsonArray([.. rows])));
    }
}
