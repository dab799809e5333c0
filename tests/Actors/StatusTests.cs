/*
 * Tests the life of statuses: how they tick, drive each other out, end, and survive saving. Each
 * test first defines the rows it needs, then adds them by id to the hero or the foe through
 * GetRoleStatus().AddStatus. Where time matters, Arena.Pass moves it on for one role only, so the
 * other's statuses stand still. The checks read health, amounts of statuses, or what a barrier has
 * left.
 */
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
        // Effect data of 100 means points and .01 a share of the 10000 health, so both statuses
        // change it by 100 at a time. The finish 3_2 gives status 2 to the owner when status 1
        // runs out.
        _arena.DefineStatuses(
            Arena.StatusRow(1, eStatusTypeContinueDecHp, ("seconds", "3"), ("period", "1"), ("effectdata", "100"), ("finish", "3_2")),
            Arena.StatusRow(2, eStatusTypeContinueAddHp, ("delay", "1"), ("seconds", "2"), ("effectdata", ".01")));
        var (foe, on) = (_arena.Foe, _arena.Foe.GetRoleStatus());
        on.AddStatus(1, durationOverride: 0, unsaved: false, _arena.Hero);
        Assert.Equal(9900, foe.GetHp()); // the status does damage at once and after each second
        Arena.Pass(foe, 2.5f);
        Assert.Equal(9700, foe.GetHp());
        Arena.Pass(foe, 1);
        Assert.Equal((false, true), (on.HasStatus(1), on.HasStatus(2))); // status 1 ends with status 2
        long left = foe.GetHp();
        Arena.Pass(foe, 1.1f);
        Assert.Equal(left + 100, foe.GetHp());
        Arena.Pass(foe, 3);
        Assert.Equal(0, on.GetStatusAmount());
    }

    [Fact]
    public void Of_a_kind_only_the_strongest_holds_and_copies_have_a_limit()
    {
        string Step(int id, int level) => Arena.StatusRow(id, eStatusTypeAttrAddon, ("group", "7"), ("grouplevel", $"{level}"), ("replaceable", "1"));
        _arena.DefineStatuses(Step(1, 1), Step(2, 2), Arena.StatusRow(3, eStatusTypeAttrAddon, ("copies", "2"), ("ends2", "1")), Arena.StatusRow(4, eStatusTypeAttrAddon, ("groups", "9")), Arena.StatusRow(5, eStatusTypeAttrAddon, ("clears", "9_1")));
        var on = _arena.Foe.GetRoleStatus();
        on.AddStatus(1, durationOverride: 0, unsaved: false, skillOwner: null);
        on.AddStatus(2, durationOverride: 0, unsaved: false, skillOwner: null);
        // Level 2 of group 7 has driven out level 1, and the weaker one is now refused with null.
        Assert.Null(on.AddStatus(1, durationOverride: 0, unsaved: false, skillOwner: null));
        Assert.Equal((0, 1), (on.GetStatusAmount(1), on.GetStatusAmount(2)));

        // The limit of 2 counts copies beyond the first, so nine tries leave 3.
        for (int i = 0; i < 9; i++)
            on.AddStatus(3, durationOverride: 0, unsaved: false, skillOwner: null);
        Assert.Equal(3, on.GetStatusAmount(3));
        on.RemoveStatusByCondition(eStatusRemoveCondition.eSRCLeaveFight);
        Assert.Equal(0, on.GetStatusAmount(3));

        on.AddStatus(4, durationOverride: 0, unsaved: false, skillOwner: null);
        on.AddStatus(5, durationOverride: 0, unsaved: false, skillOwner: null);
        Assert.False(on.HasStatus(4));
    }

    [Fact]
    public void Two_statuses_that_add_each_other_do_not_hang_the_game()
    {
        _arena.DefineStatuses(Arena.StatusRow(1, eStatusTypeAddStatus, ("effectdata", "2")), Arena.StatusRow(2, eStatusTypeAddStatus, ("effectdata", "1")));
        _arena.Foe.GetRoleStatus().AddStatus(1, durationOverride: 0, unsaved: false, skillOwner: null);
        Arena.Pass(_arena.Foe, 1);
        // Reaching this line shows that neither AddStatus nor Pass runs on without end. One or
        // both statuses may be left, but they must not pile up.
        Assert.InRange(_arena.Foe.GetRoleStatus().GetStatusAmount(), 1, 2);
    }

    [Fact]
    public void A_status_that_kills_the_hero_at_once_ends_with_his_death()
    {
        _arena.DefineStatuses(Arena.StatusRow(1, eStatusTypeContinueDecHp, ("ends4", "1"), ("seconds", "9"), ("effectdata", "1000000")));
        _arena.Hero.GetRoleStatus().AddStatus(1, durationOverride: 0, unsaved: false, _arena.Foe);
        // No time passes before this check: the first tick comes inside AddStatus, and the status
        // is gone when that call returns, although it had 9 seconds to last.
        Assert.Equal((0, 0), (_arena.Hero.GetHp(), _arena.Hero.GetRoleStatus().GetStatusAmount()));
    }

    /// <summary>The status ends when its time is up or, as a barrier, when it breaks. Then it changes the health of its owner (1) or of his foe (2), or gives one of them a status (3, 4).</summary>
    [Theory]
    [InlineData("1_-.1", "9000 10000 0 0")]
    [InlineData("2_-.1", "10000 9000 0 0")]
    [InlineData("3_2", "10000 10000 1 0")]
    [InlineData("4_2", "10000 10000 0 1")]
    [InlineData("3", "10000 10000 0 0")]
    [InlineData("5_2", "10000 10000 0 0")]
    public void The_end_of_a_status_can_change_health_or_give_another_status(string finish, string expected)
    {
        // Status 1 applies the effect when its time is up, status 3 when its barrier breaks, and
        // status 2 only marks who received it. A 3 without an id, or an effect that begins with 5,
        // must change nothing.
        _arena.DefineStatuses(Arena.StatusRow(1, eStatusTypeMagicProtected, ("seconds", "1"), ("finish", finish)), Arena.StatusRow(2, eStatusTypeAttrAddon), Arena.StatusRow(3, eStatusTypeMagicProtected, ("broken", finish)));
        var (hero, foe) = (_arena.Hero, _arena.Foe);
        hero.GetRoleStatus().AddStatus(1, durationOverride: 0, unsaved: false, skillOwner: null);
        Arena.Pass(hero, 1.1f);
        Arena.Pass(foe, .1f);
        Assert.Equal(expected, State());
        // Both roles go back to their start, since the broken barrier must bring the same expected
        // string. ResetHp(0) gives full health here, not none.
        foreach (var role in new IRole[] { hero, foe })
        {
            role.ResetHp(0);
            role.GetRoleStatus().RemoveStatus(2, count: -1);
        }
        hero.GetRoleStatus().AddStatus(3, durationOverride: 0, unsaved: false, skillOwner: null)!._nMagicProtectedVal = 100;
        // The barrier of 100 swallows the first 50 whole. Of the next 100 it stops 50 and breaks,
        // and -50 comes back. OnDecHp only returns what is left over and doesn't lower the health
        // itself, as State() shows.
        Assert.Equal((0, -50), (hero.GetRoleStatus().OnDecHp(-50), hero.GetRoleStatus().OnDecHp(-100)));
        Assert.Equal((expected, -9), (State(), hero.GetRoleStatus().OnDecHp(-9))); // a broken barrier doesn't break again
        Arena.Pass(hero, .1f);
        Assert.False(hero.GetRoleStatus().HasStatus(3));

        string State() => $"{hero.GetHp()} {foe.GetHp()} {hero.GetRoleStatus().GetStatusAmount(2)} {foe.GetRoleStatus().GetStatusAmount(2)}";
    }

    /// <summary>An advantage changes the list of forbidden skills while the status lasts. Its end must still free the old ones.</summary>
    [Fact]
    public void Skills_that_a_status_forbade_are_free_after_its_end()
    {
        string forbids = $"{(int)eStatusTypeForbitSkill}";
        _arena.DefineStatuses(Arena.StatusRow(1, eStatusTypeForbitSkill, ("effectdata", "101;102")));
        _arena.DefineChanges(TableRows.Row("right_skill"), TableRows.Row("right_status", ("key", "9"), ("id", "1"), ("kind", forbids), ("effectdata", "103")));
        _arena.DefineAdvantages(Arena.AdvantageRow(1, eAddonEffectType.eAETStatusFix, 9));
        var hero = _arena.Hero;
        hero.GetRoleStatus().AddStatus(1, durationOverride: 0, unsaved: false, skillOwner: null);
        Assert.True(hero.IsSkillForbit(101) && hero.IsSkillForbit(102));
        // The advantage must come after the status has begun: it changes the list to 103, and an
        // end that read only the new list would leave 101 and 102 forbidden.
        hero.GetRoleRight().AddRight(1, _eRightEvent.Temple);
        hero.GetRoleStatus().RemoveStatus(1, count: -1);
        Assert.False(hero.IsSkillForbit(101) || hero.IsSkillForbit(102));
    }

    [Fact]
    public void A_status_that_records_damage_counts_that_of_thorns_too()
    {
        _arena.DefineStatuses(Arena.StatusRow(1, eStatusTypeRecordDamage), Arena.StatusRow(2, eStatusTypeAttrAddon, ("reflect", ".25")));
        var record = _arena.Hero.GetRoleStatus().AddStatus(1, durationOverride: 0, unsaved: false, skillOwner: null)!;
        _arena.Foe.GetRoleStatus().AddStatus(2, durationOverride: 0, unsaved: false, skillOwner: null);
        // The tuple is evaluated from left to right, so the record is read after the blow. A
        // quarter of the 100 returns to the hero, and his status records it as a negative number.
        Assert.Equal((-100, -25), (_arena.Foe.OnDamage(_arena.Hero, out _, out _, out _), record._nMagicProtectedVal));
    }

    [Fact]
    public void Lasting_statuses_are_saved_as_they_are()
    {
        _arena.DefineStatuses(
            Arena.StatusRow(1, eStatusTypeMagicProtectedPhy, ("seconds", "9"), ("effectdata", "3_.1")), Arena.StatusRow(2, eStatusTypeAttrAddon, ("delay", "5"), ("seconds", "9"), ("period", "2")),
            Arena.StatusRow(3, eStatusTypeCannotFighting, ("seconds", "9")), Arena.StatusRow(4, eStatusTypeAttrAddon));
        var (hero, other) = (_arena.Hero.GetRoleStatus(), _arena.Foe.GetRoleStatus());
        for (uint id = 1; id <= 4; id++)
            hero.AddStatus(id, durationOverride: 0, id == 4, _arena.Foe);
        Arena.Pass(_arena.Hero, 1.5f);
        hero.OnDecHp(-300, eStatusTypeMagicProtectedPhy);
        var saved = hero.PackJsonData();
        saved.Add("nonsense");
        other.UnpackFromJsonData(saved);
        // Status 4 was added as unsaved, so the saved ones take places 0 to 2 and this removes the
        // nonsense, which UnpackFromJsonData must skip. The 800 is what a barrier of 1100 has left
        // after it took 300.
        saved.RemoveAt(3);
        Assert.Equal((saved.ToJsonString(), 3, 800), (other.PackJsonData().ToJsonString(), other.GetStatusAmount(), other.GetStatusByStatusID(1)!._nMagicProtectedVal));
        Assert.True(_arena.Foe.CannotFightingStatus());
    }
}
