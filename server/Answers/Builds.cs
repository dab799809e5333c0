using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>Returns another hero with his build, to be looked at or fought. Also saves the player's own name and portrait when they change.</summary>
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
                Rivals.SaveMeeting(ask, rival);
                return Ask.Yes(("data", RivalBuild.Of(rival)), ("power", rival.Power));
            case "updatebaseinfo":
                PlayedHeroTable.Update(ask);
                return Ask.Yes();
            default:
                return Ask.No(); // the other actions are about friends on a platform, and this game runs on none
        }
    }
}
