using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>Answers the second step of a login with the hero's number, the server's rules and the news.</summary>
[Answers("/game.php", "login")]
sealed class Login : IAnswer
{
    const int PollPause = 30; // seconds

    /// <summary>The weights with which new gear has none, one, two … of its properties open. Gear with properties always has an open one.</summary>
    const string OpenProperties = "0;60;25;10;4;1;0";

    /// <summary>The bonuses for a film, in the format of <see cref="CMulAdReward"/>. Five times a day, gold and pet food are doubled, but experience only grows by a fifth: heroes should earn it by playing.</summary>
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

    /// <summary>Returns all announcements. The game chooses those for the hero's layer.</summary>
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
