namespace Gloamhold;

// The sealed land and its chests.
public sealed partial class DataManager
{
    public readonly List<SealedChestData> _arrSealedChest = [];

    /// <summary>How it stands; nothing until the world has told of it, and while it is shut.</summary>
    [OfHero] public SealedLandInfo? _sealedLand;

    /// <summary>The world has said that it is shut. Until then something of the hero's may still be there.</summary>
    [OfHero] public bool _isSealedLandShut;

    /// <summary>Its rankings: of the first part, of each guard, and of the last one. Nothing where nobody has asked.</summary>
    [OfHero] public SealedLandRank?[] _sealedLandRanks = new SealedLandRank?[SealedLandInfo.Rankings];

    [Loads(40, "@sealedchest", "Load sealedchest.txt failed!")]
    bool LoadSealedChests() => SealedChestData.Load(_arrSealedChest);
}
