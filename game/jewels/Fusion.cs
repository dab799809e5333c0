namespace Gloamhold;

/// <summary>A way to fuse two kinds of jewels: the amounts needed of both, and the jewel that results.</summary>
public readonly record struct Fusion(uint OwnCount, uint Partner, uint PartnerCount, uint Result)
{
    const int ValuesPerFusion = 4;

    /// <summary>Returns all fusions of a jewel. Most jewels have none and can only be merged.</summary>
    public static Fusion[] Of(ItemData jewel) =>
    [
        .. Enumerable.Range(0, jewel.isGem() ? (jewel._effectData?.Length ?? 0) / ValuesPerFusion : 0).Select(fusion => fusion * ValuesPerFusion)
            .Select(first => new Fusion(jewel._effectData![first], jewel._effectData[first + 1], jewel._effectData[first + 2], jewel._effectData[first + 3])),
    ];
}
