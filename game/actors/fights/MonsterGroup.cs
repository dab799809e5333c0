namespace Gloamhold;

/// <summary>A group of monsters that fight together. A dead monster leaves the group.</summary>
public sealed class MonsterGroup
{
    public const int MaxMonsters = CommonDefine._maxMonsterTeamMember + 1;

    readonly List<Monster> _monsters = [];

    /// <param name="ids">The ids of the monsters, the leader's first.</param>
    public MonsterGroup(ReadOnlySpan<uint> ids, params ReadOnlySpan<uint> tricks)
    {
        foreach (uint id in ids)
            if (DataManager.Instance().GetMonsterData(id) is { } data && _monsters.Count < MaxMonsters)
                _monsters.Add(new(data, this, tricks));
    }

    public IReadOnlyList<Monster> Monsters => _monsters;

    public uint GetMonsterAmount() => (uint)_monsters.Count;

    public Monster GetMonsterByIdx(uint idx) => _monsters[(int)idx];

    /// <summary>Returns the hero's next target, the first monster that is alive; null if there is none.</summary>
    public Monster? GetNextMonsterTarget() => _monsters.Find(static monster => monster.GetHp() > 0);

    /// <summary>Creates the group of a monster as its row defines it, with companions and tricks.</summary>
    public static MonsterGroup FromRow(uint leader) => DataManager.Instance().GetMonsterData(leader) is { } data
        ? new([leader, .. data._arrTeamMemberMonsterID.Where(static id => id != 0)], data._tricks)
        : new([]);

    public void Update(float dt)
    {
        for (int i = _monsters.Count - 1; i >= 0; i--) // backwards, because a monster can leave meanwhile
            _monsters[i].Update(dt);
    }

    /// <summary>Removes a dead monster after its death clip.</summary>
    public void OnMonsterDead(Monster monster)
    {
        monster.Destory();
        _monsters.Remove(monster);
    }
}
