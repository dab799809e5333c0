namespace Gloamhold.Bench;

/// <summary>What a layer was to a newcomer, and how he left it.</summary>
public sealed class LayerStory
{
    public uint Layer { get; set; }

    public bool Hasty { get; set; }

    public double Minutes { get; set; }

    /// <summary>Minutes in which he couldn't go on, for he had no energy.</summary>
    public double Waited { get; set; }

    public int Fights { get; set; }

    public int Falls { get; set; }

    /// <summary>Before whom he fell.</summary>
    public List<string> FellTo { get; set; } = [];

    /// <summary>Ways home before he was through.</summary>
    public int Homes { get; set; }

    public int Potions { get; set; }

    /// <summary>The least health that he had after a fight which he won, as a share.</summary>
    public double Lowest { get; set; } = 1;

    /// <summary>What the fights that he won took of his health, as shares, by the rank of the foe.</summary>
    public Dictionary<string, List<double>> Hurt { get; set; } = [];

    public uint Level { get; set; }

    /// <summary>The longest that he has been on his way to a level, in minutes.</summary>
    public double LongestLevel { get; set; }

    /// <summary>What he is beside the balance's hero, as a share.</summary>
    public double Attack { get; set; }

    /// <inheritdoc cref="Attack"/>
    public double Health { get; set; }

    public long Gold { get; set; }

    public long Gems { get; set; }

    /// <summary>Gems that he has spent so far.</summary>
    public long GemsSpent { get; set; }

    public long Energy { get; set; }

    /// <summary>Potions that he carries.</summary>
    public long Flasks { get; set; }

    /// <summary>Places of his bag that are taken, as a share.</summary>
    public double Bag { get; set; }

    /// <summary>How often his bag was full, so that he had to tidy it.</summary>
    public int Full { get; set; }

    /// <summary>Gear that he put on.</summary>
    public int Worn { get; set; }

    /// <summary>Steps that the smith has raised each of his places, on average.</summary>
    public double Steps { get; set; }

    /// <summary>How often he left home with a wish that gold alone would have granted.</summary>
    public int Longing { get; set; }

    /// <summary>All else that he has and that lies on a pile, by its name.</summary>
    public Dictionary<string, long> Piles { get; set; } = [];

    /// <summary>Gold by what it went into.</summary>
    public Dictionary<string, long> Spent { get; set; } = [];

    /// <summary>Gold by where it came from.</summary>
    public Dictionary<string, long> Earned { get; set; } = [];
}
