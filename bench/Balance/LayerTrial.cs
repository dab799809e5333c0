namespace Gloamhold.Bench;

/// <summary>The fights of a typical hero against every kind of foe on his layer.</summary>
public sealed class LayerTrial
{
    const uint BossRank = 50; // stands in place of a rank, because bosses have none

    /// <summary>The kinds of foes on a layer, with their ranks and average numbers. Only every tenth layer has a boss.</summary>
    static readonly (string Name, uint Rank, double Count)[] _foeKinds = [("normal", 0, 25), ("elite", 1, 3), ("gilded", 2, .5), ("key", 4, .5), ("door", 5, 1), ("boss", BossRank, 1)];

    public LayerTrial(ProvingGround ground, int layer, int fights)
    {
        var player = ground.CreatePlayer(layer);
        (Layer, Hero) = (layer, player.Hero);
        foreach (var (name, rank, count) in _foeKinds)
            if (rank != BossRank || layer % 10 == 0)
                ResultsByFoe.Add(new(name, count, [.. Enumerable.Range(0, fights).Select(fight => RunFight(ground, player, rank, fight))]));
        Minutes = ResultsByFoe.Sum(foe => foe.Count * (foe.Seconds + ground.Model["secondsBetween"])) / 60;
        double level = Hero.GetLevel(), planned = ground.Model["levelLayer", level + 1] - ground.Model["levelLayer", level];
        MinutesToNextLevel = Hero.IsMaxLevel ? double.NaN : Math.Max(Hero.GetNeedExp() / XpAnHour * 60, planned * Minutes);
    }

    public int Layer { get; }

    public Player Hero { get; }

    public List<FoeResults> ResultsByFoe { get; } = [];

    /// <summary>The minutes for the whole layer, including the ways between the fights.</summary>
    public double Minutes { get; }

    public double Potions => ResultsByFoe.Sum(static foe => foe.Count * foe.Potions);

    public double CoinsAnHour => ResultsByFoe.Sum(static foe => foe.Count * foe.Coins) * 60 / Minutes;

    public double XpAnHour => ResultsByFoe.Sum(static foe => foe.Count * foe.Xp) * 60 / Minutes;

    /// <summary>The minutes to the next level; NaN at the highest one. At least as many as the balance plans, because a hero who levels up early needs longer for the next levels.</summary>
    public double MinutesToNextLevel { get; }

    Outcome RunFight(ProvingGround ground, TypicalPlayer player, uint rank, int fight)
    {
        uint[] seats = ground.Game.Data.GetMonsterSeats((uint)Layer);
        player.KnowsTricks = rank == BossRank;
        if (fight == 0 || rank == BossRank)
            player.Restore();
        return ground.RunFight(player, MonsterGroup.FromRow(rank == BossRank ? MonsterId.OfBoss((uint)Layer) : MonsterId.Of((uint)Layer, seats[fight % seats.Length], rank)));
    }
}
