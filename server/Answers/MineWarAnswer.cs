using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>Answers requests about the two mine wars, that of the hero's town and that of all towns. Each answer contains the whole state of the war.</summary>
[Answers("/game.php", "minewar")]
[Answers("/game.php", "worldminewar")]
sealed class MineWarAnswer : IAnswer, INews
{
    static readonly MineWarRules[] _wars = [MineWarRules.Town, MineWarRules.World];

    public static void Prepare(Database data) => MineWarState.Prepare(data);

    public JsonObject Answer(Ask ask)
    {
        var field = new MineWarState(ask, PlayedHeroTable.Update(ask), Array.Find(_wars, war => war.Name == ask.Text("rc"))!);
        int mineIndex = (int)ask.Whole("index");
        return ask.Text("option") switch
        {
            "fight" => field.BeginFight(mineIndex, (uint)ask.Whole("target")),
            "fightres" => field.EndFight(mineIndex, (uint)ask.Whole("fight"), ask.Whole("res") == 1),
            "retreat" => field.Retreat(),
            "rank" => field.Rank(),
            _ => field.MakeAnswer(),
        };
    }

    public void AddNews(Ask ask, JsonObject news)
    {
        if (ask.Body["ingame"].As(false))
            return;
        foreach (var war in _wars)
            if (MineWarState.GetLastLogNumber(ask, war) is not 0 and var lastLogNumber)
                news[$"{war.Name}log"] = lastLogNumber.ToJsonText();
    }
}
