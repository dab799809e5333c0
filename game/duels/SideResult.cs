namespace Gloamhold;

/// <summary>How a fight outside the dungeon went.</summary>
/// <param name="Seconds">So long they have fought.</param>
/// <param name="HeroHp">What the hero had left, and of mana.</param>
/// <param name="FoeHp">What the other one had left.</param>
/// <param name="Damage">What he has taken.</param>
public sealed record SideResult(FightResult Result, float Seconds, long HeroHp, int HeroMp, long FoeHp, DamageTaken Damage)
{
    public bool Won => Result == FightResult.Won;

    /// <summary>The player gave up.</summary>
    public bool Fled => Result == FightResult.Fled;
}
