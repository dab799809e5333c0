using Gloamhold.Bench;

namespace Gloamhold.Tests;

/// <summary>A fight between a typical hero of layer 590 and a weaker boss, so that he survives each test. He begins with less than full health and mana.</summary>
sealed class Bout : IDisposable
{
    const int Layer = 590;
    const uint Boss = 53050;

    readonly TypicalPlayer _player;
    readonly Node _fight;
    readonly ProvingGround _ground;

    /// <param name="right">The id of an advantage that the hero gets; 0 for none.</param>
    public Bout(ProvingGround ground, uint right = 0)
    {
        _ground = ground;
        _player = ground.CreatePlayer(Layer);
        Hero.GetRoleRight().AddRight(right, _eRightEvent.LeaveMap); // not as an advantage of his gear, because those are recalculated now and then
        var foes = new MonsterGroup([Boss], 0); // 0 is no trick
        _fight = ground.StartFight(_player, foes).Node;
        Foe = foes.Monsters[0];
        ground.Game.Scene.Step(Clock.FixedStep);
        Hero.ResetHp(Hero.GetMaxHp() * 4 / 5);
        Hero.ResetMp(Hero.GetMaxMp() * 4 / 5);
    }

    public Player Hero => _player.Hero;

    public Monster Foe { get; }

    /// <summary>Continues the fight for some seconds.</summary>
    /// <param name="plays">True if a simulated player casts the hero's skills.</param>
    public void Pass(float seconds, bool plays = true)
    {
        for (float passed = 0; passed < seconds; passed += Clock.FixedStep)
        {
            _ground.Game.Scene.Step(Clock.FixedStep);
            if (plays)
                _player.Step(Clock.FixedStep);
        }
    }

    /// <summary>Casts a skill and lets its blow land.</summary>
    public Skill Cast(IRole caster, uint id)
    {
        var skill = new Skill(caster);
        Assert.True(skill.Create(id), $"There is no skill {id}.");
        IRole target = caster == Hero ? Foe : Hero;
        skill.Cast(target, decMp: true);
        skill.OnSkillAttack(target, out _, out _);
        return skill;
    }

    public void Dispose() => _fight.DestroyNow();
}
