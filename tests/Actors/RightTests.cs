/*
 * Checks that advantages held by a hero change his fights, attributes and prices exactly while
 * they are held. Most numbers come from one theory, which measures the same thing before an
 * advantage is added, while it is held and after it is deleted. The other tests cover the traces
 * left behind, the summing of several advantages and the rounding of amounts. xUnit creates a new
 * instance for each test case, so the constructor gives each one a fresh arena with two learned
 * skills and a status.
 */
using static Gloamhold.eAddonEffectType;
using static Gloamhold.eStatusType;
using static Gloamhold.Tests.TableRows;

namespace Gloamhold.Tests;

[Collection("game")]
public sealed class RightTests : IDisposable
{
    /// <summary>
    /// The ids fix the families used below: 100101 is family 1 and 200201 is family 2, which
    /// GetSkillByGroundID looks up. Status is also the value of the advantages that give a status.
    /// </summary>
    const int Skill = 100101, PetSkill = 200201, Status = 7;

    readonly Arena _arena = new();

    public RightTests()
    {
        _arena.DefineStatuses(Arena.StatusRow(Status, eStatusTypeAttrAddon, ("seconds", "5"), ("gain.attack", "50")));
        _arena.DefineSkills(Row("skill", ("id", $"{Skill}"), ("cooldown", "8"), ("attack", "100")), Row("skill", ("id", $"{PetSkill}"), ("cooldown", "8"), ("attack", "100"), ("pet", "1")));
        // An advantage of the kind eAETSkillFix or eAETStatusFix has the key of these rows as its
        // value. With value 9 the cool-down becomes 8 - 2 = 6 seconds, and the status lasts 5 + 2
        // = 7 seconds.
        _arena.DefineChanges(Row("right_skill", ("key", "9"), ("id", $"{Skill}"), ("cooldown", "-2")), Row("right_status", ("key", "9"), ("id", $"{Status}"), ("kind", "4"), ("seconds", "2")));
        // Both skills must be known beforehand, because the measurements look them up by family
        // and use the result without a null check.
        _arena.Hero.GetPlayerSkill().LearnSkill(Skill);
        _arena.Hero.GetPlayerSkill().LearnSkill(PetSkill);
    }

    public void Dispose() => _arena.Dispose();

    /// <summary>An advantage, the kind of fight, what is observed, and its values without the advantage, with it, and after its end.</summary>
    public static TheoryData<eAddonEffectType, float, FightMode, string, string> InFights => new()
    {
        { eAETAddAttackPercentInGame, .5f, FightMode.Dungeon, "blow", "100 150 100" },
        { eAETAddAttackValueInGame, .5f, FightMode.Ladder, "skill", "100 150 100" },
        { eAETAddAttackPercentInGame, .5f, FightMode.Tower, "blow", "100 100 100" },
        { eAETAddAttackPercentInTower, .5f, FightMode.Tower, "blow", "100 150 100" },
        { eAETAddAttackValueInTower, .5f, FightMode.Tower, "blow", "100 150 100" },
        { eAETAddAttackPercentInPvp, 1, FightMode.Duel, "strength", "1 2 1" },
        { eAETAddAttackValueInPvp, 1, FightMode.Duel, "strength", "1 2 1" },
        { eAETAddSkillDamagePercent, .5f, FightMode.Dungeon, "skill", "100 150 100" },
        { eAETAddSkillDamagePercent, .5f, FightMode.Dungeon, "blow", "100 100 100" },
        { eAETPetSkillAddDamage, .5f, FightMode.Dungeon, "pet skill", "100 150 100" },
        { eAETPetSkillAddDamage, .5f, FightMode.Dungeon, "skill", "100 100 100" },
        { eAETAddHpPercentInGame, .5f, FightMode.Dungeon, "health", "10000 15000 10000" },
        { eAETAddHpValueInGame, .5f, FightMode.Ladder, "health", "10000 15000 10000" },
        { eAETAddHpPercentInTower, .5f, FightMode.Tower, "health", "10000 15000 10000" },
        { eAETAddHpValueInTower, .5f, FightMode.Tower, "health", "10000 15000 10000" },
        { eAETAddHpPercentInPvp, .5f, FightMode.Duel, "health", "10000 15000 10000" },
        { eAETAddHpValueInPvp, .5f, FightMode.Duel, "health", "10000 15000 10000" },
        { eAETAddHpValueInPvp, .5f, FightMode.Dungeon, "health", "10000 10000 10000" },
        { eAETAddRoleAttrHp, .5f, FightMode.None, "health", "10000 15000 10000" },
        { eAETAddMpPercentInGame, .5f, FightMode.Dungeon, "mana", "100 150 100" },
        { eAETAddMpValueInGame, .5f, FightMode.Ladder, "mana", "100 150 100" },
        { eAETAddMpPercentInTower, .5f, FightMode.Tower, "mana", "100 150 100" },
        { eAETAddMpValueInTower, .5f, FightMode.Tower, "mana", "100 150 100" },
        { eAETAddMpPercentInPvp, .5f, FightMode.Duel, "mana", "100 150 100" },
        { eAETAddMpValueInPvp, .5f, FightMode.Duel, "mana", "100 150 100" },
        { eAETAddRoleAttrMP, .5f, FightMode.None, "mana", "100 150 100" },
        { eAETReductHurtPercentInGame, -.5f, FightMode.Dungeon, "hurt", "100 50 100" },
        { eAETDieToHP1, Status, FightMode.Dungeon, "deadly hurt", "10000 9999 10000" },
        { eAETReduceSkillCDPercent, -.25f, FightMode.Dungeon, "cool-down", "8 6 8" },
        { eAETSkillFix, 9, FightMode.Dungeon, "cool-down", "8 6 8" },
        { eAETPetSkillCD, -3, FightMode.Dungeon, "pet cool-down", "8 5 8" },
        { eAETStatusFix, 9, FightMode.Dungeon, "seconds of the status", "5 7 5" },
        { eAETAddStatus, Status, FightMode.None, "statuses", "0 1 0" },
        { eAETAddRoleAttrAttack, Status, FightMode.None, "statuses", "0 1 0" },
        { eAETAddRoleAttrDefense, Status, FightMode.None, "statuses", "0 1 0" },
        { eAETAddRoleAttrPenetrate, Status, FightMode.None, "statuses", "0 1 0" },
        { eAETAddStatusEnterFight, Status, FightMode.Dungeon, "statuses in a fight", "0 1 0" },
        { eAETPetSkillAddSelfStatus, Status, FightMode.Dungeon, "statuses after a pet skill", "0 1 0" },
        { eAETPetSkillAddTargetStatus, Status, FightMode.Dungeon, "foe's statuses after a pet skill", "0 1 0" },
    };

    [Theory]
    [MemberData(nameof(InFights))]
    public void An_advantage_works_while_it_is_held(eAddonEffectType type, float value, FightMode mode, string measure, string expected)
    {
        // The mode is set before the first measurement, so the three values differ only by the
        // advantage. A row with a mode that doesn't suit its advantage expects three equal values.
        _arena.DefineAdvantages(Arena.AdvantageRow(1, type, value));
        _arena.Game.Mode = mode;
        var (hero, foe) = (_arena.Hero, _arena.Foe);
        string without = Measure();
        Assert.NotNull(hero.GetRoleRight().AddRight(1, _eRightEvent.Temple));
        string with = Measure();
        Assert.True(hero.GetRoleRight().DelRight(1));
        // The last measurement runs here, after the deletion, and shows that the value has
        // returned to where it began.
        Assert.Equal(expected, $"{without} {with} {Measure()}");

        string Measure()
        {
            var (own, its) = (hero.GetRoleStatus(), foe.GetRoleStatus());
            // Zero fills the health to its maximum. Both roles need this at each measurement,
            // since a blow or the deadly hurt of the previous one has lowered it.
            hero.ResetHp(0);
            foe.ResetHp(0);
            switch (measure)
            {
                case "blow":
                    // Damage comes back as a negative change of health, so the sign is turned.
                    return $"{-foe.OnDamage(hero, out _, out _, out _)}";
                case "strength":
                    return $"{hero.GetDamageRate()}";
                case "skill":
                    return $"{Cast(Skill)}";
                case "pet skill":
                    return $"{Cast(PetSkill)}";
                case "health":
                    return $"{hero.GetMaxHp()}";
                case "mana":
                    return $"{hero.GetMaxMp()}";
                case "hurt":
                    return $"{-hero.AddHp(-100)}";
                case "deadly hurt":
                    // The fight must have begun for the rescue to work. Without the advantage the
                    // hero loses all 10000 health, and with it he loses 9999 and keeps 1.
                    hero.OnEnterFighting();
                    return $"{-hero.AddHp(-100000)}";
                case "cool-down":
                    return $"{hero.GetPlayerSkill().GetSkillByGroundID(1)!.GetCoolTime()}";
                case "pet cool-down":
                    // The reduction for pet skills is measured within a fight. It is a number of
                    // seconds, 8 - 3 = 5, while the general reduction is a share, 8 * .75 = 6.
                    hero.OnEnterFighting();
                    return $"{hero.GetPlayerSkill().GetSkillByGroundID(2)!.GetCoolTime()}";
                case "seconds of the status":
                    // A duration of 0 takes the seconds from the table, including the changes by
                    // advantages. The time is read before the status is removed, and the removal
                    // keeps the next measurement from meeting a status that is already there.
                    float seconds = own.AddStatus(Status, durationOverride: 0, unsaved: true, skillOwner: null)!._fLeaveTimeSec;
                    own.RemoveStatus(Status, count: -1);
                    return $"{seconds}";
                case "statuses":
                    return $"{own.GetStatusAmount()}";
                case "statuses in a fight":
                    // Entering the fight is what hands out the status. The counting after the
                    // switch then does the rest.
                    hero.OnEnterFighting();
                    break;
                default:
                    // Both measures that follow a pet skill end here, whether the status goes to
                    // the hero or to the foe, because the amounts of both are added below.
                    Cast(PetSkill);
                    break;
            }
            int amount = own.GetStatusAmount() + its.GetStatusAmount();
            // A count of -1 removes all copies. The status was given by an event and not by
            // holding the advantage, so it would otherwise still be counted in the next
            // measurement.
            own.RemoveStatus(Status, count: -1);
            its.RemoveStatus(Status, count: -1);
            return $"{amount}";
        }

        // Casts a skill and lands its blow at once, without waiting for a clip, and returns the
        // damage. No time passes between the measurements, yet the damage is still dealt although
        // the skill has a cool-down of 8 seconds.
        long Cast(uint skill)
        {
            hero.GetPlayerSkill().UseSkill(skill, foe);
            return hero.GetPlayerSkill().OnSkillAttack(foe, out _, out _);
        }
    }

    /// <summary>The hero gets each kind of advantage twice, one of them until he leaves the layer. When both have ended, nothing may be left.</summary>
    [Fact]
    public void No_advantage_leaves_a_trace_after_its_end()
    {
        // The last value of the enum is left out, and the others get the ids from 1 upwards, so
        // types[id - 1] is the kind of advantage id.
        var types = Enum.GetValues<eAddonEffectType>()[..^1];
        // The value 7 serves two purposes: kinds that give a status read it as the id of the
        // status defined above, and for shares it is a large raise that would be easy to notice if
        // it stayed. The two kinds that name change rows need the key 9 instead.
        _arena.DefineAdvantages([.. types.Select((type, i) => Arena.AdvantageRow(i + 1, type, type is eAETSkillFix or eAETStatusFix ? 9 : Status))]);
        var hero = _arena.Hero;
        // The attributes are calculated before the first description, so that a later
        // recalculation alone can't make a difference.
        hero.CalaculatePlayerAttr();
        string before = DescribeHero();
        for (uint id = 1; id <= types.Length; id++)
        {
            // The same advantage is held twice with different ends. OnEvent must end only the copy
            // bound to leaving the layer, or DelRight would find nothing and return false.
            hero.GetRoleRight().AddRight(id, _eRightEvent.LeaveMap);
            hero.GetRoleRight().AddRight(id, _eRightEvent.Temple);
            // Called for its effect, not its result: the update inside lets the advantages reach
            // the attributes before health and mana are filled.
            DescribeHero();
            // Health and mana are filled while their maxima may be raised, so the surplus must be
            // cut back when the advantage ends.
            hero.RestoreHealthAndMana();
            hero.GetRoleRight().OnEvent(_eRightEvent.LeaveMap);
            Assert.True(hero.GetRoleRight().DelRight(id));
            // The kind stands on both sides, so a failure names the advantage that left something
            // behind.
            Assert.Equal((types[id - 1], before), (types[id - 1], DescribeHero()));
        }

        string DescribeHero()
        {
            // An update of zero seconds applies pending changes but lets no cool-down or status
            // run on, so the descriptions stay comparable.
            hero.Update(0);
            return string.Join(' ', hero.GetPlayerSkill().GetSkillByGroundID(1)!.GetCoolTime(), hero._skillEffectAddon.Count, hero._statusEffectAddon.Count, hero.GetRoleStatus().GetStatusAmount(),
                hero.GetHp(), hero.GetMaxHp(), hero.GetMp(), hero.GetMaxMp(), string.Join(' ', hero.GetAttr()._arrAttrVal));
        }
    }

    [Fact]
    public void Advantages_of_a_kind_add_up_and_can_be_switched_off()
    {
        _arena.DefineAdvantages(Arena.AdvantageRow(1, eAETReduceShopCoinsCost, -.25f), Arena.AdvantageRow(2, eAETReduceShopCoinsCost, -.125f), Arena.AdvantageRow(3, eAETReduceShopCoinsCost, -2));
        var held = _arena.Hero.GetRoleRight();
        // With nothing held, the amount comes back unchanged and the sum is 0.
        Assert.Equal((7u, 0f), (held.Effect(7u, eAETReduceShopCoinsCost), held.GetAddVauleByType(eAETReduceShopCoinsCost)));
        held.AddRight(1, _eRightEvent.Ever);
        held.AddRight(2, _eRightEvent.Equip);
        // The shares add up to -.375, so 100 becomes 62.5. Whole numbers are cut down: 7 * .625 =
        // 4.375 gives 4, and 100 gives 62.
        Assert.Equal((62.5f, 4u, 62L), (held.Effect(100f, eAETReduceShopCoinsCost), held.Effect(7u, eAETReduceShopCoinsCost), held.Effect(100L, eAETReduceShopCoinsCost)));
        held.AddRight(3, _eRightEvent.LeaveMap);
        Assert.Equal(0u, held.Effect(100u, eAETReduceShopCoinsCost)); // a discount of more than 100% doesn't pay the buyer
        _arena.Game._bSwitchRight[(int)eAETReduceShopCoinsCost] = false;
        // Switching a kind off only stops its effect. The held shares are still summed: -.25 -
        // .125 - 2 = -2.375.
        Assert.Equal((100u, -2.375f), (held.Effect(100u, eAETReduceShopCoinsCost), Assert.Single(held.CountAllRightByType())._value));
        // Of the three, only the one held for ever is saved, as its id. Those from gear and for
        // the layer are not.
        Assert.Equal("[\"1\"]", held.PackJsonData().ToJsonString());
        // No row has the id 4, so nothing is added and null comes back.
        Assert.Null(held.AddRight(4, _eRightEvent.Ever));
    }

    [Fact]
    public void A_reduction_by_a_tenth_has_no_rounding_error()
    {
        _arena.DefineAdvantages(Arena.AdvantageRow(1, eAETReductHurtPercentInGame, -.1f));
        var held = _arena.Hero.GetRoleRight();
        held.AddRight(1, _eRightEvent.Ever);
        // A float of .1 is slightly more than a tenth, so a plain calculation would turn 50 into
        // 44.99999993 and cut it to 44. The results must be the exact 45, 90 and 135.
        Assert.Equal([45, 90, 135], new long[] { 50, 100, 150 }.Select(hurt => held.Effect(hurt, eAETReductHurtPercentInGame)));
    }

    [Theory, InlineData(0, 0), InlineData(1, 1), InlineData(5, 4), InlineData(500, 455)]
    public void A_lowered_price_is_rounded_down_but_never_to_nothing(uint price, uint paid)
    {
        _arena.DefineAdvantages(Arena.AdvantageRow(1, eAETTowerGem, -.02f), Arena.AdvantageRow(2, eAETTowerGem, -.05f));
        var held = _arena.Hero.GetRoleRight();
        // Holding advantage 1 twice counts twice, so the discount is .02 + .02 + .05 = .09. Then
        // 500 costs 455, 5 costs 4.55 and is cut to 4, and 1 would fall to 0 but stays 1. What was
        // free stays free.
        Array.ForEach<uint>([1, 1, 2], id => held.AddRight(id, _eRightEvent.Ever));
        Assert.Equal(paid, held.Price(price, eAETTowerGem));
    }
}
