using System.Runtime.CompilerServices;
using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>A database table with each player's state in an event, as JSON.</summary>
sealed class StateTable(string table)
{
    public void Prepare(Database data) => data.Run(Statement($"CREATE TABLE IF NOT EXISTS {table}(player TEXT PRIMARY KEY, state TEXT)"));

    public bool Has(Ask ask, string player) => ask.Data.FirstValue(Statement($"SELECT count(*) FROM {table} WHERE player = {{0}}", player), 0) > 0;

    /// <summary>Returns a player's state; empty if there is none yet.</summary>
    public JsonObject Read(Ask ask, string player) => Json.ParseObject(ask.Data.FirstValue(Statement($"SELECT state FROM {table} WHERE player = {{0}}", player), "{}"));

    public void Save(Ask ask, string player, JsonObject state) => ask.Data.Run(Statement($"INSERT OR REPLACE INTO {table} VALUES({{0}}, {{1}})", player, state.Write()));

    /// <summary>Saves the state of one event for later and returns that of another: usually a new one, but after a wrong clock it can be an interrupted one.</summary>
    public JsonObject SwitchEvent(Ask ask, string player, uint from, uint to)
    {
        if (from != 0)
            Save(ask, $"{player} {from}", Read(ask, player));
        return Read(ask, $"{player} {to}");
    }

    // SQL can't take a table's name as a parameter.
    static FormattableString Statement(string format, params object[] values) => FormattableStringFactory.Create(format, values);
}
