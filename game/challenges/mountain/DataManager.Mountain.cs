namespace Gloamhold;

// Mount Hiccup and his guards.
public sealed partial class DataManager
{
    /// <summary>The bosses that all heroes fight together, for each strength of heroes.</summary>
    public readonly List<WorldBossData> _arrWorldBoss = [];

    /// <summary>The state of Mount Hiccup's visit; null while he is away, and until the server has answered.</summary>
    [OfHero] public MonsterAttackInfo? _monsterAttack;
    [OfHero] public IReadOnlyList<PlayerInfo> _monsterAttackRank = [];

    [Loads(40, "@worldboss", "Load worldboss.txt failed!")]
    bool LoadWorldBoss() => WorldBossData.Load(_arrWorldBoss);
}
