namespace Gloamhold;

// The sealed land and its chests.
public sealed partial class DataManager
{
    public readonly List<SealedChestData> _arrSealedChest = [];

    /// <summary>The state of the sealed land; null while it is shut, and until the server has answered.</summary>
    [OfHero] public SealedLandInfo? _sealedLand;

    /// <summary>True if the server has said that the sealed land is shut. Until then the hero may still get prizes from there.</summary>
    [OfHero] public bool _isSealedLandShut;

    /// <summary>The rankings of the sealed land: of part 1, of each guard, and of part 3. Null until requested.</summary>
    [OfHero] public SealedLandRank?[] _sealedLandRanks = new SealedLandRank?[SealedLandInfo.RankingCount];

    [Loads(40, "@sealedchest", "Load sealedchest.txt failed!")]
    bool LoadSealedChests() => SealedChestData.Load(_arrSealedChest);
}
