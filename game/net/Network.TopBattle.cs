using System.Text.Json.Nodes;

namespace Gloamhold;

// The summit duel. The server keeps the league, the points and the coins.
public sealed partial class Network
{
    const string SummitScript = "/class.topbattle.php";

    /// <summary>Requests the state of the league.</summary>
    /// <param name="answered">Called with the state in place. The player waits for it.</param>
    public void RequestTopBattle(Action failed, Action? answered = null) => AskSummit("info", new(), _ => answered?.Invoke(), failed, waits: answered is not null);

    /// <summary>Requests the state of the league if its window is open. If not, that must wait: the server reports the end of a week only once.</summary>
    public void RenewTopBattle()
    {
        if (App.Windows.IsOpen<uiTopBattle>())
            RequestTopBattle(static () => { });
    }

    public void RequestTopBattleLog(Action? failed = null) => Ask(SummitScript, new() { ["option"] = "log" }, eNetworkError.eRequestTopBattle, static answer =>
        Data._topBattleLog = [.. (answer["log"] as JsonArray ?? []).OfType<JsonObject>().Select(TopBattleDuel.Read)], failed);

    /// <summary>Requests the next opponent.</summary>
    /// <param name="gems">The price that the player has accepted.</param>
    /// <param name="found">Called with the opponent and the duel's price. The opponent's <see cref="PlayerInfo._strPFKey"/> identifies the duel.</param>
    public void RequestTopBattleFight(int gems, Action<PlayerInfo, int> found, Action failed) =>
        Ask(SummitScript, new() { ["option"] = "fight", ["gem"] = gems }, eNetworkError.eRequestTopBattle, answer =>
        {
            var foe = PlayerInfo.OfBuild(answer["data"].Text());
            foe._strPFKey = answer["target"].Text();
            PostCallback(() => found(foe, answer["gem"].As(0)));
        }, () => PostCallback(failed), waits: true);

    /// <summary>Tells the server that a duel has begun, so that it counts for the day.</summary>
    public void CountTopBattleFight() => Ask(SummitScript, new() { ["option"] = "decchallengetime" }, eNetworkError.eRequestTopBattle);

    /// <summary>Reports how a duel on the summit ended. The server counts it only once.</summary>
    /// <param name="paid">Called with the points and the coins that the duel brought.</param>
    public void RequestTopBattleResult(PlayerInfo foe, bool won, Action<int, int> paid, Action? unanswered = null) => Report((answered, failed) =>
    {
        var request = CreateHeroRequest("", action: null);
        (request["target"], request["targetname"], request["res"], request["name"]) = (foe._strPFKey, foe._name, won ? 1 : 0, Hero?.GetName());
        (request["data"], request["fightinfo"]) = (Hero?.PackToJsonData(bSynch: true), Data.PackFightJson());
        AskSummit("fightres", request, answer =>
        {
            answered();
            paid(answer["addpoint"].As(0), answer["addcoin"].As(0));
        }, failed);
    }, unanswered);

    /// <summary>Buys something for summit coins. The answer brings it.</summary>
    public void RequestTopBattleBuy(TopBattleShopData ware, int count, Action failed) =>
        AskSummit("buy", new() { ["item"] = ware.id, ["itemcount"] = count }, answer =>
        {
            if (answer["item"].As(0u) == ware.id)
                App.Rewarded?.Invoke(ware._itemID, answer["itemcount"].As(0L) * ware._count);
        }, failed, waits: true);

    /// <summary>Sends any request about the summit duel. Used by the console.</summary>
    /// <param name="words">Names and values in turn, separated by spaces.</param>
    public void RequestTopBattle(string option, string words)
    {
        var request = new JsonObject();
        foreach (string[] pair in words.Split(' ', StringSplitOptions.RemoveEmptyEntries).Chunk(2))
            request[pair[0]] = pair.ElementAtOrDefault(1);
        AskSummit(option, request, static _ => { }, static () => { });
    }

    /// <summary>Sends a request whose answer contains the state of the league. If a new week has begun, the answer contains nothing else.</summary>
    void AskSummit(string option, JsonObject request, Action<JsonObject> answered, Action failed, bool waits = false)
    {
        request["option"] = option;
        Ask(SummitScript, request, eNetworkError.eRequestTopBattle, answer =>
        {
            var state = TopBattleState.Read(answer);
            Data._topBattle = state.LastLevel == 0 ? state with { LastLevel = Data._topBattle?.LastLevel ?? 0 } : state; // the player may not have seen yet how the last week ended
            Data._topBattleLog = null; // the log may have a new entry now
            if (state.LastLevel == 0)
                PostCallback(() => answered(answer));
        }, () => PostCallback(failed), waits: waits);
    }
}
