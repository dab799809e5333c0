using System.Text.Json.Nodes;

namespace Gloamhold;

// The wars for mines. The world decides who holds what; each of its answers tells how all stands, and what has happened to the hero.
public sealed partial class Network
{
    /// <summary>Asks how it stands.</summary>
    public void RequestMineWar(MineWar war, Action? failed = null) => AskMines(war, "info", new(), static _ => static () => { }, failed ?? (static () => { }));

    /// <summary>Asks to fight for a place.</summary>
    /// <param name="begin">Hears whom he meets; null for the monster that sits there.</param>
    /// <param name="refused">Hears the text that says why.</param>
    public void RequestMineWarFight(MineWar war, MinePlace mine, Action<PlayerInfo?> begin, Action<string> refused) => AskMines(war, "fight", Name(mine), answer =>
    {
        var holder = answer["data"] is { } build ? PlayerInfo.OfBuild(build.Text()) : null;
        return IsGood(answer) ? () => begin(holder) : () => refused(WhyNot(answer));
    }, () => refused("1582"));

    /// <summary>Reports how a fight for a mine ended. The server counts it only once.</summary>
    /// <param name="fight">A number that no other fight has.</param>
    /// <param name="refused">Called if the server does not count the fight.</param>
    public void RequestMineWarFightResult(MineWar war, MinePlace mine, uint fight, bool won, Action counted, Action refused, Action unheard) => Report((heard, failed) =>
    {
        var request = Name(mine);
        (request["fight"], request["res"]) = (fight, won ? 1 : 0);
        AskMines(war, "fightres", request, answer => heard + (IsGood(answer) ? counted : refused), failed);
    }, unheard, tries: 4);

    /// <summary>He leaves the place that he holds.</summary>
    /// <param name="refused">Hears the text that says why: he may have lost it meanwhile.</param>
    public void RequestMineWarRetreat(MineWar war, Action left, Action<string> refused) =>
        AskMines(war, "retreat", new(), answer => IsGood(answer) ? left : () => refused(WhyNot(answer)), () => refused("1582"));

    /// <summary>Asks who has won most this week in the war of all towns, unless that is known.</summary>
    /// <param name="told">Hears whether the world has answered, if it was asked.</param>
    public void RequestWorldMineWarRank(Action<bool>? told = null)
    {
        uint now = App.GetServerTime();
        if (Hero is not { } hero || Holds(Data._worldMineWarRankRefreshTime))
            return;
        Data._worldMineWarRankRefreshTime = now + Patience;
        AskMines(hero._worldMineWar, "rank", new(), answer =>
        {
            var rank = PlayerInfo.ReadAll(answer["data"], "val");
            Data._arrWorldMineWarRank.Clear();
            Data._arrWorldMineWarRank.AddRange(rank);
            Data._worldMineWarRankRefreshTime = Math.Max(answer["updatetime"].As(0u), now + Patience);
            return () => told?.Invoke(true);
        }, () => told?.Invoke(false));
    }

    [Hears("minewarlog")]
    void OnMineWarLog(JsonNode told) => Hear(Hero?._mineWar, told);

    [Hears("worldminewarlog")]
    void OnWorldMineWarLog(JsonNode told) => Hear(Hero?._worldMineWar, told);

    static void Hear(MineWar? war, JsonNode told)
    {
        war?._hasLog = told.As(0u) > war.LastKnown;
        App.Windows.Changed();
    }

    static string WhyNot(JsonObject answer) => answer["code"].Text() switch { "protecttime" => "90087", "infochange" => "90086", _ => "1582" };

    static JsonObject Name(MinePlace mine) => new() { ["index"] = mine.Number, ["target"] = mine.Holder?._idPlayer ?? 0 };

    /// <param name="read">Reads what else the answer says, and gives what follows from it.</param>
    void AskMines(MineWar war, string option, JsonObject request, Func<JsonObject, Action> read, Action failed)
    {
        (request["rc"], request["option"], request["power"], request["known"]) = (war.Rules.Name, option, Hero?.GetFightVaule(), war.LastKnown);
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
            App.Windows.Changed();
            App.Scene.Post(then);
        }, () => App.Scene.Post(failed), any: true);
    }
}
