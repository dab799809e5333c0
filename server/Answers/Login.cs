using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>Lets a hero in, with his number, the rules that the world sets, and his news.</summary>
[Answers("/game.php", "login")]
sealed class Login : IAnswer
{
    const int PollPause = 30; // seconds

    /// <summary>How likely new gear has none, one, two … of its properties open. One always is, as far as it has any.</summary>
    const string OpenProperties = "0;60;25;10;4;1;0";

    /// <summary>Five times a day a film doubles gold and pet food, whoever he is. Of experience it adds a fifth: a hero grows by what he does.</summary>
    const string FilmBonus = "5;1;1000;0;1000;1", FilmLesson = "5;1;1000;0;1000;0.2";

    public JsonObject Answer(Ask ask)
    {
        Letters.Repeat(ask);
        var answer = Ask.Yes(("playerid", Heroes.Number(ask)), ("serverid", ask.Town), ("createtime", Heroes.Since(ask)),
            ("servertime", ask.Now), ("msgpooltime", PollPause), ("randomattr", OpenProperties),
            ("rewardadexp", FilmLesson), ("rewardadpetfood", FilmBonus), ("rewardadcoin", FilmBonus), ("arrAnance", Announcements()));
        answer["result"] = "playerinfo";
        return Poll.With(answer, ask);
    }

    /// <summary>All that the town hall announces. The game knows what concerns its hero.</summary>
    static JsonArray Announcements() => [.. DataManager.Instance()._arrAnnounce.Select(static news => new JsonObject
    {
        ["uID"] = news._id.Digits(),
        ["title"] = string.Join(';', news._title),
        ["content"] = string.Join(';', news._text),
        ["cnt"] = news._times.Digits(),
        ["startmaplevel"] = news._fromLayer.Digits(),
        ["endmaplevel"] = news._toLayer.Digits(),
        ["starttime"] = "0",
        ["endtime"] = uint.MaxValue.Digits(),
    })];
}
