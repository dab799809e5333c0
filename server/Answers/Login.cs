using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>Answers the second step of a login with the hero's number, the server's rules and the news.</summary>
[Answers("/game.php", "login")]
sealed class Login : IAnswer
{
    const int PollInterval = 30; // seconds

    /// <summary>The weights with which new gear has none, one, two … of its properties open. Gear with properties always has an open one.</summary>
    const string OpenPropertyWeights = "0;60;25;10;4;1;0";

    /// <summary>The bonuses for a film, in the format of <see cref="CMulAdReward"/>. Five times a day, gold and pet food are doubled, but experience only grows by a fifth: heroes should earn it by playing.</summary>
    const string FilmBonus = "5;1;1000;0;1000;1", FilmExpBonus = "5;1;1000;0;1000;0.2";

    public JsonObject Answer(Ask ask)
    {
        Letters.SendAllAgain(ask);
        var answer = Ask.Yes(("playerid", HeroRegister.GetNumber(ask)), ("serverid", ask.Town), ("createtime", HeroRegister.GetCreationTime(ask)),
            ("servertime", ask.Now), ("msgpooltime", PollInterval), ("randomattr", OpenPropertyWeights),
            ("rewardadexp", FilmExpBonus), ("rewardadpetfood", FilmBonus), ("rewardadcoin", FilmBonus), ("arrAnance", Announcements()));
        answer["result"] = "playerinfo";
        return Poll.AddAllNews(answer, ask);
    }

    /// <summary>Returns all announcements. The game chooses those for the hero's layer.</summary>
    static JsonArray Announcements() => [.. DataManager.Instance()._arrAnnounce.Select(static news => new JsonObject
    {
        ["uID"] = news._id.ToJsonText(),
        ["title"] = string.Join(';', news._title),
        ["content"] = string.Join(';', news._text),
        ["cnt"] = news._times.ToJsonText(),
        ["startmaplevel"] = news._fromLayer.ToJsonText(),
        ["endmaplevel"] = news._toLayer.ToJsonText(),
        ["starttime"] = "0",
        ["endtime"] = uint.MaxValue.ToJsonText(),
    })];
}
