using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>Returns events in addition to the game's own calendar. There are none.</summary>
[Answers("/geteventdata.php")]
[Answers("/eventshop.php")]
sealed class Events : IAnswer, INews
{
    const string Version = "1";

    public JsonObject Answer(Ask ask) => Ask.Yes(("version", Version), ("eventtable", new JsonArray()), ("shopeventdata", new JsonArray()));

    public void AddNews(Ask ask, JsonObject news) => news["eventdata_version"] = Version;
}
