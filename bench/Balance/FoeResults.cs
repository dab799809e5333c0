namespace Gloamhold.Bench;

/// <summary>All fights against one kind of foe.</summary>
/// <param name="Count">The number of such foes on a layer.</param>
public sealed record FoeResults(string Foe, double Count, IReadOnlyList<Outcome> Fights)
{
    public double Seconds => Fights.Average(static fight => fight.Seconds);

    public double Hits => Fights.Average(static fight => fight.Hits);

    public double HealthLoss => Fights.Average(static fight => fight.HealthLoss);

    public double Potions => Fights.Average(static fight => fight.Potions);

    public double Coins => Fights.Average(static fight => fight.Coins);

    public double Xp => Fights.Average(static fight => fight.Xp);

    public double DefeatRate => Fights.Average(static fight => fight.Won ? 0 : 1.0);
}
