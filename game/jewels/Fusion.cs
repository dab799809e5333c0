namespace Gloamhold;

/// <summary>One way in which a jewel becomes one with another: so many of both, and what comes of it.</summary>
public readonly record struct Fusion(uint Own, uint Partner, uint Partners, uint Result)
{
    const int Numbers = 4;

    /// <summary>All ways that are open to a jewel. Most have none: they can only be merged.</summary>
    public static Fusion[] Of(ItemData jewel) =>
    [
        .. Enumerable.Range(0, jewel.isGem() ? (jewel._effectData?.Length ?? 0) / Numbers : 0).Select(way => way * Numbers)
            .Select(first => new Fusion(jewel._effectData![first], jewel._effectData[first + 1], jewel._effectData[first + 2], jewel._effectData[first + 3])),
    ];
}
