using System.Runtime.CompilerServices;
using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>Forgets a hero for good, as if he had never come: whatever stands under his player's id.</summary>
[Answers("/deleterole.php")]
sealed class Deletion : IAnswer
{
    public JsonObject Answer(Ask ask)
    {
        if (ask.Data.IsMakeshift)
            return Ask.No(); // he would be back with the file
        string code = ask.Text("code"), player = ask.Data.One($"SELECT player FROM hero WHERE code = {code} OR player = {code}", "");
        if (player == ask.Player)
            return Ask.No(); // he is still at it
        if (player.Length == 0)
            return Ask.Yes();
        var tables = ask.Data.Rows($"""
            SELECT one.name FROM sqlite_schema one JOIN pragma_table_info(one.name) part WHERE one.type = 'table' AND part.name = 'player'
            """, static row => row.GetString(0));
        foreach (string table in tables) // some remember him by times and places too
            ask.Data.Run(FormattableStringFactory.Create($"DELETE FROM {table} WHERE player = {{0}} OR player LIKE {{0}} || ' %'", player));
        return Ask.Yes();
    }
}
