using System.Numerics;

namespace Gloamhold;

/// <summary>A fight of the hero against another hero or a single monster. They face each other for a moment, and then fight until one of them is dead.</summary>
public sealed class Duel(Player hero, IRole foe) : Clash(hero)
{
    const float ShortestFall = 1.5f, LongestFall = 3; // seconds from the last blow to the end of the fight, which comes when the loser lies on the ground

    static readonly Vector3 _aside = new(.35f, 0, 0); // moves two heroes apart, so that neither hides the other

    bool _begun;
    float _fallen;

    /// <summary>The seconds until the first blow.</summary>
    public float Wait { get; set; }

    /// <summary>The seconds until the time is up; 0 for a fight without a time limit.</summary>
    public float Left { get; set; }

    /// <summary>True if the time is up.</summary>
    public bool IsTimeUp { get; private set; }

    /// <summary>The seconds that the fight has lasted.</summary>
    public float Passed { get; private set; }

    /// <summary>Called when the time is up. The fight then goes on; if this is null, the hero loses.</summary>
    public Action? TimeUp { get; set; }

    public IRole Foe => foe;

    protected override IReadOnlyList<IRole> Foes { get; } = [foe];

    protected override void OnCreated()
    {
        var (place, own) = (Formation.Monster(Node, 0, boss: true), Formation.Hero(Node, boss: true));
        if (foe is IPlayer)
            (place.Position, own.Position) = (place.Position - _aside, own.Position + _aside);
        foe.CreateModel(place, showSkin: true);
        Enter(own);
        if (foe is Monster && GameApplication.Instance.IsWatched)
            Formation.Fit(place, foe._objModel!.Get<Figure>()!);
        Formation.Pet(own, Hero);
        if (foe is IPlayer other)
            Formation.Pet(place, other, left: true); // on that side the player's hero doesn't hide it
        foreach (var fighter in (ReadOnlySpan<IRole>)[foe, Hero])
        {
            (fighter as IPlayer)?.CalaculatePlayerAttr();
            (fighter as IPlayer)?.ShowWeaponBack(false);
            fighter.ResetHp(0);
            fighter.ResetMp(0);
            fighter.PlayAnim("IDLE");
        }
    }

    protected override void OnFixedStep()
    {
        foe.Update(Clock.FixedStep);
        if (!_begun)
        {
            if ((Wait -= Clock.FixedStep) <= 0)
                Begin();
        }
        else if (foe.GetHp() == 0 || Hero.GetHp() == 0)
            Fall(foe.GetHp() == 0 ? foe : Hero); // if both are dead, the hero has won
        else if (Hero.IsFighting() && !GameApplication.Instance.IsHeldByLesson)
            Pass();
    }

    void Begin()
    {
        (_begun, Wait) = (true, 0);
        foe.OnEnterFighting();
        Hero.OnEnterFighting();
        foe.SetAttackTarget(Hero);
        Hero.SetAttackTarget(foe);
    }

    void Fall(IRole loser)
    {
        _fallen += Clock.FixedStep;
        if (_fallen >= (loser.LiesDown ? ShortestFall : LongestFall))
            End(loser == foe ? FightResult.Won : FightResult.Lost);
    }

    void Pass()
    {
        Passed += Clock.FixedStep;
        if (Left <= 0 || (Left -= Clock.FixedStep) > 0)
            return;
        (Left, IsTimeUp) = (0, true);
        if (TimeUp is not null)
            TimeUp();
        else
            End(FightResult.Lost);
    }
}
