namespace Gloamhold;

/// <summary>A fight of a hero against a group of monsters.</summary>
public sealed class Fight(IPlayer hero, MonsterGroup foes) : Clash(hero)
{
    IRole? _faced;
    bool _firstIsFree; // true if the hero's next target jumps to the first place, false for the one behind it

    /// <summary>The monsters that are left.</summary>
    public IReadOnlyList<Monster> Monsters => foes.Monsters;

    protected override IReadOnlyList<IRole> Foes => Monsters;

    protected override void OnCreated()
    {
        bool boss = Monsters is [{ IsBoss: true }, ..];
        for (int i = 0; i < Monsters.Count; i++)
        {
            var (monster, place) = (Monsters[i], Formation.Monster(Node, i, boss));
            monster.CreateModel(place, showSkin: false);
            if (GameApplication.Instance.IsWatched) // measuring a model takes time
                Formation.Fit(place, monster._objModel!.Get<Figure>()!);
            monster.PlayAnim("IDLE");
            monster.OnEnterFighting();
            monster.SetAttackTarget(Hero);
        }
        var front = Formation.Hero(Node, boss);
        Enter(front);
        Hero.OnEnterFighting();
        Hero.SetAttackTarget(_faced = foes.GetNextMonsterTarget());
        _firstIsFree = boss;
        Hero.PlayAnim("IDLE");
        Formation.Pet(front, Hero);
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (!GameApplication.Instance.IsWatched || Hero.GetAttackTarget() is not Monster { _objModel: { Gone: false, Parent: { } place } } target || target == _faced)
            return;
        _faced = target;
        Formation.StepUp(place, Hero.GetTransform()!, _firstIsFree);
        _firstIsFree = !_firstIsFree;
    }

    protected override void OnFixedStep()
    {
        foes.Update(Clock.FixedStep);
        if (Hero.LiesDown)
            End(FightResult.Lost); // even if the last foe has died too
        else if (Hero.GetHp() > 0 && Monsters.Count == 0)
            End(FightResult.Won);
    }
}
