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
                var rival = Rivals.Find(ask, id);
                if (rival is not null)
                    Rivals.Meet(ask, rival);
                string build = rival is not null ? RivalBuild.Of(rival) : id == ask.Whole("playerid") ? Guests.Build(ask) : "";
                return build.Length == 0 ? Ask.No() : Ask.Yes(("data", build));
            case "updatebaseinfo":
                Guests.Note(ask);
                return Ask.Yes();
            default:
                return Ask.No(); // friends are kept by platforms, and here is none
        }
    }
}
