using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>The world switches nothing off, lets new heroes go their road, and cheers for the stronger side of a duel.</summary>
[Answers("/game.php", "functionswitch")]
[Answers("/game.php", "monstercardswitch")]
sealed class Switches : IAnswer, INews
{
    const string Version = "1";
    const string Favourite = "50202", Step = "50000"; // a status, and the power that brings it once more

    public JsonObject Answer(Ask ask) => Ask.Yes(("version", Version), ("heroroad", "true"), ("heroroadreward", "true"), ("pvpfightstatus", Favourite), ("pvpfightoffset", Step));

    public void Tell(Ask ask, JsonObject news) => (news["switch_version"], news["mastercard_version"]) = (Version, Version);
}
