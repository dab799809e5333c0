using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>Returns the server's time to a game that has just started.</summary>
[Answers("/getconfig.php")]
sealed class WorldConfig : IAnswer
{
    /// <summary>Keeps the time zone of the first start, so that days always begin at the same time.</summary>
    public static void Prepare(Database data)
    {
        data.Run($"CREATE TABLE IF NOT EXISTS clock(one INTEGER PRIMARY KEY, ahead INTEGER)");
        data.Run($"INSERT OR IGNORE INTO clock VALUES(1, {Calendar.ClockOffset})");
        Calendar.ClockOffset = data.FirstValue($"SELECT ahead FROM clock", 0);
    }

    public JsonObject Answer(Ask ask) => Ask.Yes(("servertime", ask.Now));
}
