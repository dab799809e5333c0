using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>Allows the hero to do something costly. This server never refuses.</summary>
[Answers("/checkstatus.php")]
sealed class StatusCheck : IAnswer
{
    public JsonObject Answer(Ask ask) => Ask.Yes(("type", ask.Text("type")));
}
