using System.Runtime.CompilerServices;
using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>What the world remembers of each hero's part in something.</summary>
/// <param name="table">Its table.</param>
sealed class StateTable(string table)
{
    public void Prepare(Database data) => data.Run(Statement($"CREATE TABLE IF NOT EXISTS {table}(player TEXT PRIMARY KEY, state TEXT)"));

    public bool Has(Ask ask, string player) => ask.Data.One(Statement($"SELECT count(*) FROM {table} WHERE player = {{0}}", player), 0) > 0;

    /// <summary>Nothing stands in it before he has been there.</summary>
    public JsonObject Read(Ask ask, string player) => Json.ParseObject(ask.Data.One(Statement($"SELECT state FROM {table} WHERE player = {{0}}", player), "{}"));

    public void Keep(Ask ask, string player, JsonObject state) => ask.Data.Run(Statement($"INSERT OR REPLACE INTO {table} VALUES({{0}}, {{1}})", player, state.Write()));

    /// <summary>He leaves one time of it for another: the next one has come, or the clock was wrong. Then that one goes on as he left it.</summary>
    /// <returns>What he did in the other one.</returns>
    public JsonObject Turn(Ask ask, string player, uint from, uint to)
    {
        if (from != 0)
            Keep(ask, $"{player} {from}", Read(ask, player));
        return Read(ask, $"{player} {to}");
    }

    // A table's name can't be bound as a value.
    static FormattableString Statement(string format, params object[] values) => FormattableStringFactory.Create(format, values);
}
