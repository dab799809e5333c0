namespace Gloamhold;

/// <summary>A monster's id consists of its layer, its seat (which of the layer's monsters it is) and its rank. <c>monsterId</c> in balance.txt makes the same ids for the tables.</summary>
public static class MonsterId
{
    /// <summary>The ranks above common monsters, as numbered in lists/ranks.csv.</summary>
    public const uint Elite = 1, Gilded = 2, KeyBearer = 4, Gatekeeper = 5;

    const uint Ranks = 10, Seats = 10, BossSeat = 5;

    public static uint Of(uint layer, uint seat, uint rank = 0) => (layer * Seats + seat) * Ranks + rank;

    /// <summary>Returns the id of a layer's boss. Every tenth layer has one.</summary>
    public static uint OfBoss(uint layer) => Of(layer, BossSeat);

    public static uint LayerOf(uint id) => id / Ranks / Seats;

    public static uint RankOf(uint id) => id % Ranks;

    /// <summary>Returns the id of the same monster on the same layer with another rank.</summary>
    public static uint WithRank(uint id, uint rank) => id - RankOf(id) + rank;

    public static IEnumerable<uint> CommonSeats => Enumerable.Range(1, (int)Seats - 1).Select(static seat => (uint)seat).Where(static seat => seat != BossSeat);
}
