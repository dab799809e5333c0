using System.Text.Json.Nodes;

namespace Gloamhold;

// The summit duel. The world keeps all of it: the league, the points and the coins.
public sealed partial class Network
{
    const string Summit = "/class.topbattle.php";

    /// <summary>Asks how the league stands.</summary>
    public void RequestTopBattle(Action failed) => AskSummit("info", new(), static _ => { }, failed);

    /// <summary>The league stands otherwise now. Only whoever looks at it hears so: how a week ended is told but once.</summary>
    public void RenewTopBattle()
    {
        if (App.Windows.IsOpen<uiTopBattle>())
            RequestTopBattle(static () => { });
    }

    /// <summary>Asks for his last duels.</summary>
    public void RequestTopBattleLog(Action? failed = null) => Ask(Summit, new() { ["option"] = "log" }, eNetworkError.eRequestTopBattle, answer =>
    {
        Data._topBattleLog = [.. (answer["log"] as JsonArray ?? []).OfType<JsonObject>().Select(TopBattleDuel.Read)];
        App.Windows.Changed();
    }, failed);

    /// <summary>Asks whom he shall fight next.</summary>
    /// <param name="gems">The price to which the player has agreed.</param>
    /// <param name="found">Hears who it is, and what the duel costs; his <see cref="PlayerInfo._strPFKey"/> names it.</param>
    public void RequestTopBattleFight(int gems, Action<PlayerInfo, int> found, Action failed) =>
        Ask(Summit, new() { ["option"] = "fight", ["gem"] = gems }, eNetworkError.eRequestTopBattle, answer =>
        {
            var foe = PlayerInfo.OfBuild(answer["data"].Text());
            foe._strPFKey = answer["target"].Text();
            App.Scene.Post(() => found(foe, answer["gem"].As(0)));
        }, () => App.Scene.Post(failed));

    /// <summary>A duel has begun, and counts.</summary>
    public void CountTopBattleFight() => Ask(Summit, new() { ["option"] = "decchallengetime" }, eNetworkError.eRequestTopBattle);

    /// <summary>Reports how a duel on the summit ended. The server counts it only once.</summary>
    /// <param name="paid">Called with the points and the coins that the duel brought.</param>
    public void RequestTopBattleResult(PlayerInfo foe, bool won, Action<int, int> paid, Action? unheard = null) => Report((heard, failed) =>
    {
        var request = Introduce("", null);
        (request["target"], request["targetname"], request["res"], request["name"]) = (foe._strPFKey, foe._name, won ? 1 : 0, Hero?.GetName());
        (request["data"], request["fightinfo"]) = (Hero?.PackToJsonData(true), Data.PackFightJson());
        AskSummit("fightres", request, answer =>
        {
            heard();
            paid(answer["addpoint"].As(0), answer["addcoin"].As(0));
        }, failed);
    }, unheard);

    /// <summary>Buys something for coins of the summit. It comes with the answer.</summary>
    public void RequestTopBattleBuy(TopBattleShopData ware, int count, Action failed) =>
        AskSummit("buy", new() { ["item"] = ware.id, ["itemcount"] = count }, answer =>
        {
            if (answer["item"].As(0u) == ware.id)
                App.Rewarded?.Invoke(ware._itemID, answer["itemcount"].As(0L) * ware._count);
        }, failed);

    /// <summary>Asks for anything.</summary>
    /// <param name="words">A name and a value in turn, with blanks between them.</param>
    public void RequestTopBattle(string option, string words)
    {
        var request = new JsonObject();
        foreach (string[] pair in words.Split(' ', StringSplitOptions.RemoveEmptyEntries).Chunk(2))
            request[pair[0]] = pair.ElementAtOrDefault(1);
        AskSummit(option, request, static _ => { }, static () => { });
    }

    /// <summary>Asks for something whose answer tells how the league stands. If a new week has begun, it tells nothing else.</summary>
    void AskSummit(string option, JsonObject request, Action<JsonObject> answered, Action failed)
    {
        request["option"] = option;
        Ask(Summit, request, eNetworkError.eRequestTopBattle, answer =>
        {
            var state = TopBattleState.Read(answer);
            Data._topBattle = state.LastLevel == 0 ? state with { LastLevel = Data._topBattle?.LastLevel ?? 0 } : state; // he may not have seen yet how a week ended
            Data._topBattleLog = null; // it may be longer now
            App.Windows.Changed();
            if (state.LastLevel == 0)
                App.Scene.Post(() => answered(answer));
        }, () => App.Scene.Post(failed));
    }
}
