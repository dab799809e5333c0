using static Gloamhold.eRoleAttr;
using static Gloamhold.eStatusType;

namespace Gloamhold.Tests;

[Collection("game")]
public sealed class StatusTests : IDisposable
{
    readonly Arena _arena = new();

    public void Dispose() => _arena.Dispose();

    [Fact]
    public void A_status_works_while_it_lasts()
    {
        _arena.Statuses(
            Arena.Status(1, eStatusTypeContinueDecHp, (26, "3"), (27, "1"), (28, "100"), (32, "3_2")),
            Arena.Status(2, eStatusTypeContinueAddHp, (17, "1"), (26, "2"), (28, ".01")));
        var (foe, on) = (_arena.Foe, _arena.Foe.GetRoleStatus());
        on.AddStatus(1, 0, false, _arena.Hero);
        Assert.Equal(9900, foe.GetHp()); // at once, and after each second
        Arena.Pass(foe, 2.5f);
        Assert.Equal(9700, foe.GetHp());
        Arena.Pass(foe, 1);
        Assert.Equal((false, true), (on.HasStatus(1), on.HasStatus(2))); // what comes after it
        long left = foe.GetHp();
        Arena.Pass(foe, 1.1f);
        Assert.Equal(left + 100, foe.GetHp());
        Arena.Pass(foe, 3);
        Assert.Equal(0, on.GetStatusAmount());
    }

    [Fact]
    public void Of_a_kind_only_the_strongest_holds_and_copies_have_a_limit()
    {
        string Step(int id, int level) => Arena.Status(id, eStatusTypeAttrAddon, (10, "7"), (11, $"{level}"), (12, "1"));
        _arena.Statuses(Step(1, 1), Step(2, 2), Arena.Status(3, eStatusTypeAttrAddon, (13, "2"), (19, "1")), Arena.Status(4, eStatusTypeAttrAddon, (29, "9")), Arena.Status(5, eStatusTypeAttrAddon, (30, "9_1")));
        var on = _arena.Foe.GetRoleStatus();
        on.AddStatus(1, 0, false, null);
        on.AddStatus(2, 0, false, null);
        Assert.Null(on.AddStatus(1, 0, false, null));
        Assert.Equal((0, 1), (on.GetStatusAmount(1), on.GetStatusAmount(2)));

        for (int i = 0; i < 9; i++)
            on.AddStatus(3, 0, false, null);
        Assert.Equal(3, on.GetStatusAmount(3));
        on.RemoveStatusByCondition(eStatusRemoveCondition.eSRCLeaveFight);
        Assert.Equal(0, on.GetStatusAmount(3));

        on.AddStatus(4, 0, false, null);
        on.AddStatus(5, 0, false, null);
        Assert.False(on.HasStatus(4));
    }

    [Fact]
    public void Two_that_bring_each_other_do_not_stop_the_game()
    {
        _arena.Statuses(Arena.Status(1, eStatusTypeAddStatus, (28, "2")), Arena.Status(2, eStatusTypeAddStatus, (28, "1")));
        _arena.Foe.GetRoleStatus().AddStatus(1, 0, false, null);
        Arena.Pass(_arena.Foe, 1);
        Assert.InRange(_arena.Foe.GetRoleStatus().GetStatusAmount(), 1, 2);
    }

    /// <summary>Whatever a status did, and however often: when it is gone, nothing of it is left.</summary>
    [Theory]
    [InlineData(eStatusTypeCannotFighting, "0")]
    [InlineData(eStatusTypeForbitSkill, "101;102")]
    [InlineData(eStatusTypeMainSkillCDAddon, "2")]
    [InlineData(eStatusTypeAttrAddon, "0")]
    public void A_status_that_works_again_and_again_leaves_nothing_behind(eStatusType kind, string effect)
    {
        _arena.Statuses(Arena.Status(1, kind, (26, "3"), (27, "1"), (28, effect), (34 + 2 * (int)eRAAttackVal, "50")));
        var hero = _arena.Hero;
        hero.CalaculatePlayerAttr();
        string before = State();
        hero.GetRoleStatus().AddStatus(1, 0, false, null);
        Assert.NotEqual(before, State());
        Arena.Pass(hero, 4);
        Assert.Equal(before, State());

        string State()
        {
            hero.CalaculatePlayerAttr();
            return $"{hero.CannotFightingStatus()} {hero.IsSkillForbit(101)} {hero._fMainSkillCDAddon} {hero.GetAttr().GetVal(eRAAttackMinVal)}";
        }
    }

    [Fact]
    public void A_right_goes_without_a_trace()
    {
        _arena.Statuses(Arena.Status(7, eStatusTypeAttrAddon, (34 + 2 * (int)eRAAttackVal, "50")));
        _arena.Skills(TableRows.Row(48, (0, "101"), (5, "8")));
        _arena.Rights([.. new[] { eAddonEffectType.eAETSkillFix, eAddonEffectType.eAETStatusFix, eAddonEffectType.eAETAddStatus, eAddonEffectType.eAETAddRoleAttrAttack,
            eAddonEffectType.eAETAddRoleAttrDefense, eAddonEffectType.eAETAddRoleAttrPenetrate, eAddonEffectType.eAETAddRoleAttrHp }.Select((type, i) => Arena.Right(i + 1, type, 7))]);
        var hero = _arena.Hero;
        string before = State();
        for (uint id = 1; id <= 7; id++)
        {
            hero.GetRoleRight().AddRight(id, _eRightEvent.LeaveMap);
            hero.GetRoleRight().AddRight(id, _eRightEvent.Temple);
            Assert.NotEqual(before, State());
            hero.GetRoleRight().OnEvent(_eRightEvent.LeaveMap);
            Assert.True(hero.GetRoleRight().DelRight(id));
            Assert.Equal(before, State());
        }

        string State()
        {
            hero.CalaculatePlayerAttr();
            return $"{hero._skillEffectAddon.Count} {hero._statusEffectAddon.Count} {hero.GetRoleStatus().GetStatusAmount()} {hero.GetMaxHp()} {hero.GetAttr().GetVal(eRAAttackMinVal)}";
        }
    }
}
