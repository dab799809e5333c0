using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>How the world is set up, for a game that has just begun.</summary>
[Answers("/getconfig.php")]
sealed class WorldConfig : IAnswer
{
    /// <summary>The world lives by the clock of its first start.</summary>
    public static void Prepare(Database data)
    {
        data.Run($"CREATE TABLE IF NOT EXISTS clock(one INTEGER PRIMARY KEY, ahead INTEGER)");
        data.Run($"INSERT OR IGNORE INTO clock VALUES(1, {Calendar.Ahead})");
        Calendar.Ahead = data.One($"SELECT ahead FROM clock", 0);
    }

    public JsonObject Answer(Ask ask) => Ask.Yes(("servertime", ask.Now));
}
