namespace Gloamhold.Bench;

/// <summary>The statistics of a simulated player on one layer, and the state of the hero when he left it.</summary>
public sealed class LayerStatistics
{
    public uint Layer { get; set; }

    public bool Hasty { get; set; }

    public double Minutes { get; set; }

    /// <summary>The minutes in which the hero waited for energy.</summary>
    public double Waited { get; set; }

    public int Fights { get; set; }

    public int Falls { get; set; }

    /// <summary>The ranks of the foes that have beaten the hero.</summary>
    public List<string> FellTo { get; set; } = [];

    /// <summary>How often the hero went home from this layer.</summary>
    public int Homes { get; set; }

    public int Potions { get; set; }

    /// <summary>The lowest health after a fight that the hero won, as a share of his maximum.</summary>
    public double Lowest { get; set; } = 1;

    /// <summary>The health that each won fight cost, as a share of the hero's maximum, by the rank of the foe.</summary>
    public Dictionary<string, List<double>> Hurt { get; set; } = [];

    public uint Level { get; set; }

    /// <summary>The longest time that the hero has needed for a level, in minutes.</summary>
    public double LongestLevel { get; set; }

    /// <summary>The hero's attack, as a share of what the balance expects.</summary>
    public double Attack { get; set; }

    /// <summary>The hero's health, as a share of what the balance expects.</summary>
    public double Health { get; set; }

    public long Gold { get; set; }

    public long Gems { get; set; }

    /// <summary>The gems that the hero has spent since he began.</summary>
    public long GemsSpent { get; set; }

    public long Energy { get; set; }

    /// <summary>The number of potions in the bag.</summary>
    public long Flasks { get; set; }

    /// <summary>The share of the bag's places that are taken.</summary>
    public double Bag { get; set; }

    /// <summary>How often the bag was full, so that the hero had to sell things.</summary>
    public int Full { get; set; }

    /// <summary>How often the hero put on better gear.</summary>
    public int Worn { get; set; }

    /// <summary>The average number of times that the smith has strengthened a gear slot.</summary>
    public double Steps { get; set; }

    /// <summary>How often the hero left home with a wish for which he only lacked gold.</summary>
    public int Longing { get; set; }

    /// <summary>The counts of all other currencies and items except gear, by name.</summary>
    public Dictionary<string, long> Piles { get; set; } = [];

    /// <summary>The gold that was spent, by its use.</summary>
    public Dictionary<string, long> Spent { get; set; } = [];

    /// <summary>The gold that was earned, by its source.</summary>
    public Dictionary<string, long> Earned { get; set; } = [];
}
