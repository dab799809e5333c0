using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>How the mountain's visit stands for the hero, as the world last told it.</summary>
public sealed class MonsterAttackInfo
{
    public const int Guards = 3;

    readonly (uint Depth, uint[] Monsters)[][] _guards;

    /// <exception cref="FormatException">It isn't whole.</exception>
    public MonsterAttackInfo(JsonObject told)
    {
        var info = told["info"] as JsonObject ?? throw new FormatException("Nothing is told of the visit.");
        EndTime = info["endTime"].As(0u);
        uint height = info["curBossLevel"].As(0u);
        if (Told.Entries(info["boss"].Text(), 3).FirstOrDefault(entry => Told.Number(entry[0]) == height) is { } boss)
            (BossId, MaxHp) = ((uint)Told.Number(boss[1]), Told.Number(boss[2]));
        if (BossId == 0 || MaxHp < 1)
            throw new FormatException("There is no such boss.");
        CurBossHp = Math.Clamp(info["curBossHp"].As(0L), 0, MaxHp);
        Buff = info["buff"].As(0u);
        Tricks = Told.Ids(info["ai"].Text());
        (Damage, Rank, Challenges) = (told["damage"].As(0L), told["rank"].As(0u), told["challenge"].As(0));
        _guards = [.. Enumerable.Range(0, Guards).Select(i => Told.Entries(info[$"monster{i}"].Text(), 2)
            .Select(static entry => ((uint)Told.Number(entry[0]), entry[1..].Select(static id => (uint)Told.Number(id)).Where(static id => id != 0).ToArray())).ToArray())];
        string[] beaten = told["monster"].Text().Split(';');
        Beaten = [.. Enumerable.Range(0, Guards).Select(i => (uint)Told.Number(beaten.ElementAtOrDefault(i) ?? ""))];
        Prizes = new(info["killBossReward"].Text());
        RankPrizes = [.. Told.Entries(info["randReward"].Text(), 1).Select(static entry => ((int)Told.Number(entry[0]), Told.Items(entry[1..])))];
        (CelebrateBegin, CelebrateEnd) = (info["celebrateBegin"].As(0u), info["celebrateEnd"].As(0u));
        Offers = [.. Enumerable.Range(0, CommonDefine._shop_items_max).Select(i => info[$"celebrateItem{i}"].Text())];
    }

    /// <summary>When he goes, by the server's clock.</summary>
    public uint EndTime { get; }

    public uint BossId { get; }

    /// <summary>What he has left of his health; all who fight him share it.</summary>
    public long CurBossHp { get; }

    public long MaxHp { get; }

    /// <summary>A status that helps the hero against him.</summary>
    public uint Buff { get; }

    public uint[] Tricks { get; }

    /// <summary>What the hero has dealt since he came.</summary>
    public long Damage { get; }

    public uint Rank { get; }

    /// <summary>So many fights are left to the hero today.</summary>
    public int Challenges { get; }

    /// <summary>When the hero last beat each guard.</summary>
    public uint[] Beaten { get; }

    public FightPrizes Prizes { get; }

    /// <summary>What is paid when he is gone, to those up to a place.</summary>
    public IReadOnlyList<(int Place, CItemInfo[] Items)> RankPrizes { get; }

    /// <summary>While the town celebrates, the stall is open and nobody fights.</summary>
    public uint CelebrateBegin { get; }

    /// <inheritdoc cref="CelebrateBegin"/>
    public uint CelebrateEnd { get; }

    /// <summary>What each line of the celebration shop may offer.</summary>
    public string[] Offers { get; }

    public float Share => CurBossHp / (float)MaxHp;

    /// <summary>He hasn't gone yet.</summary>
    public bool IsHere(uint now) => now <= EndTime;

    public bool IsCelebrated(uint now) => CelebrateBegin != 0 && CelebrateBegin <= now && now < CelebrateEnd;

    /// <summary>The guard waits for him: each comes back with the next day.</summary>
    public bool IsUp(int guard, uint now) => Calendar.DayOf(Beaten[guard]) < Calendar.DayOf(now) && !(CelebrateBegin != 0 && CelebrateBegin <= now);

    /// <summary>Who stands there today for a hero who has come so deep; 0 if nobody does. They take turns.</summary>
    public uint GuardOf(int guard, uint depth, uint now) =>
        _guards[guard].LastOrDefault(entry => entry.Depth <= depth && entry.Monsters.Length > 0).Monsters is { } all ? all[Calendar.DayOf(now) % all.Length] : 0;

    /// <param name="place">From 1.</param>
    public CItemInfo[] PrizeFor(int place) => RankPrizes.FirstOrDefault(prize => place <= prize.Place).Items ?? [];
}
