using System.Numerics;
using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>The hero against the hero of another player, until one of them lies on the ground. It needs no picture.</summary>
public sealed class Duel(Player hero, PvpPlayer foe) : Component
{
    const float Size = 1.3f; // as in every fight
    const float LongestFall = 3;

    static readonly Vector3 _heroPlace = new(.7f, 0, 1.6f), _foePlace = new(-.5f, 0, -1.9f);

    Outing? _outing;
    float _fallen;

    /// <summary>It is over; true if the hero has won.</summary>
    public event Action<bool>? Ended;

    public Player Hero => hero;

    public PvpPlayer Foe => foe;

    protected override void OnCreated()
    {
        Enter(foe, "SpawnPoint(1)", _foePlace);
        Enter(hero, "SpawnPoint(Player)", _heroPlace);
        foe.GetTransform()!.LookAt(hero.GetPosition());
        foe.SetAttackTarget(hero);
        hero.SetAttackTarget(foe);
        _outing = Outing.Begin(hero, Node);
    }

    protected override void OnFixedStep()
    {
        foe.Update(Clock.FixedStep);
        if (foe.GetHp() > 0 && hero.GetHp() > 0)
            return;
        _fallen += Clock.FixedStep;
        var loser = foe.GetHp() == 0 ? foe : (IPlayer)hero; // if both fall, the hero has won
        if (_fallen >= LongestFall || loser.LiesDown)
            End(loser == foe);
    }

    void Enter(IPlayer fighter, string name, Vector3 place)
    {
        fighter.CreateModel(new(name, Node) { Position = place, Scale = new(Size) }, disableCollider: true, showSkin: true);
        fighter.CalaculatePlayerAttr();
        fighter.ResetHp(0);
        fighter.ResetMp(0);
        fighter.OnEnterFighting();
        fighter.PlayAnim("IDLE");
    }

    void End(bool won)
    {
        Enabled = false;
        _outing?.Remove();
        hero.OnLeaveFighting();
        foe.OnLeaveFighting();
        Ended?.Invoke(won);
    }
}
