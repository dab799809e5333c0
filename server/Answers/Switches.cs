using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>The world switches nothing off: all is as the game is built.</summary>
[Answers("/game.php", "functionswitch")]
[Answers("/game.php", "monstercardswitch")]
sealed class Switches : IAnswer, INews
{
    const string Version = "1";

    public JsonObject Answer(Ask ask) => Ask.Yes(("version", Version));

    public void Tell(Ask ask, JsonObject news) => (news["switch_version"], news["mastercard_version"]) = (Version, Version);
}
