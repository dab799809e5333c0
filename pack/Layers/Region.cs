namespace Gloamhold.Pack;

/// <summary>The recipe for the floor plans of a region: where rooms lie, how they are connected, and what is in them.</summary>
/// <param name="name">The region's folder in assets/layers/regions.</param>
abstract class Region(string name, string title)
{
    /// <summary>All regions, in the order in which the hero comes through them.</summary>
    public static readonly Region[] All = [new Crypt(), new Marsh(), new Belly(), new Kitchens(), new Tombs(), new Stacks(), new Tickworks(), new Baths(), new Ballroom(), new Sky()];

    public string Name => name;

    public string Title => title;

    /// <summary>The signs that the region is known for, and how many of them a good plan has at least.</summary>
    public abstract (string Signs, int Count)[] TypicalSigns { get; }

    /// <summary>The contents of rooms that only this region has: one string of signs for each kind of room.</summary>
    public abstract string[] RoomContents { get; }

    /// <summary>The secret rooms that the lever opens: the number of doors of each.</summary>
    public virtual int[] SecretRoomDoors => [2, 1];

    /// <summary>The chance that a monster stands between two rooms, and the signs from which it is picked.</summary>
    public virtual (double Share, string Who) Guards => (.35, "mme");

    public virtual bool HasWalls => true;

    /// <summary>The number of transport pairs that shorten long ways.</summary>
    public virtual int ShortCutCount => 1;

    /// <summary>Adds the rooms and the ways between them.</summary>
    public abstract void AddRooms(Sketch sketch);

    /// <summary>Returns the sign for a block of a room: floor, or what makes the room look like this region.</summary>
    public virtual char ChooseSign(Spot spot) => '.';

    /// <summary>Adds what no other region has.</summary>
    public virtual void AddSpecials(Sketch sketch, HashSet<int> landmarkRoom)
    {
    }
}

/// <summary>The position of a block in its room.</summary>
/// <param name="Depth">The distance from the room's edge in blocks, 1 at the wall. Deepest is the largest in the room.</param>
/// <param name="Along">The position along the room's longer side; Across is that along the shorter one.</param>
readonly record struct Spot(int Row, int Column, int Depth, int Deepest, int Along, int Across, int Length, int Width, int Blocks);
