namespace Gloamhold.Pack;

/// <summary>A region's recipe for floor plans: where its rooms lie, how they are joined, and what one does there.</summary>
/// <param name="name">Its folder in assets/layers/regions.</param>
abstract class Region(string name, string title)
{
    /// <summary>In the order in which the hero comes through.</summary>
    public static readonly Region[] All = [new Crypt(), new Marsh(), new Belly(), new Kitchens(), new Tombs(), new Stacks(), new Tickworks(), new Baths(), new Ballroom(), new Sky()];

    public string Name => name;

    public string Title => title;

    /// <summary>What it is known for: so many of these signs at least.</summary>
    public abstract (string Signs, int Count)[] Known { get; }

    /// <summary>What stands in a room that only this region has, beside what rooms have everywhere.</summary>
    public abstract string[] Rooms { get; }

    /// <summary>Rooms that the lever opens; each number says how many doors one has.</summary>
    public virtual int[] Secrets => [2, 1];

    /// <summary>How likely somebody stands between two rooms, and who.</summary>
    public virtual (double Share, string Who) Guards => (.35, "mme");

    /// <summary>Rock has walls around its rooms; the sky has none.</summary>
    public virtual bool HasWalls => true;

    /// <summary>Pairs of transports that shorten long ways.</summary>
    public virtual int ShortCuts => 1;

    /// <summary>Lays rooms and ways.</summary>
    public abstract void Lay(Sketch sketch);

    /// <summary>What makes a block of a room more than floor.</summary>
    public virtual char Dress(Spot spot) => '.';

    /// <summary>Puts what is to be found nowhere else.</summary>
    /// <param name="hall">The landmark's room.</param>
    public virtual void Finish(Sketch sketch, HashSet<int> hall)
    {
    }
}

/// <summary>Where a block lies in its room.</summary>
/// <param name="Depth">Blocks from the edge, 1 at the wall; the room's middle has the most.</param>
/// <param name="Along">Blocks along the room's longer side, and Across it.</param>
readonly record struct Spot(int Row, int Column, int Depth, int Deepest, int Along, int Across, int Length, int Width, int Blocks);
