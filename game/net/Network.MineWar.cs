using System.Text.Json.Nodes;

namespace Gloamhold;

// The wars for mines. The server decides who holds which mine. Each answer contains the state of the war and new log entries.
public sealed partial class Network
{
    public void RequestMineWar(MineWar war, Action? failed = null) => AskMines(war, "info", new(), static _ => static () => { }, failed ?? (static () => { }));

    /// <summary>Asks to fight for a mine.</summary>
    /// <param name="begin">Called with the holder of the mine, or with null if a monster guards it.</param>
    /// <param name="refused">Called with the id of the text that says why not.</param>
    public void RequestMineWarFight(MineWar war, MinePlace mine, Action<PlayerInfo?> begin, Action<string> refused) => AskMines(war, "fight", MineRequest(mine), answer =>
    {
        var holder = answer["data"] is { } build ? PlayerInfo.OfBuild(build.Text()) : null;
        return IsSuccess(answer) ? () => begin(holder) : () => refused(RefusalText(answer));
    }, () => refused("1582"), waits: true);

    /// <summary>Reports how a fight for a mine ended. The server counts it only once.</summary>
    /// <param name="fight">A number that no other fight has.</param>
    /// <param name="refused">Called if the server does not count the fight.</param>
    public void RequestMineWarFightResult(MineWar war, MinePlace mine, uint fight, bool won, Action counted, Action refused, Action unanswered) => Report((answered, failed) =>
    {
        var request = MineRequest(mine);
        (request["fight"], request["res"]) = (fight, won ? 1 : 0);
        AskMines(war, "fightres", request, answer => answered + (IsSuccess(answer) ? counted : refused), failed);
    }, unanswered, tries: 4);

    /// <summary>Gives up the mine that the hero holds.</summary>
    /// <param name="refused">Called with the id of the text that says why not. The hero may have lost the mine meanwhile.</param>
    public void RequestMineWarRetreat(MineWar war, Action<string> refused) =>
        AskMines(war, "retreat", new(), answer => IsSuccess(answer) ? static () => { } : () => refused(RefusalText(answer)), () => refused("1582"), waits: true);

    /// <summary>Requests this week's ranking of the war of all towns, unless the last answer is still valid.</summary>
    /// <param name="completed">Called with true if the server has answered, or false if not. It isn't called if there was no request.</param>
    public void RequestWorldMineWarRank(Action<bool>? completed = null)
    {
        uint now = App.GetServerTime();
        if (Hero is not { } hero || IsStillValid(Data._worldMineWarRankRefreshTime))
            return;
        Data._worldMineWarRankRefreshTime = now + RankRetryDelay;
        AskMines(hero._worldMineWar, "rank", new(), answer =>
        {
            var rank = PlayerInfo.ReadAll(answer["data"], "val");
            Data._arrWorldMineWarRank.Clear();
            Data._arrWorldMineWarRank.AddRange(rank);
            Data._worldMineWarRankRefreshTime = Math.Max(answer["updatetime"].As(0u), now + RankRetryDelay);
            return () => completed?.Invoke(true);
        }, () => completed?.Invoke(false));
    }

    [Hears("minewarlog")]
    void OnMineWarLog(JsonNode value) => CheckForNewLog(Hero?._mineWar, value);

    [Hears("worldminewarlog")]
    void OnWorldMineWarLog(JsonNode value) => CheckForNewLog(Hero?._worldMineWar, value);

    static void CheckForNewLog(MineWar? war, JsonNode value) => war?._hasLog = value.As(0u) > war.LastKnown;

    static string RefusalText(JsonObject answer) => answer["code"].Text() switch { "protecttime" => "90087", "infochange" => "90086", _ => "1582" };

    static JsonObject MineRequest(MinePlace mine) => new() { ["index"] = mine.Number, ["target"] = mine.Holder?._idPlayer ?? 0 };

    /// <param name="read">Reads the part of the answer that only this request has, and returns a callback to run afterwards.</param>
    void AskMines(MineWar war, string option, JsonObject request, Func<JsonObject, Action> read, Action failed, bool waits = false)
    {
        (request["rc"], request["option"], request["power"], request["known"]) = (war.Rules.Name, option, Hero?.GetRankingPower(), war.LastKnown);
        Ask(Game, request, option switch
        {
            "info" => eNetworkError.eRequestMineWarInfo,
            "rank" => eNetworkError.eRequestWorldMineWarRank,
            _ => eNetworkError.eRequestMineWarFight,
        }, answer =>
        {
            var then = read(answer);
            war.UnpackInfo(answer, App.GetServerTime());
            war.UnpackLog(answer["log"] as JsonArray ?? []);
            PostCallback(then);
        }, () => PostCallback(failed), anyResult: true, waits: waits);
    }
}
