using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>A request, and what is needed to answer it.</summary>
/// <param name="Now">Seconds since 1970.</param>
public sealed record Ask(JsonObject Body, Database Data, uint Now)
{
    const int PodiumPlaces = 3;

    /// <summary>The id of the player who sent the request.</summary>
    public string Player => Text("uuid");

    /// <summary>The town of the player's hero, from 1. It is 1 if the request names no valid town.</summary>
    public uint Town => (uint)Whole("serverid") is var town && town >= 1 && town <= Towns.TownCount ? town : 1;

    /// <summary>Today, in days of the game's calendar since 1970-01-01.</summary>
    public int Day => (int)Calendar.DayOf(Now);

    /// <summary>This week, counted from the one that contains 1970-01-01. Weeks begin on Monday.</summary>
    public int Week => (int)Calendar.WeekOf(Now);

    /// <summary>The player's language; English if the request names none.</summary>
    public Language Language => Enum.TryParse(Text("lancode"), out Language language) && Enum.IsDefined(language) ? language : Language.English;

    /// <summary>Returns the data of a hero that all lists and rankings show.</summary>
    public JsonObject Describe(Contender hero) => new()
    {
        ["playerid"] = hero.Id.ToJsonText(),
        ["serverid"] = (hero is PlayedHero playedHero ? playedHero.Town : Career.TownOf(hero.Id)).ToJsonText(),
        ["name"] = hero.Name,
        ["face"] = hero.Face.ToJsonText(),
        ["frame"] = hero.Frame.ToJsonText(),
        ["playerlev"] = hero.Level.ToJsonText(),
        ["viplev"] = hero.Vip.ToJsonText(),
    };

    /// <summary>Returns the data of a hero in a ranking. The first three also come with their build, so that the game can show them in full.</summary>
    /// <param name="place">From 1.</param>
    public JsonObject Describe(Contender hero, int place)
    {
        var row = Describe(hero);
        if (place <= PodiumPlaces)
            row["data"] = RivalBuild.Of(hero);
        return row;
    }

    public string Text(string key) => Body[key].Text();

    public long Whole(string key) => Body[key].As(0L);

    /// <summary>Returns an answer that reports success, with more values. Numbers are sent as texts.</summary>
    public static JsonObject Yes(params (string Key, object? Value)[] more)
    {
        var answer = new JsonObject { ["result"] = "success" };
        foreach (var (key, value) in more)
            answer[key] = value switch
            {
                null => null,
                JsonNode node => node,
                IFormattable number => number.ToJsonText(),
                _ => value.ToString(),
            };
        return answer;
    }

    public static JsonObject No(string why = "fail") => new() { ["result"] = why };
}
