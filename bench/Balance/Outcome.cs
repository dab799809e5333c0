namespace Gloamhold.Bench;

/// <summary>How a fight went.</summary>
/// <param name="Seconds">Until the last monster fell, or he did.</param>
/// <param name="Hits">His blows and skills.</param>
/// <param name="Hurt">What he lost, as a share of his health.</param>
/// <param name="Potions">How many he drank, before it and in it.</param>
public readonly record struct Outcome(bool Won, float Seconds, int Hits, double Hurt, int Potions, long Coins, long Xp);
