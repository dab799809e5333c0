namespace Gloamhold;

/// <summary>A fight of a hero against a group of monsters.</summary>
public sealed class Fight(IPlayer hero, MonsterGroup foes) : FightBase(hero)
{
    IRole? _facedFoe;
    bool _takesFirstPlace; // true if the hero's next target jumps to the first place, false for the one behind it

    public IReadOnlyList<Monster> Monsters => foes.Monsters;

    protected override IReadOnlyList<IRole> Foes => Monsters;

    protected override void OnCreated()
    {
        bool boss = Monsters is [{ IsBoss: true }, ..];
        for (int i = 0; i < Monsters.Count; i++)
        {
            var (monster, place) = (Monsters[i], Formation.AddMonsterPlace(Node, i, boss));
            monster.CreateModel(place, showSkin: false);
            if (GameApplication.Instance.IsWatched) // measuring a model takes time
                Formation.ShrinkToFit(place, monster._objModel!.Get<Figure>()!);
            monster.PlayAnim("IDLE");
            monster.OnEnterFighting();
            monster.SetAttackTarget(Hero);
        }
        var front = Formation.AddHeroPlace(Node, boss);
        PlaceHero(front);
        Hero.OnEnterFighting();
        Hero.SetAttackTarget(_facedFoe = foes.GetNextMonsterTarget());
        _takesFirstPlace = boss;
        Hero.PlayAnim("IDLE");
        Formation.AddPet(front, Hero);
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (!GameApplication.Instance.IsWatched || Hero.GetAttackTarget() is not Monster { _objModel: { Gone: false, Parent: { } place } } target || target == _facedFoe)
            return;
        _facedFoe = target;
        Formation.MoveToFront(place, Hero.GetTransform()!, _takesFirstPlace);
        _takesFirstPlace = !_takesFirstPlace;
    }

    protected override void OnFixedStep()
    {
        foes.Update(Clock.FixedStep);
        if (Hero.HasFinishedDying)
            End(FightResult.Lost); // even if the last foe has died too
        else if (Hero.GetHp() > 0 && Monsters.Count == 0)
            End(FightResult.Won);
    }
}
