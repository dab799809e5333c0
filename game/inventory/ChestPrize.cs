namespace Gloamhold;

/// <summary>A prize that the player can choose from a chest, if the hero has been deep enough.</summary>
public readonly record struct ChestPrize(uint Layer, uint Reward, uint Count)
{
    const int NumbersPerPrize = 3;

    /// <summary>Returns the reward for choosing the prize several times.</summary>
    public CItemInfo RewardFor(int times) => new(Reward, (int)Math.Min(int.MaxValue, Count * (long)times));

    public static ChestPrize[] Of(ItemData chest) =>
    [
        .. Enumerable.Range(0, (chest._effectData?.Length ?? 0) / NumbersPerPrize).Select(prize => prize * NumbersPerPrize)
            .Select(first => new ChestPrize(chest._effectData![first], chest._effectData[first + 1], chest._effectData[first + 2])),
    ];
}
