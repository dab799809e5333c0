using System.Text.Json.Nodes;
using Gloamhold.Engine;
using static Gloamhold.eNetworkError;

namespace Gloamhold;

// The names of all worlds, for lists that show where somebody comes from.
public sealed partial class Network
{
    const string Names = "getservername";

    public void RequestWorldServerData() => Ask("/getworldserverdata.php", new() { ["action"] = Names }, eRequestServerListFailed, static answer =>
    {
        if (answer["action"].Text() != Names || answer["serverdata"] is not JsonArray worlds)
            return;
        var names = new Dictionary<uint, string>();
        foreach (var world in worlds)
            names[world?["id"].As(0u) ?? 0] = world?["server_name"].Text() ?? "";
        Data._dicServerList.Clear();
        foreach (var (id, name) in names)
            Data._dicServerList[id] = name;
    });
}
