using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>The state of Mount Hiccup's visit for the hero, from the server's last answer.</summary>
public sealed class MonsterAttackInfo
{
    public const int GuardCount = 3;

    readonly (uint Depth, uint[] Monsters)[][] _guards; // the monsters of each guard, by the layer from which heroes meet them

    /// <exception cref="FormatException">The answer is incomplete.</exception>
    public MonsterAttackInfo(JsonObject answer)
    {
        var info = answer["info"] as JsonObject ?? throw new FormatException("Nothing is told of the visit.");
        EndTime = info["endTime"].As(0u);
        uint variant = info["curBossLevel"].As(0u);
        if (ServerLists.Entries(info["boss"].Text(), 3).FirstOrDefault(entry => ServerLists.Number(entry[0]) == variant) is { } boss)
            (BossId, MaxHp) = ((uint)ServerLists.Number(boss[1]), ServerLists.Number(boss[2]));
        if (BossId == 0 || MaxHp < 1)
            throw new FormatException("There is no such boss.");
        CurBossHp = Math.Clamp(info["curBossHp"].As(0L), 0, MaxHp);
        Buff = info["buff"].As(0u);
        Tricks = ServerLists.Ids(info["ai"].Text());
        (Damage, Rank, FightsLeft) = (answer["damage"].As(0L), answer["rank"].As(0u), answer["challenge"].As(0));
        _guards = [.. Enumerable.Range(0, GuardCount).Select(i => ServerLists.Entries(info[$"monster{i}"].Text(), 2)
            .Select(static entry => ((uint)ServerLists.Number(entry[0]), entry[1..].Select(static id => (uint)ServerLists.Number(id)).Where(static id => id != 0).ToArray())).ToArray())];
        string[] beaten = answer["monster"].Text().Split(';');
        GuardsBeatenAt = [.. Enumerable.Range(0, GuardCount).Select(i => (uint)ServerLists.Number(beaten.ElementAtOrDefault(i) ?? ""))];
        Prizes = new(info["killBossReward"].Text());
        RankPrizes = [.. ServerLists.Entries(info["randReward"].Text(), 1).Select(static entry => ((int)ServerLists.Number(entry[0]), ServerLists.Items(entry[1..])))];
        (CelebrateBegin, CelebrateEnd) = (info["celebrateBegin"].As(0u), info["celebrateEnd"].As(0u));
        Offers = [.. Enumerable.Range(0, CommonDefine._shop_items_max).Select(i => info[$"celebrateItem{i}"].Text())];
    }

    /// <summary>When the visit ends, by the server's clock.</summary>
    public uint EndTime { get; }

    public uint BossId { get; }

    /// <summary>The mountain's remaining health, which all heroes share.</summary>
    public long CurBossHp { get; }

    public long MaxHp { get; }

    /// <summary>The id of a status that helps the hero against the mountain.</summary>
    public uint Buff { get; }

    public uint[] Tricks { get; }

    /// <summary>The damage that the hero has done during the visit.</summary>
    public long Damage { get; }

    public uint Rank { get; }

    /// <summary>The fights left to the hero today.</summary>
    public int FightsLeft { get; }

    public uint[] GuardsBeatenAt { get; }

    public FightPrizes Prizes { get; }

    /// <summary>The prizes after the visit, each with the last place that gets them.</summary>
    public IReadOnlyList<(int Place, CItemInfo[] Items)> RankPrizes { get; }

    /// <summary>When the celebration after the visit begins and ends; 0 if there is none. Its shop is open then, and nobody can fight.</summary>
    public uint CelebrateBegin { get; }

    /// <inheritdoc cref="CelebrateBegin"/>
    public uint CelebrateEnd { get; }

    /// <summary>The possible offers for each line of the celebration shop.</summary>
    public string[] Offers { get; }

    public float HealthShare => CurBossHp / (float)MaxHp;

    public bool IsHere(uint now) => now <= EndTime;

    public bool IsCelebrated(uint now) => CelebrateBegin != 0 && CelebrateBegin <= now && now < CelebrateEnd;

    /// <summary>True if the hero can fight a guard. A beaten guard returns the next day.</summary>
    public bool IsGuardReady(int guard, uint now) => Calendar.DayOf(GuardsBeatenAt[guard]) < Calendar.DayOf(now) && !(CelebrateBegin != 0 && CelebrateBegin <= now);

    /// <summary>Returns the id of a guard's monster, which depends on the hero's depth and changes daily; 0 for none.</summary>
    public uint GuardOf(int guard, uint depth, uint now) =>
        _guards[guard].LastOrDefault(entry => entry.Depth <= depth && entry.Monsters.Length > 0).Monsters is { } all ? all[Calendar.DayOf(now) % all.Length] : 0;

    /// <param name="place">The rank, from 1.</param>
    public CItemInfo[] PrizesForPlace(int place) => RankPrizes.FirstOrDefault(prize => place <= prize.Place).Items ?? [];
}
