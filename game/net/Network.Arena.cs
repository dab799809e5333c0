using System.Text.Json.Nodes;

namespace Gloamhold;

// The arena: whom he can challenge, how it ended, and who challenged him.
public sealed partial class Network
{
    /// <summary>From here on a place is none.</summary>
    public const uint Unranked = 10000;

    /// <summary>Asks for foes.</summary>
    /// <param name="bAuto">They change by themselves now and then; that was the reason.</param>
    public void RequestPVPList(bool bAuto, Action? failed = null)
    {
        var request = Introduce("pvp", "list");
        (request["nickname"], request["data"]) = (Hero?.GetName(), Hero?.PackToJsonData(true));
        Ask(Game, request, eNetworkError.eRequestPVPListFailed, answer =>
        {
            UpdatePvpList(answer);
            if (bAuto)
                Hero?._uLastFlashPVPTargetListTime.data = App.GetServerTime();
        }, failed);
    }

    /// <summary>Asks who has challenged him while he was away, after the last one of whom he knows.</summary>
    public void RequestPVPLog()
    {
        var request = Introduce("pvp", "log");
        request["known"] = Hero?._lastChallenge;
        Ask(Game, request, eNetworkError.eRequestPVPListFailed, answer =>
        {
            var challenges = (answer["logs"] as JsonArray ?? []).OfType<JsonObject>().ToArray();
            foreach (var challenge in challenges)
                Hero?.AddPVPRecord(challenge);
            if (challenges.Length > 0)
                App.Windows.HintText(App.Texts.Format("@arenaAway", challenges.Length));
            App.Windows.Changed();
        });
    }

    /// <summary>Reports how a duel in the arena ended. The answer brings the hero's new place.</summary>
    public void RequestPVPResult(PlayerInfo foe, bool win, Action? unheard = null) => Report((heard, failed) =>
    {
        var request = Introduce("pvp", win ? "win2" : "fail");
        (request["nickname"], request["data"], request["targetid"]) = (Hero?.GetName(), Hero?.PackToJsonData(true), foe._idPlayer);
        request["fightinfo"] = Data.PackFightJson();
        Ask(Game, request, eNetworkError.eRequestPVPWinFailed, answer =>
        {
            uint rank = answer["rank"].As(Unranked);
            if (rank < Unranked && rank < Hero?.GetPVPRank() && foe._keyvalue == rank)
                Announce(foe, rank);
            UpdatePvpList(answer);
            heard();
        }, failed);
    }, unheard);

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
        App.Windows.Changed();
    }

    /// <summary>He has won a place: the notice line tells it.</summary>
    static void Announce(PlayerInfo foe, uint rank) => App.Boasted?.Invoke(new()
    {
        ["action"] = "pvpwin",
        ["playerid"] = Hero?._idPlayer,
        ["who"] = Hero?.GetName(),
        ["winwho"] = foe._name,
        ["rank"] = rank,
        ["winwhoid"] = foe._idPlayer,
    });
}
