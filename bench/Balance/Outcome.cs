namespace Gloamhold.Bench;

/// <summary>The result of a fight.</summary>
/// <param name="Seconds">The time until the last monster or the hero fell.</param>
/// <param name="Hits">The number of the hero's blows and skills.</param>
/// <param name="HealthLoss">The health that the hero lost, as a share of his maximum.</param>
/// <param name="Potions">The potions that the hero drank before and during the fight.</param>
public readonly record struct Outcome(bool Won, float Seconds, int Hits, double HealthLoss, int Potions, long Coins, long Xp);
