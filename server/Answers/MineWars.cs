using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>Answers requests about the two mine wars, that of the hero's town and that of all towns. Each answer contains the whole state of the war.</summary>
[Answers("/game.php", "minewar")]
[Answers("/game.php", "worldminewar")]
sealed class MineWars : IAnswer, INews
{
    static readonly MineWarRules[] _wars = [MineWarRules.Town, MineWarRules.World];

    public static void Prepare(Database data) => MineField.Prepare(data);

    public JsonObject Answer(Ask ask)
    {
        var field = new MineField(ask, Guests.Note(ask), Array.Find(_wars, war => war.Name == ask.Text("rc"))!);
        int place = (int)ask.Whole("index");
        return ask.Text("option") switch
        {
            "fight" => field.Enter(place, (uint)ask.Whole("target")),
            "fightres" => field.End(place, (uint)ask.Whole("fight"), ask.Whole("res") == 1),
            "retreat" => field.Leave(),
            "rank" => field.Rank(),
            _ => field.Tell(),
        };
    }

    public void Tell(Ask ask, JsonObject news)
    {
        if (ask.Body["ingame"].As(false))
            return;
        foreach (var war in _wars)
            if (MineField.LastNews(ask, war) is not 0 and var last)
                news[$"{war.Name}log"] = last.Digits();
    }
}
