namespace Gloamhold;

/// <summary>The result of a fight outside the dungeon.</summary>
/// <param name="Seconds">The length of the fight.</param>
/// <param name="FoeHp">The health that the opponent has left.</param>
/// <param name="Damage">The damage that the opponent has taken.</param>
public sealed record TownFightResult(FightResult Result, float Seconds, long FoeHp, DamageTaken Damage)
{
    public bool Won => Result == FightResult.Won;

    public bool Fled => Result == FightResult.Fled;
}
