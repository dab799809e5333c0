using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>Returns the server's switches: all features are on, and the stronger side of a duel gets a bonus.</summary>
[Answers("/game.php", "functionswitch")]
[Answers("/game.php", "monstercardswitch")]
sealed class Switches : IAnswer, INews
{
    const string Version = "1";
    const string FavouriteStatus = "50202", PowerPerStatus = "50000"; // the stronger side of a duel gets this status once for each such lead in power

    public JsonObject Answer(Ask ask) => Ask.Yes(("version", Version), ("heroroad", "true"), ("heroroadreward", "true"), ("pvpfightstatus", FavouriteStatus), ("pvpfightoffset", PowerPerStatus));

    public void AddNews(Ask ask, JsonObject news) => (news["switch_version"], news["mastercard_version"]) = (Version, Version);
}
