using System.Text.Json.Nodes;
using Gloamhold.Engine;

namespace Gloamhold.Server;

/// <summary>The war for the mines: who holds them, who may fight for them, and what that brings. Every answer tells how all stands.</summary>
[Answers("/game.php", "minewar")]
sealed class MineWars : IAnswer, INews
{
    public static void Prepare(Database data) => MineField.Prepare(data);

    public JsonObject Answer(Ask ask)
    {
        var field = new MineField(ask, Guests.Note(ask));
        int place = MineField.PlaceOf((MineWar._MineType)ask.Whole("type"), (int)ask.Whole("index"));
        return ask.Text("option") switch
        {
            "fight" => field.Enter(place, (uint)ask.Whole("target")),
            "fightres" => field.End(place, (uint)ask.Whole("fight"), ask.Whole("res") == 1),
            "retreat" => field.Leave(),
            _ => field.Tell("info"),
        };
    }

    public void Tell(Ask ask, JsonObject news)
    {
        if (!ask.Body["ingame"].As(false) && MineField.LastNews(ask) is not 0 and var last)
            news["minewarlog"] = last.Digits();
    }
}
