namespace Gloamhold;

/// <summary>Something that a chest gives whoever chooses it, if he has been deep enough.</summary>
public readonly record struct ChestPrize(uint Layer, uint Reward, uint Count)
{
    const int Numbers = 3;

    /// <summary>What he gets if he takes it so many times.</summary>
    public CItemInfo Taken(int times) => new(Reward, (int)Math.Min(int.MaxValue, Count * (long)times));

    public static ChestPrize[] Of(ItemData chest) =>
    [
        .. Enumerable.Range(0, (chest._effectData?.Length ?? 0) / Numbers).Select(prize => prize * Numbers)
            .Select(first => new ChestPrize(chest._effectData![first], chest._effectData[first + 1], chest._effectData[first + 2])),
    ];
}
