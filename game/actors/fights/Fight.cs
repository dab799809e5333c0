using System.Numerics;
using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>A hero against a group of monsters, from the first look to the last blow. It needs no picture.</summary>
public sealed class Fight : Component, IMonsterGroup
{
    /// <summary>Where they stand, seen from the middle: the hero in front, the monsters about the far side.</summary>
    static readonly Vector3 _heroPlace = new(.85f, 0, 1.6f);
    static readonly Vector3[] _places = [new(-1, 0, -.3f), new(.35f, 0, -2.7f), new(-1.75f, 0, -3.3f), new(1.9f, 0, -3.8f), new(0, 0, -4.9f)];

    const float Size = 1.3f; // of the fighters: here one sees them from near by
    const float TurnSeconds = .35f;

    readonly List<Monster> _monsters = [];
    IRole? _marked;
    Effect? _mark;

    /// <param name="monsters">The ids of those who stand together. The first one comes with its tricks.</param>
    public Fight(IPlayer hero, ReadOnlySpan<uint> monsters, params ReadOnlySpan<uint> tricks)
    {
        Hero = hero;
        foreach (uint id in monsters)
            if (DataManager.Instance().GetMonsterData(id) is { } data && _monsters.Count < _places.Length)
                _monsters.Add(new(data, this, _monsters.Count == 0 ? tricks : default));
    }

    /// <summary>It is over; true if the hero has won.</summary>
    public event Action<bool>? Ended;

    public IPlayer Hero { get; }

    public IReadOnlyList<Monster> Monsters => _monsters;

    public uint GetMonsterAmount() => (uint)_monsters.Count;

    public Monster GetMonsterByIdx(uint idx) => _monsters[(int)idx];

    public Monster? GetNextMonsterTarget() => _monsters.Find(static monster => monster.GetHp() > 0);

    public void OnMonsterDead(Monster monster)
    {
        monster.Destory();
        _monsters.Remove(monster);
        if (_monsters.Count == 0)
            End(true);
    }

    protected override void OnCreated()
    {
        for (int i = 0; i < _monsters.Count; i++)
        {
            var monster = _monsters[i];
            monster.CreateModel(Place($"SpawnPoint({i + 1})", _places[i]), false, false);
            monster.PlayAnim("IDLE");
            monster.OnEnterFighting();
            monster.SetAttackTarget(Hero);
        }
        Hero.CreateModel(Place("SpawnPoint(Player)", _heroPlace), false, true);
        Hero.OnEnterFighting();
        Hero.SetAttackTarget(GetNextMonsterTarget());
        Hero.PlayAnim("IDLE");
        if (GameApplication.Instance.IsWatched)
            Show("ring-hero", Hero);
    }

    protected override void OnFrame()
    {
        if (Hero.GetAttackTarget() is var target && target == _marked || !GameApplication.Instance.IsWatched)
            return;
        _mark?.Stop();
        (_marked, _mark) = (target, target is null ? null : Show("ring-foe", target));
    }

    protected override void OnFixedStep()
    {
        Hero.Update(Clock.FixedStep);
        for (int i = _monsters.Count - 1; i >= 0; i--)
            if (i < _monsters.Count)
                _monsters[i].Update(Clock.FixedStep);
        if (Hero.GetHp() == 0 && _monsters.Count > 0)
            End(false);
    }

    /// <summary>A place that looks at the middle of the others.</summary>
    Node Place(string name, Vector3 place)
    {
        var node = new Node(name, Node) { Position = place, Scale = new(Size) };
        var foe = place == _heroPlace ? _places[0] : _heroPlace;
        node.Angles = new(0, float.RadiansToDegrees(MathF.Atan2(foe.X - place.X, foe.Z - place.Z)), 0);
        return node;
    }

    /// <summary>Plays an effect at the place where a fighter stands; it stays there when he goes.</summary>
    static Effect? Show(string effect, IRole role) =>
        role._objModel is { Gone: false, Parent: { } place } ? GameApplication.Instance.Library.Effects.Play(effect, place) : null;

    void End(bool won)
    {
        Enabled = false;
        Hero.OnLeaveFighting();
        foreach (var monster in _monsters)
            monster.OnLeaveFighting();
        _mark?.Stop();
        if (won && GameApplication.Instance.IsWatched)
        {
            Hero.PlayAnim("DANCE");
            Hero.GetTransform()?.TurnTo(new(0, 15, 0), TurnSeconds); // to those who watch
            Show("victory", Hero);
        }
        Ended?.Invoke(won);
    }
}
