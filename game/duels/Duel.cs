using System.Numerics;

namespace Gloamhold;

/// <summary>A fight of the hero against another hero or a single monster. They face each other for a moment, and then fight until one of them is dead.</summary>
public sealed class Duel(Player hero, IRole foe) : FightBase(hero)
{
    const float MinFallSeconds = 1.5f, MaxFallSeconds = 3; // seconds from the last blow to the end of the fight, which comes when the loser lies on the ground

    static readonly Vector3 _sideShift = new(.35f, 0, 0); // moves two heroes apart, so that neither hides the other

    bool _begun;
    float _fallSeconds;

    /// <summary>The seconds until the first blow.</summary>
    public float StartDelay { get; set; }

    /// <summary>The seconds until the time is up; 0 for a fight without a time limit.</summary>
    public float SecondsLeft { get; set; }

    public bool IsTimeUp { get; private set; }

    public float SecondsPassed { get; private set; }

    /// <summary>Called when the time is up. The fight then goes on; if this is null, the hero loses.</summary>
    public Action? TimeUp { get; set; }

    /// <summary>Raised right after the last blow to the foe, when the hero has its loot, long before the end of the fight.</summary>
    public event Action? FoeFell;

    public IRole Foe => foe;

    protected override IReadOnlyList<IRole> Foes { get; } = [foe];

    protected override void OnCreated()
    {
        var (foePlace, heroPlace) = (Formation.AddMonsterPlace(Node, number: 0, boss: true), Formation.AddHeroPlace(Node, boss: true));
        if (foe is IPlayer)
            (foePlace.Position, heroPlace.Position) = (foePlace.Position - _sideShift, heroPlace.Position + _sideShift);
        foe.CreateModel(foePlace, showSkin: true);
        PlaceHero(heroPlace);
        if (foe is Monster && GameApplication.Instance.IsWatched)
            Formation.ShrinkToFit(foePlace, foe._objModel!.Get<Figure>()!);
        Formation.AddPet(heroPlace, Hero);
        if (foe is IPlayer other)
            Formation.AddPet(foePlace, other, left: true); // on that side the player's hero doesn't hide it
        foreach (var fighter in (ReadOnlySpan<IRole>)[foe, Hero])
        {
            (fighter as IPlayer)?.CalaculatePlayerAttr();
            (fighter as IPlayer)?.ShowWeaponBack(bBack: false);
            fighter.ResetHp(0); // 0 stands for the maximum
            fighter.ResetMp(0);
            fighter.PlayAnim("IDLE");
        }
    }

    protected override void OnFixedStep()
    {
        foe.Update(Clock.FixedStep);
        if (!_begun)
        {
            if ((StartDelay -= Clock.FixedStep) <= 0)
                Begin();
        }
        else if (foe.GetHp() == 0 || Hero.GetHp() == 0)
            EndAfterFall(foe.GetHp() == 0 ? foe : Hero); // if both are dead, the hero has won
        else if (Hero.IsFighting() && !GameApplication.Instance.IsHeldByLesson)
            CountTime();
    }

    void Begin()
    {
        (_begun, StartDelay) = (true, 0);
        foe.OnEnterFighting();
        Hero.OnEnterFighting();
        foe.SetAttackTarget(Hero);
        Hero.SetAttackTarget(foe);
    }

    void EndAfterFall(IRole loser)
    {
        if (_fallSeconds == Clock.FixedStep && loser == foe) // not at once, because the hero takes the loot of a monster that a status has killed only in his next step
            FoeFell?.Invoke();
        _fallSeconds += Clock.FixedStep;
        if (_fallSeconds >= (loser.HasFinishedDying ? MinFallSeconds : MaxFallSeconds))
            End(loser == foe ? FightResult.Won : FightResult.Lost);
    }

    void CountTime()
    {
        SecondsPassed += Clock.FixedStep;
        if (SecondsLeft <= 0 || (SecondsLeft -= Clock.FixedStep) > 0)
            return;
        (SecondsLeft, IsTimeUp) = (0, true);
        if (TimeUp is not null)
            TimeUp();
        else
            End(FightResult.Lost);
    }
}
