using System.Numerics;
using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>A hero against a group of monsters, from the first look to the last blow. It needs no picture.</summary>
public sealed class Fight : Component, IMonsterGroup
{
    const int Most = 5;
    const float Size = 1.3f; // of the fighters: here one sees them from near by
    const float Tallest = 2.9f; // up to the eyes: the picture shall hold a giant's hat too
    const float TurnSeconds = .35f;

    /// <summary>Where they stand, seen from the middle: the hero in front, the monsters about the far side. A boss needs more room.</summary>
    static readonly Vector3 _heroPlace = new(.7f, 0, 1.6f);
    static readonly Vector3[] _places = [new(-1.05f, 0, -.3f), new(-.15f, 0, -3.7f), new(1.8f, 0, -2.2f), new(-2.1f, 0, -3.9f), new(2.3f, 0, -4.4f)];
    static readonly Vector3[] _bossPlaces = [new(-.5f, 0, -1.9f), new(1.8f, 0, -2), new(-2.1f, 0, -3.9f), new(2.3f, 0, -4), new(.2f, 0, -5)];

    readonly List<Monster> _monsters = [];
    IRole? _marked;
    Effect? _mark;

    /// <param name="monsters">The ids of those who stand together. The first one comes with its tricks.</param>
    public Fight(IPlayer hero, ReadOnlySpan<uint> monsters, params ReadOnlySpan<uint> tricks)
    {
        Hero = hero;
        foreach (uint id in monsters)
            if (DataManager.Instance().GetMonsterData(id) is { } data && _monsters.Count < Most)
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
        var places = _monsters is [{ IsBoss: true }, ..] ? _bossPlaces : _places;
        for (int i = 0; i < _monsters.Count; i++)
        {
            var monster = _monsters[i];
            var place = Place($"SpawnPoint({i + 1})", places[i], _heroPlace);
            monster.CreateModel(place, false, false);
            if (GameApplication.Instance.IsWatched && monster.GetColliderBoxY() is > Tallest and var height)
                place.Scale *= Tallest / height;
            monster.PlayAnim("IDLE");
            monster.OnEnterFighting();
            monster.SetAttackTarget(Hero);
        }
        Hero.CreateModel(Place("SpawnPoint(Player)", _heroPlace, places[0]), false, true);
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

    /// <summary>A place from which one looks at another.</summary>
    Node Place(string name, Vector3 place, Vector3 other)
    {
        var way = other - place;
        return new(name, Node) { Position = place, Scale = new(Size), Angles = new(0, float.RadiansToDegrees(MathF.Atan2(way.X, way.Z)), 0) };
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
