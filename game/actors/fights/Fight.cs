using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>A hero against a group of monsters, from the first look until one side lies on the ground. It needs no picture.</summary>
/// <remarks>A hero who is out already is led to his place, and whoever sent him leads him back. Any other comes for this fight alone.</remarks>
public sealed class Fight(IPlayer hero, MonsterGroup foes) : Component
{
    const float TurnSeconds = .35f;

    Outing? _outing;
    IRole? _marked;
    Effect? _mark;

    /// <summary>It is over.</summary>
    public event Action<FightResult>? Ended;

    public IPlayer Hero => hero;

    /// <summary>Those who are left.</summary>
    public IReadOnlyList<Monster> Monsters => foes.Monsters;

    /// <summary>The hero runs away. He gets no breath back.</summary>
    public void Flee()
    {
        if (!Enabled || hero.GetHp() == 0)
            return;
        hero.SetRuanwayFlag();
        End(FightResult.Fled);
    }

    protected override void OnCreated()
    {
        bool boss = Monsters is [{ IsBoss: true }, ..];
        for (int i = 0; i < Monsters.Count; i++)
        {
            var (monster, place) = (Monsters[i], Formation.Monster(Node, i, boss));
            monster.CreateModel(place, false, false);
            if (GameApplication.Instance.IsWatched) // to measure a model takes time
                Formation.Fit(place, monster._objModel!.Get<Figure>()!);
            monster.PlayAnim("IDLE");
            monster.OnEnterFighting();
            monster.SetAttackTarget(hero);
        }
        var front = Formation.Hero(Node, boss);
        _outing = Outing.Begin(hero, Node);
        if (_outing)
            hero.CreateModel(front, false, true);
        else
            hero.GetTransform()!.World = front.World;
        hero.OnEnterFighting();
        hero.SetAttackTarget(foes.GetNextMonsterTarget());
        hero.PlayAnim("IDLE");
        Formation.Pet(front, hero);
        if (GameApplication.Instance.IsWatched)
            Show("ring-hero", hero);
    }

    protected override void OnFrame()
    {
        if (hero.GetAttackTarget() is var target && target == _marked || !GameApplication.Instance.IsWatched)
            return;
        _mark?.Stop();
        (_marked, _mark) = (target, target is null ? null : Show("ring-foe", target));
    }

    protected override void OnFixedStep()
    {
        foes.Update(Clock.FixedStep);
        if (hero.LiesDown)
            End(FightResult.Lost); // even if the last foe fell with him
        else if (hero.GetHp() > 0 && Monsters.Count == 0)
            End(FightResult.Won);
    }

    /// <summary>Plays an effect at the place where a fighter stands; it stays there when he goes.</summary>
    static Effect? Show(string effect, IRole role) =>
        role._objModel is { Gone: false, Parent: { } place } ? GameApplication.Instance.Library.Effects.Play(effect, place) : null;

    void End(FightResult result)
    {
        Enabled = false;
        _outing?.Remove();
        hero.OnLeaveFighting();
        foreach (var monster in Monsters)
            monster.OnLeaveFighting();
        _mark?.Stop();
        if (result == FightResult.Won && GameApplication.Instance.IsWatched)
        {
            hero.PlayAnim("DANCE");
            hero.GetTransform()?.TurnTo(new(0, 15, 0), TurnSeconds); // to those who watch
            Show("victory", hero);
        }
        Ended?.Invoke(result);
    }
}
