using System.Runtime.CompilerServices;
using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>Deletes everything that the database holds about a hero.</summary>
[Answers("/deleterole.php")]
sealed class Deletion : IAnswer
{
    public JsonObject Answer(Ask ask)
    {
        if (ask.Data.IsTemporary)
            return Ask.No(); // the hero would be back as soon as the file can be used again
        string code = ask.Text("code"), player = ask.Data.FirstValue($"SELECT player FROM hero WHERE code = {code} OR player = {code}", "");
        if (player == ask.Player)
            return Ask.No(); // the hero is being played
        if (player.Length == 0)
            return Ask.Yes();
        var tables = ask.Data.Rows($"""
            SELECT one.name FROM sqlite_schema one JOIN pragma_table_info(one.name) part WHERE one.type = 'table' AND part.name = 'player'
            """, static row => row.GetString(0));
        foreach (string table in tables) // the states of earlier events have keys such as "player 2951"
            ask.Data.Run(FormattableStringFactory.Create($"DELETE FROM {table} WHERE player = {{0}} OR player LIKE {{0}} || ' %'", player));
        return Ask.Yes();
    }
}
