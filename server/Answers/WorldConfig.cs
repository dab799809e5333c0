using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>How the world is set up, for a game that has just begun.</summary>
[Answers("/getconfig.php")]
sealed class WorldConfig : IAnswer
{
    public JsonObject Answer(Ask ask) => Ask.Yes(("servertime", ask.Now));
}
