namespace Gloamhold;

// The tower, the training ground and the special levels.
public sealed partial class DataManager
{
    public readonly List<TowerPveData> _arrTowerPveData = [];
    public readonly Dictionary<uint, TrainPveData> _dicTrainData = [];
    public readonly Dictionary<uint, SpecialLevelData> _dicSpecialLevelData = [];

    /// <summary>The world boss as heroes of each strength find him.</summary>
    public readonly List<WorldBossData> _arrWorldBoss = [];
    public readonly List<CelebrationData> _arrCelebration = [];
    public readonly List<SealedChestData> _arrSealedChest = [];

    /// <summary>The mountain's visit, and who has dealt him how much; nothing until the world has told of it, and while he is away.</summary>
    public MonsterAttackInfo? _monsterAttack;
    public IReadOnlyList<PlayerInfo> _monsterAttackRank = [];

    /// <summary>The sealed land; nothing until the world has told of it, and while it is shut.</summary>
    public SealedLandInfo? _sealedLand;

    /// <summary>Its rankings: of the first part, of each guard, and of the last one. Nothing where nobody has asked.</summary>
    public readonly SealedLandRank?[] _sealedLandRanks = new SealedLandRank?[SealedLandInfo.Rankings];

    public TowerPveData? GetTowerPveData(uint lev) => _arrTowerPveData.Find(tower => tower._uLimitLevLow <= lev && lev <= tower._uLimitLevHigh);

    public SpecialLevelData? GetSpecialLevelData(uint id) => _dicSpecialLevelData.GetValueOrDefault(id);

    [Loads(20, "@towerpve", "LoadTowerPveData failed!")]
    bool LoadTower() => TowerPveData.Load(_arrTowerPveData);

    [Loads(40, "@worldboss", "Load worldboss.txt failed!")]
    bool LoadWorldBoss() => WorldBossData.Load(_arrWorldBoss);

    [Loads(40, "@celebration", "Load celebration.txt failed!")]
    bool LoadCelebration() => CelebrationData.Load(_arrCelebration);

    [Loads(40, "@sealedchest", "Load sealedchest.txt failed!")]
    bool LoadSealedChests() => SealedChestData.Load(_arrSealedChest);

    [Loads(42, "@speciallevelsinfo", "load speciallevelinfo failed!")]
    bool LoadSpecialLevels() => SpecialLevelData.Load(_dicSpecialLevelData);

    [Loads(52, "@trainpve", "Load trainpve.txt failed!")]
    bool LoadTrainings() => TrainPveData.Load(_dicTrainData);
}
