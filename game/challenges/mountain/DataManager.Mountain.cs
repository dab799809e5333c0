namespace Gloamhold;

// Mount Hiccup and his guards.
public sealed partial class DataManager
{
    /// <summary>The mountain as heroes of each strength find him.</summary>
    public readonly List<WorldBossData> _arrWorldBoss = [];

    /// <summary>His visit, and who has dealt him how much; nothing until the world has told of it, and while he is away.</summary>
    [OfHero] public MonsterAttackInfo? _monsterAttack;
    [OfHero] public IReadOnlyList<PlayerInfo> _monsterAttackRank = [];

    [Loads(40, "@worldboss", "Load worldboss.txt failed!")]
    bool LoadWorldBoss() => WorldBossData.Load(_arrWorldBoss);
}
