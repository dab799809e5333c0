namespace Gloamhold.Pack;

/// <summary>A measurement of floor plans, and the limits between which it is good.</summary>
/// <param name="Name">The head of its column in a report.</param>
/// <param name="Weight">The penalty for a plan that misses a limit by 100%.</param>
/// <param name="Below">The message for a value that is too low.</param>
/// <param name="Above">The message for a value that is too high.</param>
sealed record Limit(string Name, double Least, double Most, double Weight, string Below, string Above)
{
    public static readonly Limit
        Way = new("way", 45, 95, 3, "the portal is too near", "the portal is too far off"),
        Taps = new("taps", 6, 18, 1, "too few decisions on the way to the portal", "too many taps on the way to the portal"),
        Fights = new("fights", 2, 7, 2, "hardly anybody stops him on the way to the portal", "too many fights before the portal that he can't avoid"),
        Tour = new("tour", 330, 620, 2, "there is too little to explore", "fetching everything takes too long"),
        Again = new("again", 0, .14, 3, "", "to fetch everything he walks over too much floor twice"),
        Quiet = new("quiet", 0, 22, 2, "", "a long walk with nothing new ends here"),
        Empty = new("empty", 0, 5, 2, "", "nothing near"),
        Forks = new("forks", .45, 1, 3, "too much of the way to the portal has no way round", ""),
        Early = new("early", 4, 12, 1, "too little to see where he arrives", "too much at once where he arrives"),
        Teased = new("teased", 2, 14, 2, "he sees too little on his way that he has to come back for", "he sees too much that he can't have yet"),
        Foes = new("foes", 26, 36, 2, "too few monsters", "too many monsters"),
        Gilded = new("gilded", 1, 5, 3, "no gilded monster", "too many gilded monsters"),
        Blind = new("blind", 0, 18, 4, "", "a deep blind alley begins here"),
        Bare = new("bare", 0, 5, 3, "", "a bare hall"),
        Alike = new("alike", 0, .45, 2, "", "his way looks the same again and again"),
        Lost = new("lost", 0, 0, 1, "", "a transport leads out of sight, or to where he sees no way back"),
        Afoot = new("afoot", 1, 1, 2, "without transports nobody gets to the portal", ""),
        Own = new("own", 1, 1, 4, "too little of what the region is known for", "");

    public bool IsShare => Most is > 0 and <= 1;

    public string Format(double value) => IsShare ? $"{value * 100:0}%" : $"{value:0}";

    /// <summary>Returns the penalty for a value; 0 if it is within the limits.</summary>
    public double Penalty(double value) => Weight * Math.Max(0, Math.Max((Least - value) / Math.Max(Least, .01), (value - Most) / Math.Max(Most, 1)));
}

/// <summary>A measured value of a floor plan.</summary>
/// <param name="Block">The block where the value was found, or 0.</param>
readonly record struct Finding(Limit Limit, double Value, int Block)
{
    public double Penalty => Limit.Penalty(Value);

    /// <summary>The message about the value; null if it is within the limits.</summary>
    public string? Fault => Value < Limit.Least ? $"{Limit.Below} ({Limit.Format(Value)}; from {Limit.Format(Limit.Least)})"
        : Value > Limit.Most ? $"{Limit.Above} ({Limit.Format(Value)}; up to {Limit.Format(Limit.Most)})" : null;
}
