/*
 * Asks the server for the towns once a hero is logged in, and replaces the shared list in Data
 * only when a whole answer could be read.
 */
using System.Text.Json.Nodes;
using static Gloamhold.eNetworkError;

namespace Gloamhold;

// The towns, for rankings and for the choice of a new hero's home.
public sealed partial class Network
{
    const string TownNamesAction = "getservername";

    public void RequestWorldServerData() => Ask("/getworldserverdata.php", new() { ["action"] = TownNamesAction }, eRequestServerListFailed, static answer =>
    {
        if (answer["action"].Text() != TownNamesAction || answer["serverdata"] is not JsonArray rows)
            return;
        // ToArray reads every row now; a lazy query would run in the loop, after Clear, and an
        // unreadable row would leave the list half filled.
        var towns = rows.OfType<JsonObject>().Select(static row => (Id: row["id"].As(0u), Name: row["server_name"].Text(), Heroes: row["heroes"].Text())).ToArray();
        Data._dicServerList.Clear();
        // If two rows share an id, the later one wins.
        foreach (var (id, name, heroes) in towns)
            (Data._dicServerList[id], Data._dicTownHeroes[id]) = (name, heroes);
    });
}
