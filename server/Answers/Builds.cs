using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>What others wear and know, to be looked at or fought.</summary>
[Answers("/game.php", "player")]
[Answers("/getplayerinfo.php")]
sealed class Builds : IAnswer
{
    public JsonObject Answer(Ask ask)
    {
        switch (ask.Text("action"))
        {
            case "player":
                uint id = (uint)ask.Whole("idplayer");
                if (Rivals.Find(ask, id) is not { } rival)
                    return Ask.No();
                Rivals.Meet(ask, rival);
                return Ask.Yes(("data", RivalBuild.Of(rival)), ("power", rival.Power));
            case "updatebaseinfo":
                Guests.Note(ask);
                return Ask.Yes();
            default:
                return Ask.No(); // friends are kept by platforms, and here is none
        }
    }
}
