using System.Text.Json.Nodes;

namespace Gloamhold;

// The sealed land. The server keeps what all heroes have done there, and counts a repeated report only once.
public sealed partial class Network
{
    const string SealedLandScript = "/class.sealedland.php";
    const uint RankRetryDelay = 30; // seconds until a ranking is requested again if no answer came

    public void RequestSealedLandInfo(Action? ready = null, Action? failed = null, bool waits = false) => AskSealedLand("info", new(), _ => ready?.Invoke(), failed, waits);

    /// <summary>Gives wool to an altar. The hero loses it when the server has answered.</summary>
    /// <param name="altar">The index of the altar.</param>
    /// <param name="number">A number that no other gift or fight in the sealed land has.</param>
    public void RequestSealedLandAltar(int altar, long wool, uint number, Action done, Action unanswered) => Report((answered, failed) =>
    {
        var request = new JsonObject { ["altarIndex"] = altar + 1, ["altarVal"] = wool, ["fight"] = number, ["data"] = Hero?.PackToJsonData(bSynch: true) };
        AskSealedLand("part1altar", request, _ =>
        {
            answered();
            done();
        }, failed, waits: true);
    }, unanswered);

    /// <summary>Opens a chest. The answer brings its contents.</summary>
    /// <param name="row">1 for a chest that the hero's own wool opens, 2 for one that everybody's wool opens, 3 for one of a tower.</param>
    public void RequestSealedLandChest(int row, int chest, Action done, Action unanswered) => Report((answered, failed) =>
        AskSealedLand(row == 3 ? "part2reward" : "part1reward", new() { ["witch"] = row, ["rewardpos"] = chest }, _ =>
        {
            answered();
            done();
        }, failed, waits: true), unanswered);

    /// <summary>Reports the damage done in a fight.</summary>
    /// <param name="foe">The index of the foe.</param>
    /// <param name="counted">Called with the damage that counts.</param>
    public void RequestSealedLandDamage(int part, int foe, uint number, long damage, DamageTaken taken, Action<long> counted, Action unanswered)
    {
        string record = Data.PackFightJson().Write(), build = Hero?.PackToJsonData(bSynch: true) ?? "";
        Report((answered, failed) =>
        {
            var request = new JsonObject { ["bossindex"] = foe + 1, ["damage"] = damage, ["fight"] = number, ["data"] = build, ["fightinfo"] = Json.Parse(record) };
            if (part == 3)
                request["part3damages"] = string.Join(';', taken.Kinds);
            AskSealedLand($"part{part}damage", request, answer =>
            {
                answered();
                counted(answer["damage"].As(0L));
            }, failed);
        }, unanswered);
    }

    /// <summary>Requests the rankings of a part, unless the last answer is still valid.</summary>
    public void RequestSealedLandRank(int part)
    {
        int first = part switch { 1 => 0, 2 => 1, _ => SealedLandInfo.TowerCount + 1 }, count = part == 2 ? SealedLandInfo.TowerCount : 1;
        var ranks = Data._sealedLandRanks;
        if (ranks[first] is { } known && IsStillValid(known.Until))
            return;
        for (int i = first; i < first + count; i++)
            ranks[i] = new(ranks[i]?.Players ?? [], ranks[i]?.Place ?? 0, App.GetServerTime() + RankRetryDelay);
        Ask(SealedLandScript, new() { ["option"] = "rank", ["viplv"] = Hero?._uVipLevel.data, ["part"] = part }, eNetworkError.eRequestSealedLand, answer =>
        {
            uint until = App.GetServerTime() + Math.Max(RankRetryDelay, answer["refreshTime"].As(0u));
            SealedLandRank[] read = [.. Enumerable.Range(1, count).Select(foe => part switch
            {
                1 => ReadRank(answer, "", "part1altar", until),
                2 => ReadRank(answer, $"{foe}", $"part2val{foe}", until),
                _ => ReadRank(answer, "", "part3val", until),
            })];
            read.CopyTo(ranks, first);
        });
    }

    static SealedLandRank ReadRank(JsonObject answer, string keySuffix, string value, uint until)
    {
        var players = (answer[$"data{keySuffix}"] as JsonArray ?? []).OfType<JsonObject>().Select(row =>
        {
            var player = PlayerInfo.Read(row, "");
            player._damage = row[value].As(0L);
            return player;
        });
        return new([.. players], answer[$"myrank{keySuffix}"].As(0u), until);
    }

    /// <summary>Sends a request whose answer contains the state of the sealed land. Only a refused "info" request clears the known state.</summary>
    void AskSealedLand(string option, JsonObject request, Action<JsonObject> answered, Action? failed, bool waits = false)
    {
        request["option"] = option;
        if (Hero is { } hero)
        {
            (request["viplv"], request["viplev"]) = (hero._uVipLevel.data, hero._uVipLevel.data);
            (request["frame"], request["face"], request["power"]) = (hero._uFrame, hero._uFace, hero.GetRankingPower());
        }
        Ask(SealedLandScript, request, eNetworkError.eRequestSealedLand, answer =>
        {
            bool good = IsSuccess(answer);
            SealedLandInfo? state = good ? new(answer, App.GetServerTime()) : null;
            if (good || option == "info")
                App.StoreSealedLand(state);
            if (ServerLists.Gifts(answer["reward"].Text()) is { Length: > 0 } gifts)
                App.SealedLandGave?.Invoke(gifts);
            PostCallback(good, answer, answered, failed);
        }, () => PostCallback(() => failed?.Invoke()), anyResult: true, waits: waits);
    }
}
