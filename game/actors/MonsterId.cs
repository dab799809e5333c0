namespace Gloamhold;

/// <summary>A monster's number tells its layer, its seat there and its rank. <c>monsterId</c> in balance.txt makes these numbers for the tables, and nobody else need know how.</summary>
public static class MonsterId
{
    /// <summary>Those above the common ones, as lists/ranks.csv numbers them.</summary>
    public const uint Elite = 1, Gilded = 2, KeyBearer = 4, Gatekeeper = 5;

    const uint Ranks = 10, Seats = 10, BossSeat = 5;

    public static uint Of(uint layer, uint seat, uint rank = 0) => (layer * Seats + seat) * Ranks + rank;

    /// <summary>Whoever holds the layer, as every tenth one is held.</summary>
    public static uint OfBoss(uint layer) => Of(layer, BossSeat);

    public static uint LayerOf(uint id) => id / Ranks / Seats;

    public static uint RankOf(uint id) => id % Ranks;

    /// <summary>The same creature on the same layer.</summary>
    public static uint InRank(uint id, uint rank) => id - RankOf(id) + rank;

    /// <summary>The seats on a layer that others than its boss can have.</summary>
    public static IEnumerable<uint> CommonSeats => Enumerable.Range(1, (int)Seats - 1).Select(static seat => (uint)seat).Where(static seat => seat != BossSeat);
}
