using System.Text.Json.Nodes;

namespace Gloamhold;

// The rankings of the training ladder.
public sealed partial class Network
{
    const string LadderScript = "/class.trainpve.php";

    /// <summary>Requests heroes who have beaten a rung: the latest one, and the strongest ones.</summary>
    public void RequestRung(uint level, Action<PlayerInfo?, List<PlayerInfo>> answered, Action? failed = null) =>
        Ask(LadderScript, new() { ["option"] = "rank", ["level"] = level }, eNetworkError.eRequestTrainPve, answer =>
        {
            var data = answer["data"];
            List<PlayerInfo> best = [];
            for (int place = 1; ReadClimber(data, $"rank{place}") is { } climber; place++)
                best.Add(climber);
            var last = ReadClimber(data, "last");
            PostCallback(() => answered(last, best));
        }, failed);

    /// <summary>Reports that the hero has beaten a rung, for the ladder's rankings.</summary>
    public void TellRungBeaten(uint level) => Report((answered, failed) =>
    {
        var request = CreateHeroRequest("", action: null);
        (request["option"], request["level"]) = ("win", level);
        (request["data"], request["fightinfo"]) = (Hero?.PackToJsonData(bSynch: true), Data.PackFightJson());
        Ask(LadderScript, request, eNetworkError.eRequestTrainPve, _ => answered(), failed);
    }, unanswered: null);

    /// <summary>Requests a page of the ladder's ranking.</summary>
    /// <param name="from">The number of entries that are already known.</param>
    /// <param name="answered">Called with the hero's own place (0 for none), the number of all entries, and the entries of the page.</param>
    public void RequestLadder(int from, Action<uint, int, List<PlayerInfo>> answered, Action failed) =>
        Ask(LadderScript, new() { ["option"] = "totalrank", ["from"] = from }, eNetworkError.eRequestTrainPve, answer =>
        {
            var (own, all) = ((uint)(answer["myrank"].As(-1) + 1), answer["max"].As(0)); // the server counts places from 0
            List<PlayerInfo> page = [.. (answer["data"] as JsonArray ?? []).OfType<JsonObject>().Select(static entry =>
            {
                var climber = PlayerInfo.OfBuild(entry["data"].Text());
                (climber._keyvalue, climber._combat) = (entry["level"].As(0u), entry["power"].As(0u));
                return climber;
            })];
            PostCallback(() => answered(own, all, page));
        }, () => PostCallback(failed));

    static PlayerInfo? ReadClimber(JsonNode? data, string prefix)
    {
        if (data?[prefix + "uuid"].Text() is not { Length: > 0 })
            return null;
        var climber = PlayerInfo.OfBuild(data[prefix + "data"].Text());
        climber._combat = data[prefix + "power"].As(0u);
        return climber;
    }
}
