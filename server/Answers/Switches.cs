using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>The world switches nothing off, and lets new heroes go their road.</summary>
[Answers("/game.php", "functionswitch")]
[Answers("/game.php", "monstercardswitch")]
sealed class Switches : IAnswer, INews
{
    const string Version = "1";

    public JsonObject Answer(Ask ask) => Ask.Yes(("version", Version), ("heroroad", "true"), ("heroroadreward", "true"));

    public void Tell(Ask ask, JsonObject news) => (news["switch_version"], news["mastercard_version"]) = (Version, Version);
}
