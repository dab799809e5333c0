using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>Saves the newest log entries about what heroes got and paid, so that a loss can be explained. An entry that is sent twice is saved once.</summary>
[Answers("/serverlog.php", "serverlog reslog")]
sealed class ResourceLog : IAnswer
{
    const int MaxEntries = 20_000;

    public static void Prepare(Database data) => data.Run($"""
        CREATE TABLE IF NOT EXISTS note (place INTEGER PRIMARY KEY,
            id TEXT, time TEXT, thing TEXT, count TEXT, source TEXT, more TEXT, hero TEXT, UNIQUE (hero, id, time))
        """);

    public JsonObject Answer(Ask ask)
    {
        var savedIds = new List<string>();
        for (int i = 1; ask.Body[$"logv_{i}"] is { } entryText; i++)
            if (Json.Parse(entryText.Text()) is JsonArray { Count: 7 } note)
            {
                string[] parts = [.. note.Select(static part => part.Text())];
                ask.Data.Run($"""
                    INSERT OR IGNORE INTO note (id, time, thing, count, source, more, hero)
                    VALUES ({parts[0]}, {parts[1]}, {parts[2]}, {parts[3]}, {parts[4]}, {parts[5]}, {parts[6]})
                    """);
                savedIds.Add(parts[0]);
            }
        ask.Data.Run($"DELETE FROM note WHERE place <= (SELECT max(place) FROM note) - {MaxEntries}");
        return Ask.Yes(("msgid", string.Join(';', savedIds)));
    }
}
