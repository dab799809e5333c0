namespace Gloamhold;

/// <summary>A way to fuse two kinds of jewels: the amounts needed of both, and the jewel that results.</summary>
public readonly record struct Fusion(uint Own, uint Partner, uint Partners, uint Result)
{
    const int Numbers = 4;

    /// <summary>Returns all fusions of a jewel. Most jewels have none and can only be merged.</summary>
    public static Fusion[] Of(ItemData jewel) =>
    [
        .. Enumerable.Range(0, jewel.isGem() ? (jewel._effectData?.Length ?? 0) / Numbers : 0).Select(way => way * Numbers)
            .Select(first => new Fusion(jewel._effectData![first], jewel._effectData[first + 1], jewel._effectData[first + 2], jewel._effectData[first + 3])),
    ];
}
