using System.Text.Json.Nodes;

namespace Gloamhold;

// The mountain, a boss whom all heroes fight. The server keeps his health and the damage that each hero has done.
public sealed partial class Network
{
    const string MountainScript = "/monsterattack.php";

    /// <summary>Requests the state of the mountain's visit.</summary>
    public void RequestMonsterAttackInfo(Action? failed = null) => AskMountain("info", new(), eNetworkError.eRequestMonsterAttackInfoFailed, failed: failed);

    /// <summary>Requests the mountain's health right before a fight.</summary>
    public void RequestMonsterAttackBossHp(Action ready, Action failed) =>
        AskMountain("bosshp", new(), eNetworkError.eRequestMonsterAttackBossHpFailed, _ => ready(), failed, waits: true);

    /// <summary>Reports that a guard of the mountain is beaten. The answer brings the loot.</summary>
    /// <param name="begun">When the fight began, by the server's clock: the guard counts as beaten on that day.</param>
    public void RequestMonsterAttackKillNormal(int index, uint guard, uint begun, Action confirmed, Action unanswered) =>
        Report((answered, failed) => AskMountain("killnormal", new() { ["index"] = index, ["monster"] = guard, ["fight"] = begun },
            eNetworkError.eRequestMonsterAttackBossHpFailed, _ =>
            {
                answered();
                confirmed();
            }, failed), unanswered);

    /// <summary>Reports the damage done to the mountain in a fight. The server counts it only once.</summary>
    /// <param name="begun">When the fight began, by the server's clock. No two fights begin in the same second.</param>
    /// <param name="counted">Called with the damage that counts.</param>
    public void RequestMonsterAttackBossDamage(uint begun, long damage, Action<long> counted, Action unanswered)
    {
        if (Hero is not { } hero)
            return;
        string player = string.Join(';', hero._idServer, hero._idPlayer, hero.GetName().Replace(';', ','), hero._uFrame.ToJsonText(), hero._uFace.ToJsonText(), hero._uVipLevel.data);
        string record = Data.PackFightJson().Write();
        Report((answered, failed) => AskMountain("bossdamage", new() { ["damage"] = damage, ["fight"] = begun, ["playerinfo"] = player, ["fightinfo"] = Json.Parse(record) },
            eNetworkError.eRequestMonsterAttackBossHpFailed, answer =>
            {
                answered();
                counted(answer["curdamage"].As(0L));
            }, failed), unanswered);
    }

    /// <summary>Requests the ranking by damage done to the mountain.</summary>
    public void RequestMonsterAttackRank() => Ask(MountainScript, new() { ["rc"] = "rank" }, eNetworkError.eRequestMonsterAttackInfoFailed, static answer =>
        Data._monsterAttackRank = [.. (answer["rank"] as JsonArray ?? []).OfType<JsonObject>().Select(static row => ReadFighter(row["player"].Text(), row["damage"].As(0L)))]);

    static PlayerInfo ReadFighter(string text, long damage) => text.Split(';') is [var server, var player, var name, var frame, var face, .. var more]
        ? new()
        {
            _serverid = RecordCells.UintOr0(server),
            _idPlayer = RecordCells.UintOr0(player),
            _name = name,
            _uFrame = RecordCells.UintOr0(frame),
            _uFace = RecordCells.UintOr0(face),
            _viplev = RecordCells.UintOr0(more.FirstOrDefault()),
            _level = RecordCells.UintOr0(more.ElementAtOrDefault(1)),
            _damage = damage,
        }
        : throw new FormatException("A fighter isn't whole.");

    /// <summary>Sends a request whose answer contains the state of the mountain's visit, or says that the mountain isn't there.</summary>
    void AskMountain(string command, JsonObject request, eNetworkError kind, Action<JsonObject>? answered = null, Action? failed = null, bool waits = false)
    {
        (request["rc"], request["power"]) = (command, Hero?.GetRankingPower());
        Ask(MountainScript, request, kind, answer =>
        {
            bool good = IsSuccess(answer);
            MonsterAttackInfo? state = good ? new(answer) : null;
            if (good || answer["result"].Text() == "null")
                Data._monsterAttack = state;
            PostCallback(good, answer, answered, failed);
        }, () => PostCallback(() => failed?.Invoke()), anyResult: true, waits: waits);
    }
}
