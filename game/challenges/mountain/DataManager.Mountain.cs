namespace Gloamhold;

// Mount Hiccup, a boss whom all heroes fight together, and his guards.
public sealed partial class DataManager
{
    /// <summary>The bosses that all heroes fight together, in one variant for each strength of heroes, the weakest first.</summary>
    public readonly List<WorldBossData> _arrWorldBoss = [];

    /// <summary>The state of Mount Hiccup's visit; null while he is away, and until the server has answered.</summary>
    [OfHero] public MonsterAttackInfo? _monsterAttack;
    [OfHero] public IReadOnlyList<PlayerInfo> _monsterAttackRank = [];

    [Loads(40, "@worldboss", "Load worldboss.txt failed!")]
    bool LoadWorldBoss() => WorldBossData.Load(_arrWorldBoss);
}
