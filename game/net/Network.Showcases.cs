using System.Text.Json.Nodes;

namespace Gloamhold;

// The pets, skins and rides that the server presents to the player.
public sealed partial class Network
{
    public void RequestShowcases() =>
        Ask("/newactornotify.php", new() { ["viewid"] = Hero?.LastSeenShowcase ?? 0 }, eNetworkError.eRequestCheckStatusFailed, static answer =>
            Data._showcases = [.. (answer["data"] as JsonArray ?? []).Select(Showcase.Read).OfType<Showcase>()]);
}
