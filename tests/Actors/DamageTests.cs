using static Gloamhold.eRoleAttr;
using static Gloamhold.eStatusType;

namespace Gloamhold.Tests;

[Collection("game")]
public sealed class DamageTests : IDisposable
{
    readonly Arena _arena = new();

    public void Dispose() => _arena.Dispose();

    /// <summary>The hero strikes for 100 a foe with 10000 health, and something is different each time.</summary>
    public static TheoryData<string, long> Blows => new()
    {
        { "plain", 100 },
        { "half armour", 50 },
        { "pierced armour", 100 },
        { "too much armour", 5 },
        { "fire", 166 },
        { "fire against half", 133 },
        { "fire against all", 119 },
        { "stronger", 150 },
        { "guarded", 80 },
        { "critical", 150 },
        { "barrier", 60 },
        { "barrier against fire", 126 },
        { "mana", 80 },
        { "god", 0 },
        { "not there", 0 },
        { "nearly dead", 30 },
    };

    [Theory]
    [MemberData(nameof(Blows))]
    public void A_blow_takes_what_is_left_of_it(string what, long lost)
    {
        var (hero, foe) = (_arena.Hero, _arena.Foe);
        _arena.Statuses(
            Arena.Status(1, eStatusTypeAttrAddon, (116, ".5")), Arena.Status(2, eStatusTypeAttrAddon, (117, ".2")), Arena.Status(3, eStatusTypeAttrAddon, (115, "2")),
            Arena.Status(4, eStatusTypeMagicProtected), Arena.Status(5, eStatusTypeMagicProtectedFire, (28, "1_0")), Arena.Status(6, eStatusTypeMpShield),
            Arena.Status(7, eStatusTypeGod), Arena.Status(8, eStatusTypeIgnoreAttack, (28, "1")));
        if (what.Contains("armour"))
            Arena.Set(foe, eRADefenseVal, what[0] == 't' ? 1e6f : 220);
        if (what.StartsWith("pierced"))
            Arena.Set(hero, eRAPiercingForce, 220);
        if (what.Contains("fire"))
            Arena.Set(hero, eRAFireDamage, 66);
        if (what.StartsWith("fire against"))
            Arena.Set(foe, eRAFireDef, what.EndsWith("half") ? 330 : 1e6f);
        if (what == "nearly dead")
            foe.ResetHp(30);
        switch (what)
        {
            case "stronger":
                hero.GetRoleStatus().AddStatus(1, 0, false, null);
                break;
            case "guarded":
                foe.GetRoleStatus().AddStatus(2, 0, false, null);
                break;
            case "critical":
                hero.GetRoleStatus().AddStatus(3, 0, false, null);
                Assert.True(hero.PreCalculatePhysicDamageDunt());
                break;
            case "barrier":
                foe.GetRoleStatus().AddStatus(4, 0, false, null)!._nMagicProtectedVal = 40;
                break;
            case "barrier against fire":
                foe.GetRoleStatus().AddStatus(5, 0, false, null)!._nMagicProtectedVal = 40;
                break;
            case "mana":
                foe.GetRoleStatus().AddStatus(6, 0, false, null)!._fMpShieldVal = 5; // for each point, and there are 100
                break;
            case "god":
                foe.GetRoleStatus().AddStatus(7, 0, false, null);
                break;
            case "not there":
                foe.GetRoleStatus().AddStatus(8, 0, false, null);
                break;
        }
        long before = foe.GetHp();
        Assert.Equal(-lost, foe.OnDamage(hero, out _, out bool missed, out _));
        Assert.Equal((before - lost, what == "not there"), (foe.GetHp(), missed));
    }

    [Fact]
    public void Thorns_and_life_steal_answer_a_blow()
    {
        _arena.Statuses(Arena.Status(1, eStatusTypeAttrAddon, (31, ".25")), Arena.Status(2, eStatusTypeAttrAddon, (121, ".5")));
        var (hero, foe) = (_arena.Hero, _arena.Foe);
        hero.ResetHp(1000);
        foe.GetRoleStatus().AddStatus(1, 0, false, null);
        hero.GetRoleStatus().AddStatus(2, 0, false, null);
        foe.OnDamage(hero, out _, out _, out _);
        Assert.Equal((9900, 1000 - 25 + 50), (foe.GetHp(), hero.GetHp()));
    }

    [Fact]
    public void A_hit_beyond_all_numbers_kills_once()
    {
        var hero = _arena.Hero;
        _arena.Rights(Arena.Right(1, eAddonEffectType.eAETReductHurtPercentInGame, -.5f));
        hero.GetRoleRight().AddRight(1, _eRightEvent.Temple);
        Assert.Equal(-50, hero.AddHp(-100));
        Assert.Equal(-9950, hero.AddHp(long.MinValue));
        Assert.Equal(0, hero.AddHp(-5));
        Assert.Equal((0L, 10000L, 10000L), (hero.GetHp(), hero.AddHp(long.MaxValue), hero.GetHp()));
    }
}
