using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>May what the hero does now count? In a world of one's own it always may.</summary>
[Answers("/checkstatus.php")]
sealed class StatusCheck : IAnswer
{
    public JsonObject Answer(Ask ask) => Ask.Yes(("type", ask.Text("type")));
}
