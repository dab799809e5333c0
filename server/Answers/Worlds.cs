using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>All worlds by name. There is one.</summary>
[Answers("/getworldserverdata.php")]
sealed class Worlds : IAnswer
{
    public JsonObject Answer(Ask ask) => Ask.Yes(("action", ask.Text("action")),
        ("serverdata", new JsonArray(new JsonObject { ["id"] = Login.World, ["server_name"] = "Gloamhold;暮霭堡;暮靄堡;Глоумхолд" })));
}
