using System.Text.Json.Nodes;

namespace Gloamhold;

// Whom the world would like to show him.
public sealed partial class Network
{
    public void RequestShowcases() =>
        Ask("/newactornotify.php", new() { ["viewid"] = Hero?.LastShowcase ?? 0 }, eNetworkError.eRequestCheckStatusFailed, static answer =>
            Data._showcases = [.. (answer["data"] as JsonArray ?? []).Select(Showcase.Read).OfType<Showcase>()]);
}
