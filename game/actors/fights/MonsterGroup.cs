namespace Gloamhold;

/// <summary>Monsters that stand together: a leader, and those beside it. Whoever has fallen leaves it.</summary>
public sealed class MonsterGroup
{
    public const int Most = CommonDefine._maxMonsterTeamMember + 1;

    readonly List<Monster> _monsters = [];

    /// <param name="ids">The leader's comes first.</param>
    /// <param name="tricks">What each of them can do beside its skills.</param>
    public MonsterGroup(ReadOnlySpan<uint> ids, params ReadOnlySpan<uint> tricks)
    {
        foreach (uint id in ids)
            if (DataManager.Instance().GetMonsterData(id) is { } data && _monsters.Count < Most)
                _monsters.Add(new(data, this, tricks));
    }

    public IReadOnlyList<Monster> Monsters => _monsters;

    public uint GetMonsterAmount() => (uint)_monsters.Count;

    public Monster GetMonsterByIdx(uint idx) => _monsters[(int)idx];

    /// <summary>Whom the hero turns to when one has fallen; null if none is left.</summary>
    public Monster? GetNextMonsterTarget() => _monsters.Find(static monster => monster.GetHp() > 0);

    /// <summary>A monster as one meets it at home: with its tricks, and all whom its row puts beside it.</summary>
    public static MonsterGroup Around(uint leader) => DataManager.Instance().GetMonsterData(leader) is { } data
        ? new([leader, .. data._arrTeamMemberMonsterID.Where(static id => id != 0)], data._tricks)
        : new([]);

    /// <summary>One fixed step of their fight.</summary>
    public void Update(float dt)
    {
        for (int i = _monsters.Count - 1; i >= 0; i--) // one can leave meanwhile
            _monsters[i].Update(dt);
    }

    /// <summary>A monster has fallen, and its clip has played out.</summary>
    public void OnMonsterDead(Monster monster)
    {
        monster.Destory();
        _monsters.Remove(monster);
    }
}
