/*
 * Checks what happens when skills are cast: their conditions, cool-downs, damage, barriers and
 * statuses. A test defines rows, lets the hero learn them, starts a skill with UseSkill and lands
 * its blow with OnSkillAttack, which returns the damage. Most tests call both by hand in an arena
 * without models. The last one lets the scene run, because there the clips decide when a blow
 * lands. Passive skills need no cast and work as soon as they are learned.
 */
using static Gloamhold.eStatusType;
using static Gloamhold.Tests.TableRows;

namespace Gloamhold.Tests;

[Collection("game")]
public sealed class SkillTests : IDisposable
{
    /// <summary>
    /// Not readonly, because one test replaces the arena by one with all assets. Hero and Skills
    /// read it anew each time and so follow the replacement.
    /// </summary>
    Arena _arena = new();

    public void Dispose() => _arena.Dispose();

    Player Hero => _arena.Hero;

    PlayerSkill Skills => Hero.GetPlayerSkill();

    /// <summary>The hero has 100 mana, and half of his health.</summary>
    [Theory]
    [InlineData("mana", "100", "", true)]
    [InlineData("mana", "101", "", false)]
    [InlineData("cooldown", "8", "cool-down", false)]
    [InlineData("cooldown", "8", "forbidden", false)]
    [InlineData("lowest1", ".5", "", true)]
    [InlineData("lowest1", ".6", "", false)]
    [InlineData("lowest2", ".6", "", false)]
    [InlineData("copies", "1", "", false)] // no skill was cast before
    public void A_skill_can_be_cast_when_its_conditions_hold(string column, string cell, string hindrance, bool can)
    {
        _arena.DefineSkills(Row("skill", ("id", "100101"), (column, cell)));
        // The limits include the exact value: half health satisfies .5 but not .6, and 100 mana
        // pays for a skill that costs 100.
        Hero.ResetHp(Hero.GetMaxHp() / 2);
        var skill = Skills.LearnSkill(100101)!;
        // The cool-down of 8 seconds in the cell hinders nothing until the skill is cast, so the
        // row "forbidden" tests the ban alone.
        if (hindrance == "cool-down")
            Skills.UseSkill(100101, _arena.Foe);
        else if (hindrance == "forbidden")
            Hero.OnSkillForbit(100101, true);
        Assert.Equal(can, skill.CanCast());
    }

    [Fact]
    public void All_skills_wait_for_the_one_that_was_cast()
    {
        _arena.DefineAdvantages(Arena.AdvantageRow(1, eAddonEffectType.eAETReduceSkillCDPercent, -.5f));
        _arena.DefineSkills(Row("skill", ("id", "100101"), ("cooldown", "8")), Row("skill", ("id", "100201"), ("cooldown", "8")));
        var (cast, other) = (Skills.LearnSkill(100101)!, Skills.LearnSkill(100201)!);
        Skills.UseSkill(100101, _arena.Foe);
        // The cast skill waits its own 8 seconds, and the other one only the common second,
        // although its row also says 8.
        Assert.Equal((8f, 1f), (cast._fCoolLeaveTimeSec, other._fCoolLeaveTimeSec));
        Hero.GetRoleRight().AddRight(1, _eRightEvent.Temple);
        Skills.Update(.5f);
        // The advantage shortens a cool-down that is already running: 8 becomes 4, and half a
        // second later 3.5 are left. The common second isn't halved, so .5 are left of it.
        Assert.Equal((3.5f, .5f), (cast._fCoolLeaveTimeSec, other._fCoolLeaveTimeSec));
        Skills.OnLeaveFighting();
        Assert.False(cast.IsInCoolTime() || other.IsInCoolTime());
    }

    [Fact]
    public void A_copied_skill_costs_no_mana_and_starts_no_cool_down()
    {
        _arena.DefineSkills(Row("skill", ("id", "100101"), ("cooldown", "8"), ("mana", "10"), ("attack", "200")), Row("skill", ("id", "100201"), ("mana", "1"), ("copies", "1")));
        var (first, copy) = (Skills.LearnSkill(100101)!, Skills.LearnSkill(100201)!);
        Skills.UseSkill(100101, _arena.Foe);
        // This ends the cool-downs of the first cast but not the memory of which skill was cast
        // last. Without it the copy would still have to wait.
        Skills.OnLeaveFighting();
        Assert.True(copy.CanCast());
        Skills.UseSkill(100201, _arena.Foe);
        // The copy deals the 200 of the first skill. Mana falls by 10 and then by the copy's own
        // 1, to 89. The first skill only waits the common second, not its 8.
        Assert.Equal((200, 89, 1), (Skills.OnSkillAttack(_arena.Foe, out _, out _), Hero.GetMp(), first._fCoolLeaveTimeSec));
    }

    /// <summary>The first three values are cells of the skill: its damage, the statuses that it leaves (id_copies), and those of which it leaves one at random (weight_whom_id_copies; 1 is the hero). The foe has 10000 health.</summary>
    [Theory]
    [InlineData("100", "", "", "100 ; ")]
    [InlineData("0", "5_3", "", "0 ; 5 5 5")]
    [InlineData("100", "5;6", "", "100 ; 5 6")]
    [InlineData("100", "", "1_1_5_2", "100 5 5; ")]
    [InlineData("100", "", "1_2_5_2;0_1_6_1", "100 ; 5 5")]
    [InlineData("100000", "5", "1_1_6_1", "10000 6; ")] // a dead foe gets no status
    public void The_blow_of_a_skill_leaves_statuses(string attack, string statuses, string random, string expected)
    {
        // Status 5 may be held in several copies, as rows that leave two or three of it require.
        _arena.DefineStatuses(Arena.StatusRow(5, eStatusTypeAttrAddon, ("copies", "-1")), Arena.StatusRow(6, eStatusTypeAttrAddon));
        // In "1_2_5_2;0_1_6_1" the second entry has the weight 0 and can't be drawn, so the result
        // is certain despite the random choice. The other rows have just one entry to choose from.
        _arena.DefineSkills(Row("skill", ("id", "100101"), ("attack", attack), ("status", statuses), ("random", random)));
        Skills.LearnSkill(100101);
        Skills.UseSkill(100101, _arena.Foe);
        // The parts of the text are evaluated from left to right, so the blow lands before the
        // statuses are listed. Damage ends at the health of the foe: 100000 is reported as 10000.
        // The hero still gets his status from a deadly blow.
        Assert.Equal(expected, $"{Skills.OnSkillAttack(_arena.Foe, out _, out _)} {ListStatuses(Hero)}; {ListStatuses(_arena.Foe)}");
    }

    /// <summary>The hero has 100 attack and 100 of each element, and the barrier takes 40. All damage of an elemental skill belongs to its element.</summary>
    [Theory]
    [InlineData("attack", eStatusTypeMagicProtectedPhy, 60)]
    [InlineData("attack", eStatusTypeMagicProtectedFire, 100)]
    [InlineData("fire", eStatusTypeMagicProtectedPhy, 100)]
    [InlineData("fire", eStatusTypeMagicProtectedFire, 60)]
    [InlineData("poison", eStatusTypeMagicProtected, 60)]
    public void A_barrier_stops_only_what_it_is_made_for(string damage, eStatusType barrier, long lost)
    {
        _arena.DefineStatuses(Arena.StatusRow(1, barrier, ("effectdata", "1_0")));
        _arena.DefineSkills(Row("skill", ("id", "100101"), (damage, "100")));
        // Attack and elements are equally strong, so any skill at 100 percent deals 100 and the
        // loss depends only on whether the barrier fits.
        foreach (var element in DamageShares.Elements)
            Arena.Set(Hero, element, 100);
        // The strength is set by hand after the status is added, so it doesn't depend on how the
        // table would calculate it. A fitting barrier leaves 100 - 40 = 60.
        _arena.Foe.GetRoleStatus().AddStatus(1, durationOverride: 0, unsaved: false, skillOwner: null)!._nMagicProtectedVal = 40;
        Skills.LearnSkill(100101);
        Skills.UseSkill(100101, _arena.Foe);
        Assert.Equal(lost, Skills.OnSkillAttack(_arena.Foe, out _, out _));
    }

    /// <summary>The hero has 100 attack, 40 of each element and 10000 health.</summary>
    [Theory]
    [InlineData("fire", "50", "attack", "300", 20)]
    [InlineData("ice", "50", "thunder", "100", 20)]
    [InlineData("attack", "50", "byhealth", ".1", 50)]
    [InlineData("poison", "50", "damage", "7", 27)]
    [InlineData("fire", "50", "aselement", "30", 50)]
    public void A_skill_does_only_the_first_kind_of_damage_that_its_row_names(string firstColumn, string firstCell, string otherColumn, string otherCell, long lost)
    {
        // The first column gives 50 percent of an element of 40, which is 20, or 50 percent of the
        // attack, which is 50. The cells "damage" and "aselement" aren't kinds that compete with
        // it but are added: 20 + 7 = 27, and 20 + 30 percent of 100 attack = 50.
        _arena.DefineSkills(Row("skill", ("id", "100101"), (firstColumn, firstCell), (otherColumn, otherCell)));
        foreach (var element in DamageShares.Elements)
            Arena.Set(Hero, element, 40);
        Skills.LearnSkill(100101);
        Skills.UseSkill(100101, _arena.Foe);
        Assert.Equal(lost, Skills.OnSkillAttack(_arena.Foe, out _, out _));
    }

    /// <summary>An advantage that changes a passive skill works at once, and its change ends with it.</summary>
    [Fact]
    public void A_passive_skill_gives_its_owner_statuses_while_he_knows_it()
    {
        _arena.DefineStatuses([.. Enumerable.Range(5, 4).Select(id => Arena.StatusRow(id, eStatusTypeAttrAddon, ("copies", "-1")))]);
        _arena.DefineSkills(Row("skill", ("id", "1001101"), ("passive", "1"), ("selfstatus", "5_2"), ("morestatus", "6")), Row("skill", ("id", "1001102"), ("passive", "1"), ("selfstatus", "7")));
        // The change adds status 8 to those of "selfstatus", and its empty cell removes 6 from
        // "morestatus". So "5 5 6" becomes "5 5 8" while the advantage is held.
        _arena.DefineChanges(Row("right_skill", ("key", "9"), ("id", "1001101"), ("selfstatus", "8"), ("morestatus", "")), Row("right_status"));
        _arena.DefineAdvantages(Arena.AdvantageRow(1, eAddonEffectType.eAETSkillFix, 9));
        Skills.LearnSkill(1001101);
        Assert.Equal("5 5 6", ListStatuses(Hero));
        Hero.GetRoleRight().AddRight(1, _eRightEvent.Temple);
        // The changed skill is taken up by the next update, so the statuses are compared only
        // after it. The same holds for the end of the advantage.
        Skills.Update(.02f);
        Assert.Equal("5 5 8", ListStatuses(Hero));
        Hero.GetRoleRight().DelRight(1);
        Skills.Update(.02f);
        Assert.Equal("5 5 6", ListStatuses(Hero));
        // The skill belongs to tree 10, whose steps cost points, so learning by family needs some
        // at level 1.
        _arena.Data.GetGiftPointData().dicData[1] = 9;
        Assert.NotNull(Skills.LearnSkillByGround(11, 1));
        // The second level takes the place of the first, so the statuses of the first must go and
        // only 7 is left.
        Assert.Equal("7", ListStatuses(Hero));
        Skills.DeleteSkillByGround(11);
        Assert.Equal("", ListStatuses(Hero));
    }

    /// <summary>After two hits skill 1 turns into skill 3. When that is cast, the counter restarts.</summary>
    [Fact]
    public void Hits_turn_a_skill_into_another()
    {
        _arena.DefineSkills(Row("skill", ("id", "100101"), ("counter", "2_2_3")), Row("skill", ("id", "100201"), ("attack", "100")), Row("skill", ("id", "100301"), ("attack", "100")));
        Skills.LearnSkill(100101);
        Skills.LearnSkill(100201);
        // The counter belongs to a fight, so the hero must have entered one before his hits are
        // counted.
        Hero.OnEnterFighting();
        Hero.SetAttackTarget(_arena.Foe);
        Cast(100201);
        Assert.Equal((false, 1), (Skills._bExchangeSkill, Hero._SkillCounter));
        Cast(100201);
        Assert.Equal((true, 2), (Skills._bExchangeSkill, Hero._SkillCounter));
        // Skill 3 was never learned. It is marked as temporary and is gone when the fight ends, as
        // the null below shows.
        Assert.True(Skills.GetSkillByGroundID(3)!._TempleSkill);
        Cast(100301);
        Assert.Equal(0, Hero._SkillCounter);
        Hero.OnLeaveFighting();
        Assert.Null(Skills.GetSkillByGroundID(3));

        // With skill 1 unlearned, the next fight must not keep its counter: the maximum is 0, and
        // two more hits count nothing.
        Skills.DeleteSkillByGround(1);
        Hero.OnEnterFighting();
        Hero.SetAttackTarget(_arena.Foe);
        Cast(100201);
        Cast(100201);
        Assert.Equal((0, 0, 1), (Hero._MaxSkillBall, Hero._SkillCounter, Skills.Learned.Count)); // the skill was unlearned

        void Cast(uint id)
        {
            Skills.UseSkill(id, _arena.Foe);
            Skills.OnSkillAttack(_arena.Foe, out _, out _);
        }
    }

    /// <summary>The hero has a model here, so his blows land when his clips say so. The second skill follows twice.</summary>
    [Fact]
    public void Skills_that_follow_come_one_after_the_other()
    {
        // The arena made with the test has no models, so it is released before a new one with all
        // assets takes its place. Dispose later releases the new one.
        _arena.Dispose();
        _arena = new(GameAssets.All);
        _arena.DefineSkills(Row("skill", ("id", "100101"), ("attack", "100"), ("clip", "SKILL1"), ("follow", "100201;100201;100301")), Row("skill", ("id", "100201"), ("damage", "10"), ("attack", "100"), ("clip", "SKILL1")), Row("skill", ("id", "100301"), ("damage", "20"), ("attack", "100"), ("clip", "SKILL2")));
        Skills.LearnSkill(100101);
        var fight = new Fight(Hero, new([1]));
        // The scene updates only what hangs in its tree, so the fight is added to a node under the
        // root.
        new Node("fight", _arena.Game.Scene.Root).Add(fight);
        Skills.UseSkill(100101, fight.Monsters[0]);
        var seen = new List<long>();
        // The number of steps is limited, so a chain that breaks off ends in a failed comparison
        // and not in an endless loop.
        for (int step = 0; step < 400; step++)
        {
            _arena.Game.Scene.Step(Clock.FixedStep);
            // A value is noted only when it differs from the last one, and an empty list counts as
            // 0. The second skill hits twice with 100 + 10 = 110, which therefore appears once in
            // the expected values.
            if (Hero._nLastSkillAttack != seen.LastOrDefault())
                seen.Add(Hero._nLastSkillAttack);
        }
        Assert.Equal([100, 110, 120], seen);
        // Null means that no following skill is still waiting, so the chain has run to its end.
        Assert.Null(Hero.GetSkillPlus());
    }

    /// <summary>
    /// Lists an id once for each entry, so three copies of status 5 give "5 5 5". Sorting makes the
    /// text independent of the order in which the statuses were added.
    /// </summary>
    static string ListStatuses(IRole role) => string.Join(' ', Enumerable.Range(0, role.GetRoleStatus().GetStatusAmount()).Select(i => role.GetRoleStatus().GetStatusByIdx(i)!._id).Order());
}
