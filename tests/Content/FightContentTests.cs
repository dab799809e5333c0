/*
 * Fights short bouts against a boss with the game's own tables and checks by measurable results,
 * such as health, mana or an attribute, that their entries have an effect. The tests of statuses
 * and suits play a bout with the effect and one without it and compare the two; the test of skills
 * hands a new bout to a small check made for each skill. The ground must be created before
 * DataManager is asked for tables, and a bout must be disposed before the next one starts on the
 * same ground. Tests that go through many statuses or pairs of skills collect the failures in a
 * list, so that one run names them all.
 */
using Gloamhold.Bench;
using static Gloamhold.eStatusType;

namespace Gloamhold.Tests;

/// <summary>All effects of statuses, skills and advantages in the game's own tables must show in a real fight.</summary>
[Collection("game")]
public class FightContentTests
{
    /// <summary>Each kind with one of its statuses: who gets it, a value, whether that rises (1), stays (0) or falls (-1), and after how many seconds.</summary>
    static readonly (eStatusType Kind, uint Status, bool OnHero, Func<Bout, double> Measure, int Change, float Seconds)[] _statuses =
    [
        (eStatusTypeContinueDecHp, 31002, false, FoeHealth, -1, 20),
        (eStatusTypeContinueAddHp, 31013, false, FoeHealth, 1, 20),
        (eStatusTypeContinueDecMp, 31041, true, HeroMana, -1, 20),
        (eStatusTypeContinueAddMp, 31056, true, HeroMana, 1, 20),
        (eStatusTypeAttrAddon, 31012, true, FoeHealth, -1, 20),
        (eStatusTypeAttrDec, 31007, true, FoeHealth, 1, 20),
        (eStatusTypeCannotFighting, 31006, true, FoeHealth, 1, 2),
        (eStatusTypeContineDecHpByAttack, 31003, false, FoeHealth, -1, 20),
        (eStatusTypeContinueDecHpByToxic, 31059, false, FoeHealth, -1, 20),
        (eStatusTypeGod, 31047, false, FoeHealth, 1, 20),
        (eStatusTypeContinueDecHpByElement, 31042, true, HeroHealth, -1, 20),
        (eStatusTypeAttAddon, 31057, true, FoeHealth, -1, 20),
        (eStatusTypeInvisible, MapLevelConfig.Bedsheet, true, static bout => bout.Hero._bInvisibleStatus ? 1 : 0, 1, 2),
        (eStatusTypeAddStatus, 31058, true, HeroHealth, 1, 20),
        (eStatusTypeNormalAttack, 31054, true, FoeHealth, -1, 20),
        (eStatusTypeSkillAttack, 31055, true, Tailwind, 1, 5),
        (eStatusTypeMagicProtectedPhy, 50101, false, FoeHealth, 1, 20),
        (eStatusTypeMagicProtectedIce, 50121, false, static bout => bout.Foe.GetRoleStatus().OnDecHp(-1000, eStatusTypeMagicProtectedIce), 1, .1f),
        (eStatusTypeMagicProtectedFire, 50122, false, static bout => bout.Foe.GetRoleStatus().OnDecHp(-1000, eStatusTypeMagicProtectedFire), 1, .1f),
        (eStatusTypeMagicProtectedThunder, 50123, false, static bout => bout.Foe.GetRoleStatus().OnDecHp(-1000, eStatusTypeMagicProtectedThunder), 1, .1f),
        (eStatusTypeMagicProtectedToxic, 50124, false, static bout => bout.Foe.GetRoleStatus().OnDecHp(-1000, eStatusTypeMagicProtectedToxic), 1, .1f),
        (eStatusTypeMainSkillCDAddon, 31045, true, CoolTime, 1, 2),
        (eStatusTypeIgnoreAttack, 31046, false, FoeHealth, 1, 5),
        (eStatusTypeForbitSkill, 31043, true, Forbidden, 1, 2),
        (eStatusTypeRecordDamage, 31048, true, HeroHealth, -1, 20),

        // Statuses whose effect comes from other columns than their kind.
        (eStatusTypeAttrDec, 31021, true, static bout => bout.Hero.GetRoleStatus().IsDunt(), 1, 2),
        (eStatusTypeAttrAddon, 31023, false, HeroHealth, -1, 20),
        (eStatusTypeAttrDec, 31024, true, static bout => bout.Hero.GetRoleStatus().GetRecoverHpPer(), -1, 2),
        (eStatusTypeAttrAddon, 31025, true, FoeHealth, -1, 20),
        (eStatusTypeAttrAddon, 31026, true, HeroHealth, 1, 20),
        (eStatusTypeAttrAddon, 31032, true, Attack, 0, 11),
        (eStatusTypeAttrAddon, 31032, true, Attack, 1, 13),
        (eStatusTypeAttrAddon, 31033, true, FoeHealth, -1, 5),
        (eStatusTypeAttrAddon, 31034, true, Attack, 1, 2),
        (eStatusTypeAttrAddon, 31035, true, FoeHealth, -1, 20),
        (eStatusTypeAttrAddon, 31037, true, FoeHealth, -1, 20),
        (eStatusTypeAttrAddon, 31091, true, FoeHealth, -1, 20),
        (eStatusTypeAttrAddon, 31092, true, static bout => bout.Hero.GetHuntAddonPercent(), 1, 2),
        (eStatusTypeAttrAddon, 31094, true, FoeHealth, -1, 20),
        (eStatusTypeAttrAddon, 31097, true, FoeHealth, -1, 20),
        (eStatusTypeAttrAddon, 31098, true, static bout => bout.Hero.GetHuntAddonPercent(), 1, 2),
    ];

    /// <summary>
    /// Compares the end of a bout with the status to that of a bout without it, because blows and
    /// skills change health in both. If the foe has 900 health left with the status and 1000
    /// without, the sign of -100 is -1, which a row with the change -1 expects. Status 31032 has
    /// two rows: no change of the attack after 11 seconds, but a rise after 13.
    /// </summary>
    [Fact]
    public void Every_kind_of_status_does_its_work()
    {
        using var ground = new ProvingGround();
        var idle = new List<string>();
        foreach (var (kind, id, onHero, measure, change, seconds) in _statuses)
        {
            // Without this, a status whose kind changed in the tables would still count for its
            // old kind in the check of completeness below.
            Assert.Equal(kind, DataManager.Instance().GetStatusData(id)!._uType);
            double with = After(true), without = After(false);
            // Only the direction counts, not the amount. A change of 0 demands exactly equal
            // values, so it suits a steady measure like Attack, but not health in a running fight.
            if (Math.Sign(with - without) != change)
                idle.Add($"{kind} {id}: {with} with it, {without} without");

            // Plays one bout of its own and returns its measure. The bout is disposed on return,
            // after the measure was taken, so nothing carries over from the run with the status to
            // the run without it.
            double After(bool withStatus)
            {
                using var bout = new Bout(ground);
                IRole on = onHero ? bout.Hero : bout.Foe;
                if (withStatus)
                    on.GetRoleStatus().AddStatus(id, durationOverride: 0, unsaved: true, onHero ? bout.Foe : bout.Hero);
                // The simulated player goes on casting here. Many rows need that: a status that
                // strengthens the hero shows only in the health that his blows take from the foe.
                bout.Pass(seconds);
                // Measure once, and last: some measures call OnDecHp, which strikes the foe
                // instead of just reading a value.
                return measure(bout);
            }
        }
        Assert.True(idle.Count == 0, string.Join('\n', idle));

        // Only a skill can set the strength of these two kinds, so the next test covers them.
        var used = DataManager.Instance()._arrStatusData.Select(static status => status._uType).Distinct().Order();
        // Fails both ways: if the tables use a kind that no row tries, and if a row tries a kind
        // that no status has. Both sides are sorted because the comparison goes by position. A row
        // for one of the two appended kinds would put it in the list twice and fail too.
        Assert.Equal(used, _statuses.Select(static one => one.Kind).Distinct().Append(eStatusTypeMagicProtected).Append(eStatusTypeMpShield).Order());
    }

    /// <summary>
    /// Takes for each feature one skill that has it. The checks set up what that feature needs,
    /// such as lost health, a status to clear or an earlier skill, and return whether the result
    /// showed.
    /// </summary>
    [Fact]
    public void Every_feature_of_a_skill_does_its_work()
    {
        using var ground = new ProvingGround();
        Try(1005103, static skill => skill._fDamageRecoveryPercent > 0, static (bout, id) => RaisesHealth(bout, () => bout.Cast(bout.Hero, id)));
        Try(4040006, static skill => skill._nHpDamage > 0, static (bout, id) =>
        {
            // With the hero's three attack values at zero, his own strength cannot hide that the
            // skill's fixed damage is missing.
            var attr = bout.Hero.GetAttr();
            foreach (var kind in (eRoleAttr[])[eRoleAttr.eRAAttackMinVal, eRoleAttr.eRAAttackMaxVal, eRoleAttr.eRAAttackVal])
                attr._arrAttrVal[(int)kind] = 0;
            long before = bout.Foe.GetHp();
            bout.Cast(bout.Hero, id);
            return bout.Foe.GetHp() < before; // the pet's skill has some damage of its own
        });
        Try(1005903, static skill => skill is { _dunt: > 0, _skillPlus.Length: > 0 }, static (bout, id) =>
        {
            // Leaves this skill as the only one he knows, so that no other learnt skill can be the
            // one that follows it.
            bout.Hero._playerSkill.ForgetAll(gifts: true);
            bout.Hero._playerSkill.LearnSkill(id);
            bout.Hero._playerSkill.UseSkill(id, bout.Foe);
            // Waits for the skill that follows by itself, at most 30 steps of .1 seconds, so about
            // 3 seconds. The simulated player rests, because a skill he cast would become the last
            // one instead.
            for (int i = 0; i < 30 && bout.Hero._playerSkill._idLastSkill == id; i++)
                bout.Pass(.1f, plays: false);
            return bout.Hero._playerSkill._idLastSkill == 2060001;
        });
        Try(1205203, static skill => skill._unactiveSkill.Length > 0, static (bout, id) =>
        {
            float before = Kept();
            bout.Hero._playerSkill.LearnSkill(id);
            // The rate comes from calculated attributes, so they are calculated anew before the
            // second reading.
            bout.Hero.CalaculatePlayerAttr();
            return Kept() > before; // works without being cast

            float Kept() => bout.Hero.GetElementEscapeHurtRate(eRoleAttr.eRAIceDamage, from: null);
        });
        Try(1306003, static skill => skill._statusRecord > 0, static (bout, id) =>
        {
            // The bout has already begun when the hero learns the skill, so the test itself tells
            // the skill that a fight starts.
            bout.Hero._playerSkill.LearnSkill(id)!.OnEnterFight();
            bout.Pass(2);
            // Takes half of his present health after two seconds of fighting, so that the skill
            // has a recent loss to make good.
            bout.Hero.AddHp(-bout.Hero.GetHp() / 2);
            return RaisesHealth(bout, () => bout.Cast(bout.Hero, id));
        });
        Try(1105503, static skill => skill._fMagicProtectedByPercent > 0, static (bout, id) =>
        {
            bout.Cast(bout.Hero, id);
            // OnDecHp returns what the statuses leave of a blow, so 0 means that the shield took
            // all 1000.
            return bout.Hero.GetRoleStatus().OnDecHp(-1000) == 0;
        });
        Try(5052001, static skill => skill._mpShieldRate > 0, static (bout, id) =>
        {
            bout.Cast(bout.Foe, id);
            int mana = bout.Foe.GetMp();
            // The shield must pay for the blow with mana, one for one: 5000 mana would become
            // 4000. The order matters, because the left side strikes the blow and the right side
            // reads the mana after it.
            return bout.Foe.GetRoleStatus().OnDecHp(-1000) == 0 && bout.Foe.GetMp() == mana - 1000;
        });
        Try(5050901, static skill => skill._randomStatus.Length > 0, static (bout, id) =>
        {
            int before = bout.Foe.GetRoleStatus().GetStatusAmount();
            bout.Cast(bout.Foe, id);
            return bout.Foe.GetRoleStatus().GetStatusAmount() > before || bout.Hero.GetRoleStatus().GetStatusAmount() > before;
        });
        Try(1205703, static skill => skill._fHpRecoveryByMagicPercent > 0, static (bout, id) => RaisesHealth(bout, () => bout.Cast(bout.Hero, id)));
        Try(4040406, static skill => skill._copyLastSkill, static (bout, id) =>
        {
            var skills = bout.Hero._playerSkill;
            skills.LearnSkill(id);
            skills.UseSkill(skills.GetSkillByGroundID(1)!._id, bout.Foe);
            // Gives the first skill two seconds to run. The simulated player must not cast
            // meanwhile, or his skill would be the last one and be copied instead.
            bout.Pass(2, plays: false);
            skills.UseSkill(id, bout.Foe);
            return skills.OnSkillAttack(bout.Foe, out _, out _) > 0;
        });
        Try(1005303, static skill => skill._skillRandom[2] > 0, static (bout, id) =>
        {
            const uint MerryGoRound = 2060101;
            // The four casts set the number of blows that is expected at the end.
            for (int i = 0; i < 4; i++)
                bout.Cast(bout.Hero, 100110);
            bout.Hero._playerSkill.UseSkill(MerryGoRound, bout.Foe);
            long last = 0;
            int blows = 0;
            for (int i = 0; i < 80; i++)
            {
                bout.Pass(.1f, plays: false);
                // Counts a blow when the last damage differs from that of the step before: the
                // readings 0, 500, 500, 620 make two blows. The 80 steps cover about 8 seconds.
                blows += bout.Hero._nLastSkillAttack == last ? 0 : 1;
                last = bout.Hero._nLastSkillAttack;
            }
            // One blow for each of the four casts, and a counter that is back at 0 when they are
            // spent.
            return blows == 4 && bout.Hero._SkillCounter == 0;
        });
        Try(5052301, static skill => skill._szClearGroup.Count > 0, static (bout, id) =>
        {
            // Takes the statuses from the skills in the tables instead of a fixed list, so a new
            // skill that leaves a status on its target is tested without a change here.
            foreach (uint left in HeroSkills.SelectMany(static skill => skill._idTargetStatus.Keys))
            {
                bout.Foe.GetRoleStatus().AddStatus(left, durationOverride: 0, unsaved: true, bout.Hero);
                bout.Cast(bout.Foe, id);
                if (bout.Foe.GetRoleStatus().HasStatus(left))
                    return false;
            }
            return true;
        });
        Try(5052201, static skill => skill._fMagicProtectedByPercent > 0, static (bout, id) =>
        {
            bout.Cast(bout.Foe, id);
            // Read after the cast, so that what the cast itself does to either side does not
            // count.
            long foe = bout.Foe.GetHp(), hero = bout.Hero.GetHp();
            // A blow as big as the foe's full health must get through the shield and hurt him,
            // while the hero loses nothing.
            bout.Foe.GetRoleStatus().OnDecHp(-bout.Foe.GetMaxHp());
            bool broken = bout.Foe.GetHp() < foe && bout.Hero.GetHp() == hero;
            // The second half needs an unbroken shield, so the status is removed with all that is
            // left of it before the foe casts again.
            bout.Foe.GetRoleStatus().RemoveStatus(31022, count: -1);
            bout.Cast(bout.Foe, id);
            // Moves only the foe's statuses on, not the scene, so the fight deals no blows in this
            // time. A shield that nobody broke must have cost the hero health by then.
            bout.Foe.GetRoleStatus().Update(8.1f);
            return broken && bout.Hero.GetHp() < hero;
        });
        Try(100910, static skill => skill._CantPause, static (bout, id) =>
        {
            bout.Hero._playerSkill.LearnSkill(id);
            bout.Hero._playerSkill.UseSkill(id, bout.Foe);
            // While this skill runs, the hero must refuse to be frozen, which OnFreeze reports as
            // false.
            return !bout.Hero.OnFreeze(true);
        });
        Try(5051001, static skill => skill._uTransformID > 0, static (bout, id) =>
        {
            var (name, face) = (bout.Foe.GetName(), bout.Foe.GetFaceUrl());
            bout.Cast(bout.Foe, id);
            return bout.Foe.GetName() != name && bout.Foe.GetFaceUrl() != face;
        });

        // Gives each skill a new bout. The first assertion tells a changed table, where the test
        // needs another skill, from a feature that no longer works, which the second one reports.
        void Try(uint id, Func<SkillData, bool> has, Func<Bout, uint, bool> works)
        {
            using var bout = new Bout(ground);
            Assert.True(has(DataManager.Instance().GetSkillData(id)!), $"Skill {id} lacks what it is tried for.");
            Assert.True(works(bout, id), $"Skill {id} does nothing.");
        }
    }

    /// <summary>The player has read how long and how strongly each skill works, so no other skill may shorten or weaken that.</summary>
    [Fact]
    public void No_skill_takes_away_what_another_has_left()
    {
        using var ground = new ProvingGround();
        using var bout = new Bout(ground);
        SkillData[] skills = [.. HeroSkills.Where(static skill => SkillData.GetLevel(skill._id) == 1 && (skill._giftReplaceSkillID != 0 || skill._bPetSkill))];
        Assert.NotEmpty(skills);
        var lost = new List<string>();
        // Tries each pair in both orders, because a skill may spare what another left but lose its
        // own to it. Three skills make six pairs.
        foreach (var first in skills)
            foreach (var then in skills.Where(skill => skill != first))
            {
                foreach (var role in new IRole[] { bout.Hero, bout.Foe })
                {
                    // All pairs share one bout, so what the last pair left must go first, or it
                    // would count as the work of the next one.
                    role.GetRoleStatus().RemoveStatusByCondition(eStatusRemoveCondition.eSRCLeaveFight);
                    role.ResetHp(0);
                }
                bout.Cast(bout.Hero, first._id);
                var (foe, own, barrier) = (StatusIds(bout.Foe), StatusIds(bout.Hero), Barrier(bout.Hero));
                bout.Cast(bout.Hero, then._id);
                // The second skill may add statuses but not remove any: if the foe had 1 and 2 and
                // now has 2 and 3, the pair is reported for the lost 1. A status that is replaced
                // by one with the same id counts as kept, so the strength of the barrier is
                // compared as well.
                if (foe.Except(StatusIds(bout.Foe)).Any() || own.Except(StatusIds(bout.Hero)).Any() || Barrier(bout.Hero) < barrier)
                    lost.Add($"{first.getName()} before {then.getName()}");
            }
        Assert.Empty(lost);

        static IEnumerable<Status> All(IRole role) => Enumerable.Range(0, role.GetRoleStatus().GetStatusAmount()).Select(i => role.GetRoleStatus().GetStatusByIdx(i)!);

        // Must be an array: a lazy sequence would be read only after the second cast and then show
        // no loss.
        static uint[] StatusIds(IRole role) => [.. All(role).Select(static status => status._id)];

        static long Barrier(IRole role) => All(role).Sum(static status => status._nMagicProtectedVal);
    }

    /// <summary>Harmful statuses must be shown as such, and a status that ends with the fight must not show a long countdown.</summary>
    [Fact]
    public void A_status_reads_as_what_it_does()
    {
        // Needed although nothing else uses it: it starts the game whose tables are read here.
        using var ground = new ProvingGround();
        var all = DataManager.Instance()._arrStatusData;
        // A status that takes something away, which its value shows by a leading minus, must not
        // be listed as a buff.
        Assert.DoesNotContain(all, static status => status._uNatureFihish == 1 && status._strNatrueFinish.StartsWith('-') && status.IsBuff());
        Assert.DoesNotContain(all, static status => (status._uRemoveConditionFlag & eStatusRemoveCondition.eSRCLeaveFight) != 0 && status._uContinueSecond > 60);
    }

    [Fact]
    public void A_rune_still_works_after_the_hero_is_revived()
    {
        using var ground = new ProvingGround();
        using var bout = new Bout(ground);
        for (uint rune = 0; rune < MapLevelConfig.RuneKinds; rune++)
        {
            bout.Hero.GetRoleStatus().AddStatus(MapLevelConfig.FirstRune + rune, durationOverride: 0, unsaved: false, skillOwner: null);
            // No hero has more than his full health, so this loss kills him whatever he has left.
            bout.Hero.AddHp(-bout.Hero.GetMaxHp());
            bout.Hero.Relive();
            Assert.True(bout.Hero.GetRoleStatus().HasStatus(MapLevelConfig.FirstRune + rune), $"He got up without the rune {rune}.");
        }
    }

    [Fact]
    public void Every_change_of_skills_by_a_suit_has_an_effect()
    {
        using var ground = new ProvingGround();
        var data = DataManager.Instance();
        Assert.NotEmpty(data._dicSkillDataFix);
        // Tries each change on two skills: the changed one, and the last in the table that
        // replaces its group. Last throws if there is no such talent.
        foreach (var (key, change) in data._dicSkillDataFix)
            foreach (uint id in (uint[])[change._id, data._arrSkillData.Last(skill => skill._giftReplaceSkillID == SkillData.GetGroundID(change._id))._id]) // and the talent that replaces it
            {
                string without = After(false);
                Assert.True(After(true) != without, $"{key} changes nothing in {id}: {without}");

                // Puts the three places where a change can show into one string: the hero's
                // health, the rest of the cool time and the number of the foe's statuses. A
                // difference in one of them is enough.
                string After(bool worn)
                {
                    using var bout = new Bout(ground);
                    if (worn)
                        bout.Hero.GetRoleRight().AddRight(key, _eRightEvent.LeaveMap);
                    // Forgets the skill at whatever level he has it, so that he knows it at
                    // exactly the level the change names.
                    bout.Hero._playerSkill.DeleteSkillByGround(SkillData.GetGroundID(change._id));
                    bout.Hero._playerSkill.LearnSkill(change._id);
                    var skill = bout.Cast(bout.Hero, id);
                    return $"{bout.Hero.GetHp()} {skill._fCoolLeaveTimeSec} {bout.Foe.GetRoleStatus().GetStatusAmount()}";
                }
            }

        using (var bout = new Bout(ground, right: 69027))
        {
            bout.Hero.AddHp(-bout.Hero.GetMaxHp());
            // A blow of his full health must leave him alive, but with a twentieth at most: 1 to
            // 50 of 1000.
            Assert.InRange(bout.Hero.GetHp(), 1, bout.Hero.GetMaxHp() / 20);
        }

        // Advantages that turn elemental damage into health or mana.
        foreach (var (right, measure) in new (uint, Func<Bout, double>)[] { (69011, HeroHealth), (69012, HeroMana) })
        {
            double without = After(false);
            Assert.True(After(true) > without, $"{right} gives nothing back.");

            double After(bool worn)
            {
                using var bout = new Bout(ground, worn ? right : 0);
                bout.Pass(10);
                return measure(bout);
            }
        }
        using (var bout = new Bout(ground, right: 69011))
        {
            // Starts from a rate of .2, so the limits below allow a gain of .01 to .2 of his full
            // health.
            bout.Hero.ResetHp(bout.Hero.GetMaxHp() / 5);
            bout.Cast(bout.Hero, 1205203);
            Assert.InRange(bout.Hero.GetHpRate(), .21, .4); // a fire skill must not heal like a potion
        }
    }

    /// <summary>The skills that the hero and his pets can cast.</summary>
    static IEnumerable<SkillData> HeroSkills => DataManager.Instance()._arrSkillData.Where(static skill => skill is { _id: < 5000000, _bUnactiveSkill: false });

    /// <summary>
    /// Compares strictly, so the hero must have lost health before. A new bout provides for that,
    /// as it starts him at four fifths.
    /// </summary>
    static bool RaisesHealth(Bout bout, Action cast)
    {
        long before = bout.Hero.GetHp();
        cast();
        return bout.Hero.GetHp() > before;
    }

    /// <summary>
    /// Serves both directions: it falls when the hero hits harder or the foe suffers, and rises
    /// when the foe is protected or the hero is hindered.
    /// </summary>
    static double FoeHealth(Bout bout) => bout.Foe.GetHp();

    static double HeroHealth(Bout bout) => bout.Hero.GetHp();

    static double Attack(Bout bout) => bout.Hero.GetAttr().GetVal(eRoleAttr.eRAAttackMaxVal);

    static double HeroMana(Bout bout) => bout.Hero.GetMp();

    /// <summary>
    /// Counts the status 31014, which the hero does not get directly but through the status 31055.
    /// </summary>
    static double Tailwind(Bout bout) => bout.Hero.GetRoleStatus().GetStatusAmount(31014);

    static double CoolTime(Bout bout) => bout.Hero._playerSkill.GetActiveSkillByIdx(0)!.GetCoolTime();

    /// <summary>
    /// Counts the learnt skills that are blocked, so one blocked skill is enough for a rise.
    /// </summary>
    static double Forbidden(Bout bout) => bout.Hero._playerSkill.Learned.Count(static skill => skill.IsForbit());
}
