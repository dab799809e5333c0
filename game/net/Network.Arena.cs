using System.Text.Json.Nodes;

namespace Gloamhold;

// The arena: opponents, results of duels, and challenges by rivals.
public sealed partial class Network
{
    /// <summary>A hero with this rank or a higher number has none.</summary>
    public const uint Unranked = 10000;

    /// <summary>Requests opponents for the hero.</summary>
    /// <param name="bAuto">True to save the current time as the time of the last new opponents.</param>
    /// <param name="waits">True if the player has to wait for them.</param>
    public void RequestPVPList(bool bAuto, Action? failed = null, bool waits = false)
    {
        var request = CreateHeroRequest("pvp", "list");
        (request["nickname"], request["data"]) = (Hero?.GetName(), Hero?.PackToJsonData(bSynch: true));
        Ask(Game, request, eNetworkError.eRequestPVPListFailed, answer =>
        {
            UpdatePvpList(answer);
            if (bAuto)
                Hero?._uLastFlashPVPTargetListTime.data = App.GetServerTime();
        }, failed, waits: waits);
    }

    /// <summary>Requests the challenges by rivals that the hero doesn't know yet.</summary>
    public void RequestPVPLog()
    {
        var request = CreateHeroRequest("pvp", "log");
        request["known"] = Hero?._lastChallenge;
        Ask(Game, request, eNetworkError.eRequestPVPListFailed, answer =>
        {
            var challenges = (answer["logs"] as JsonArray ?? []).OfType<JsonObject>().ToArray();
            foreach (var challenge in challenges)
                Hero?.AddPVPRecord(challenge);
            if (challenges.Length > 0)
                App.Windows.HintText(App.Texts.Format("@arenaAway", challenges.Length));
        });
    }

    /// <summary>Reports how a duel in the arena ended. The answer brings the hero's new place.</summary>
    public void RequestPVPResult(PlayerInfo foe, bool win, Action? unanswered = null) => Report((answered, failed) =>
    {
        var request = CreateHeroRequest("pvp", win ? "win2" : "fail");
        (request["nickname"], request["data"], request["targetid"]) = (Hero?.GetName(), Hero?.PackToJsonData(bSynch: true), foe._idPlayer);
        request["fightinfo"] = Data.PackFightJson();
        Ask(Game, request, eNetworkError.eRequestPVPWinFailed, answer =>
        {
            uint rank = answer["rank"].As(Unranked);
            if (rank < Unranked && rank < Hero?.GetPVPRank() && foe._keyvalue == rank)
                AnnounceRank(foe, rank);
            UpdatePvpList(answer);
            answered();
        }, failed);
    }, unanswered);

    static void UpdatePvpList(JsonObject answer)
    {
        if (!answer["rank"].TryAs(out uint rank))
            throw new FormatException("The server told no place.");
        var foes = PlayerInfo.ReadAll(answer["data"], "rankidx");
        Hero?.SetPVPRank(rank);
        if (answer["data"] is not null)
        {
            Data._arrCurrentPvpTargetList.Clear();
            Data._arrCurrentPvpTargetList.AddRange(foes.OrderBy(static foe => foe._keyvalue));
        }
        Data.SaveCacheData();
        Data.SaveUserData(); // the hero's rank is saved with him, and must fit the opponents in the cache
    }

    /// <summary>Shows in the notice line that the hero has won a place.</summary>
    static void AnnounceRank(PlayerInfo foe, uint rank) => App.FeatAchieved?.Invoke(new()
    {
        ["action"] = "pvpwin",
        ["playerid"] = Hero?._idPlayer,
        ["who"] = Hero?.GetName(),
        ["winwho"] = foe._name,
        ["rank"] = rank,
        ["winwhoid"] = foe._idPlayer,
    });
}
