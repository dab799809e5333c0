/*
 * Puts a status of each kind on the hero and compares three readings: at once, after one second
 * and just after its end at three seconds. A row of Kinds names the kind, its effect data, the
 * measure and the three readings as one string. The test defines the status from that row, lets
 * the foe add it, and calls the local function Measure around the steps of Arena.Pass. For some
 * measures Measure strikes blows, so one reading can change what the next one finds. A last test
 * keeps the table in step with the enum.
 */
using static Gloamhold.eRoleAttr;
using static Gloamhold.eStatusType;

namespace Gloamhold.Tests;

/// <summary>The hero gets each kind of status for three seconds.</summary>
[Collection("game")]
public sealed class StatusKindTests : IDisposable
{
    const int GrantedStatus = 100;
    const uint TestSkill = 101;

    readonly Arena _arena = new();

    public void Dispose() => _arena.Dispose();

    /// <summary>Each kind with its effect data, what is observed, and its values at once, a second later and after the end.</summary>
    public static TheoryData<eStatusType, string, string, string> Kinds => new()
    {
        { eStatusTypeContinueDecHp, ".01", "health", "4900 4800 4600" },
        { eStatusTypeContinueAddHp, "50", "health", "5050 5100 5200" },
        { eStatusTypeContinueDecMp, ".1", "mana", "40 30 10" },
        { eStatusTypeContinueAddMp, "5", "mana", "55 60 70" },
        { eStatusTypeAttrAddon, "0", "attack", "134 134 34" },
        { eStatusTypeAttrDec, "0", "attack", "134 134 34" },
        { eStatusTypeCannotFighting, "0", "held", "True True False" },
        { eStatusTypeMagicProtected, "0", "blow", "50 200 200" }, // the barrier takes 150 in all
        { eStatusTypeInvisible, "0", "unseen", "True True False" },
        { eStatusTypeContineDecHpByAttack, ".5", "health", "4950 4900 4800" },
        { eStatusTypeContinueDecHpByToxic, "2", "health", "4920 4840 4680" },
        { eStatusTypeMpShield, "0", "blow", "150 200 200" }, // 50 mana, one for each point of damage
        { eStatusTypeGod, "0", "blow", "0 0 200" },
        { eStatusTypeContinueDecHpByElement, ".01", "health", "4900 4800 4600" },
        { eStatusTypeAttAddon, "0", "attack", "46 46 34" }, // the hero has 12 magic
        { eStatusTypeAddStatus, $"{GrantedStatus}", "granted", "False True False" },
        { eStatusTypeNormalAttack, $"{GrantedStatus}", "granted by a blow", "0 0 1" },
        { eStatusTypeSkillAttack, $"{GrantedStatus}", "granted by a skill", "0 0 1" },
        { eStatusTypeMagicProtectedPhy, "3_0", "blow", "100 200 200" },
        { eStatusTypeMagicProtectedIce, "3_0", "blow", "180 180 200" },
        { eStatusTypeMagicProtectedFire, "3_0", "blow", "190 190 200" },
        { eStatusTypeMagicProtectedThunder, "3_0", "blow", "170 170 200" },
        { eStatusTypeMagicProtectedToxic, "3_0", "blow", "160 160 200" },
        { eStatusTypeMainSkillCDAddon, "2", "cool-down", "2 4 0" },
        { eStatusTypeIgnoreAttack, "1", "blow", "0 0 200" },
        { eStatusTypeForbitSkill, $"{TestSkill}", "forbidden", "True True False" },
        { eStatusTypeRecordDamage, ".5", "health after a blow", "4800 4600 4200" }, // the third blow, and half of the first two once more
    };

    [Theory]
    [MemberData(nameof(Kinds))]
    public void Each_kind_of_status_works_until_it_ends(eStatusType kind, string effect, string measure, string expected)
    {
        // The trigger kinds get a period of 2 seconds, the others tick every second: a loss of 100
        // comes at 0, 1, 2 and 3 seconds, hence 4900, 4800 and, two ticks later, 4600.
        bool triggers = kind is eStatusTypeNormalAttack or eStatusTypeSkillAttack;
        _arena.DefineStatuses(
            Arena.StatusRow(1, kind, ("kind", kind == eStatusTypeSkillAttack ? $"17_{TestSkill}" : $"{(int)kind}"), ("chance", "1"), ("target", "1"), ("seconds", "3"), ("period", triggers ? "2" : "1"), ("effectdata", effect),
                kind == eStatusTypeAttAddon ? ("gain.magic%", "100") : ("gain.attack", measure == "attack" ? "100" : "0")),
            Arena.StatusRow(GrantedStatus, eStatusTypeAttrAddon, ("copies", "-1")));
        var (hero, foe) = (_arena.Hero, _arena.Foe);
        // Different amounts show which element a status stops. Together they add 100 to the 100 of
        // the plain attack, so a blow costs 200, or 180 without ice.
        foreach (var (element, damage) in new[] { (eRAFireDamage, 10), (eRAIceDamage, 20), (eRAThunderDamage, 30), (eRAToxicDamage, 40) })
            Arena.Set(foe, element, damage);
        // Half of the full 10000 health leaves room to fall and to rise. Shares count from the
        // full health: .01 takes 100, not 50.
        hero.ResetHp(5000);
        hero.ResetMp(50);

        var status = hero.GetRoleStatus().AddStatus(1, durationOverride: 0, unsaved: false, foe)!;
        // Set for this kind alone, since others, such as the one that records damage, keep their
        // own value in this field.
        if (kind == eStatusTypeMagicProtected)
            status._nMagicProtectedVal = 150;
        status._fMpShieldVal = 1;
        string first = Measure();
        Arena.Pass(hero, 1);
        string second = Measure();
        Arena.Pass(hero, 2.1f);
        Assert.Equal(expected, $"{first} {second} {Measure()}");
        Assert.False(hero.GetRoleStatus().HasStatus(1));

        string Measure()
        {
            switch (measure)
            {
                case "health":
                    return $"{hero.GetHp()}";
                case "mana":
                    return $"{hero.GetMp()}";
                case "blow":
                    return $"{-hero.OnDamage(foe, out _, out _, out _)}";
                case "health after a blow":
                    hero.OnDamage(foe, out _, out _, out _);
                    return $"{hero.GetHp()}";
                case "granted by a blow" or "granted by a skill":
                    // Read before the new triggers, so a reading shows only what earlier calls of
                    // Measure granted.
                    int granted = hero.GetRoleStatus().GetStatusAmount(GrantedStatus);
                    if (kind == eStatusTypeNormalAttack)
                        foe.OnDamage(hero, out _, out _, out _);
                    // The row of the skill kind names only TestSkill, so the skill after it must
                    // grant nothing. For the normal attack both calls come on top of the blow, and
                    // the last reading must still be 1.
                    hero.GetRoleStatus().OnAttackTrigger(eStatusTypeSkillAttack, TestSkill);
                    hero.GetRoleStatus().OnAttackTrigger(eStatusTypeSkillAttack, TestSkill + 1);
                    return $"{granted}";
                case "attack" or "unseen":
                    hero.CalaculatePlayerAttr();
                    return measure == "attack" ? $"{hero.GetAttr().GetVal(eRAAttackMaxVal)}" : $"{hero._bInvisibleStatus}";
                case "held":
                    return $"{hero.CannotFightingStatus()}";
                case "granted":
                    return $"{hero.GetRoleStatus().HasStatus(GrantedStatus)}";
                case "forbidden":
                    return $"{hero.IsSkillForbit(TestSkill)}";
                default:
                    return $"{hero._fMainSkillCDAddon}";
            }
        }
    }

    /// <summary>
    /// Enum.GetValues sorts by value and Equal compares in order, so a new kind needs exactly one
    /// row, at the place of its value.
    /// </summary>
    [Fact]
    public void All_kinds_are_tried() => Assert.Equal(Enum.GetValues<eStatusType>(), Kinds.Select(row => row.Data.Item1));
}
