using System.Text.Json.Nodes;

namespace Gloamhold;

// Who else climbs the training ladder.
public sealed partial class Network
{
    const string Ladder = "/class.trainpve.php";

    /// <summary>Asks who has beaten a rung: the last one, and the strongest.</summary>
    public void RequestRung(uint level, Action<PlayerInfo?, List<PlayerInfo>> told, Action? failed = null) =>
        Ask(Ladder, new() { ["option"] = "rank", ["level"] = level }, eNetworkError.eRequestTrainPve, answer =>
        {
            var data = answer["data"];
            List<PlayerInfo> best = [];
            for (int place = 1; Climber(data, $"rank{place}") is { } one; place++)
                best.Add(one);
            var last = Climber(data, "last");
            App.Scene.Post(() => told(last, best));
        }, failed);

    /// <summary>Reports that the hero has beaten a rung, for the ladder's rankings.</summary>
    public void TellRungBeaten(uint level) => Report((heard, failed) =>
    {
        var request = Introduce("", null);
        (request["option"], request["level"], request["power"]) = ("win", level, Hero?.GetFightVaule());
        (request["data"], request["fightinfo"]) = (Hero?.PackToJsonData(true), Data.PackFightJson());
        Ask(Ladder, request, eNetworkError.eRequestTrainPve, _ => heard(), failed);
    }, null);

    /// <summary>Asks who has come highest, a page at a time.</summary>
    /// <param name="from">So many are known already.</param>
    /// <param name="told">Hears his own place, 0 for none, how many there are, and who comes next.</param>
    public void RequestLadder(int from, Action<uint, int, List<PlayerInfo>> told, Action failed) =>
        Ask(Ladder, new() { ["option"] = "totalrank", ["from"] = from }, eNetworkError.eRequestTrainPve, answer =>
        {
            var (own, all) = ((uint)(answer["myrank"].As(-1) + 1), answer["max"].As(0));
            List<PlayerInfo> page = [.. (answer["data"] as JsonArray ?? []).OfType<JsonObject>().Select(static entry =>
            {
                var one = PlayerInfo.OfBuild(entry["data"].Text());
                (one._keyvalue, one._combat) = (entry["level"].As(0u), entry["power"].As(0u));
                return one;
            })];
            App.Scene.Post(() => told(own, all, page));
        }, () => App.Scene.Post(failed));

    static PlayerInfo? Climber(JsonNode? data, string who)
    {
        if (data?[who + "uuid"].Text() is not { Length: > 0 })
            return null;
        var one = PlayerInfo.OfBuild(data[who + "data"].Text());
        one._combat = data[who + "power"].As(0u);
        return one;
    }
}
