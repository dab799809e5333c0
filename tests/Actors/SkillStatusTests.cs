/*
 * Checks how the cells of the skill and status tables become data, and how the change rows of
 * advantages alter it. Each test writes a few rows, has them read by the game's own loaders and
 * compares the fields, mostly as one line of text. The two tests about changes apply a row to a
 * copy and then look at the original as well, because the table data serves all owners and must
 * stay as it was loaded.
 */
using static Gloamhold.Tests.TableRows;

namespace Gloamhold.Tests;

/// <summary>
/// xUnit runs the tests of one collection one after another. That matters here, since the lookups
/// by family are static and answer from the rows loaded last.
/// </summary>
[Collection("game")]
public sealed class SkillStatusTests : IDisposable
{
    readonly BareGame _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void The_cells_of_a_skill_give_the_strength_of_its_barrier()
    {
        // A single number means kind 1 with that percentage, so "25" gives .25 of magic. With two
        // numbers the first is the kind, and an empty cell gives no barrier.
        var skills = _game.Read<SkillData>(SkillData.Load, "@skill", Row("skill", ("id", "1"), ("barrier", "25")), Row("skill", ("id", "2"), ("barrier", "3;50")), Row("skill", ("id", "3"), ("barrier", "")));
        Assert.Equal([(1u, .25f), (3u, .5f), (0u, 0f)], skills.Select(skill => (skill._uMagicProtectedByWhat, skill._fMagicProtectedByPercent))); // 1 is a share of magic, 3 of maximum health
    }

    [Fact]
    public void Families_of_skills_know_their_first_and_last_level()
    {
        // 1300502 is split by its decimal digits: the last two are the level 2, the next three the
        // family 5, and the rest the tree 13.
        Assert.Equal((13u, 5u, 2u), (SkillData.GetTreeID(1300502), SkillData.GetGroundID(1300502), SkillData.GetLevel(1300502)));
        // The rows are out of order and have gaps, so the first and last level can't simply be
        // taken from their position.
        _game.Put("@skill", ["head", .. ((string[])["1300502", "1300501", "1300507", "602"]).Select(id => Row("skill", ("id", id)))]);
        Assert.True(SkillData.Load(_game.Data._arrSkillData));
        // Only a row of level 1 counts as the first. Family 6 has just level 2, and family 7 has
        // no row, so both give 0.
        Assert.Equal((1300501u, 0u, 0u), (SkillData.GetFirstSkillIDByGroundID(5), SkillData.GetFirstSkillIDByGroundID(6), SkillData.GetFirstSkillIDByGroundID(7)));
        // The last level is the highest one present, even if levels 3 to 6 are missing.
        Assert.Equal((7u, 2u, 0u), (SkillData.GetLastSkillLvByGroundID(5), SkillData.GetLastSkillLvByGroundID(6), SkillData.GetLastSkillLvByGroundID(7)));
    }

    [Fact]
    public void An_advantage_changes_a_copy_of_a_skill()
    {
        var skill = Assert.Single(_game.Read<SkillData>(SkillData.Load, "@skill",
            Row("skill", ("id", "101"), ("cooldown", "8"), ("attack", "150"), ("selfstatus", "1001;1002_3"), ("follow", "205;206"))));
        // The changes are looked up by their key, not by their position or the id of the skill.
        var fix = _game.Read<SkillData>(SkillData.LoadChanges, "@right_skill",
            Row("right_skill", ("key", "9"), ("id", "101"), ("cooldown", "-2"), ("attack", "50"), ("selfstatus", "1002;1003"), ("follow", "")))[9];
        var better = skill.Copy();
        better.ApplyChanges(fix);
        // Applied twice, numbers add up: 8 - 2 - 2 = 4 seconds and 1.5 + .5 + .5 = 2.5. Counts are
        // replaced instead, so 1002 falls from 3 to 1 and stays there. The empty cell takes away
        // the skills that follow.
        better.ApplyChanges(fix);
        Assert.Equal("4 2.5 1001:1 1002:1 1003:1, 0 follow", Describe(better));
        // The original still has 3 copies of 1002, which would fail if the copy shared its
        // dictionary.
        Assert.Equal("8 1.5 1001:1 1002:3, 2 follow", Describe(skill));

        static string Describe(SkillData data) => $"{data._fCoolTimeSecond} {data._fAttackAddonPercent} {DescribeCounts(data._idSelfStatus)}, {data._skillPlus.Length} follow";
    }

    [Fact]
    public void The_kind_of_a_status_decides_how_its_cells_are_read()
    {
        (string Kind, string Effect, string Told)[] cases =
        [
            ("17_201_202", "1205", "after 3 of 201 202: 1205"),
            ("16_201", "1205;1206", "after 3 of all: 1205;1206"),
            ("15", "1205", "every 3 s: with 1205"),
            ("0", ".5", "every 3 s: 0.5"),
        ];
        // The period is a number of casts for kinds 16 and 17 and a number of seconds for the
        // other two. Kind 17 limits the casts to the skills listed after it, and kind 16 ignores
        // such a list.
        var statuses = _game.Read<StatusData>(StatusData.LoadStatusData, "@status",
            [.. cases.Select(one => Row("status", ("id", "1"), ("kind", one.Kind), ("period", "3"), ("effectdata", one.Effect)))]);
        // A trigger interval above 0 marks the kinds that count casts, which keep their effect as
        // text. Otherwise the effect is an id if that is set, or else a fraction.
        Assert.Equal(cases.Select(one => one.Told), statuses.Select(status => status._triggerInterval > 0
            ? $"after {status._triggerInterval} of {(status._triggerSkill.Length > 0 ? string.Join(' ', status._triggerSkill) : "all")}: {status._strEffectData}"
            : $"every {status._nEffectLoopSecond} s: {(status._uEffectData > 0 ? $"with {status._uEffectData}" : status._fEffectData)}"));
    }

    [Fact]
    public void An_advantage_changes_a_copy_of_a_status()
    {
        var status = Assert.Single(_game.Read<StatusData>(StatusData.LoadStatusData, "@status", Row("status", ("id", "1"), ("ends2", "1"), ("ends8", "1"), ("seconds", "5"), ("effectdata", ".1"),
            ("groups", "3"), ("clears", "3;5_2"), ("finish", "3_1205"), ("broken", "3"), ("gain.min", "7"), ("elementrate1", ".5"), ("missing", ".1;.05"))));
        var fix = _game.Read<StatusData>(StatusData.LoadChanges, "@right_status", Row("right_status", ("key", "9"), ("id", "1"), ("seconds", "2"), ("effectdata", ".1"),
            ("groups", ""), ("clears", "5_4"), ("gain.min", "3"), ("elementrate1", ".25"), ("missing", ".1;.05")))[9];
        Assert.Equal(eStatusRemoveCondition.eSRCLeaveFight | eStatusRemoveCondition.eSRCReturnCity, status._uRemoveConditionFlag);
        // "3_1205" is split into the number 3 and the text 1205. The other cell lacks the second
        // part, so it sets neither field.
        Assert.Equal((3u, "1205", 0u, ""), (status._uNatureFihish, status._strNatrueFinish, status._uUnnatureFihish, status._strUnnatrueFinish));

        var longer = status.Copy();
        // Numbers are added: 5 + 2 = 7 seconds, 7 + 3 = 10 and .5 + .25 = .75. The empty group
        // cell leaves group 3, and the count of group 5 becomes 4 instead of growing to 6.
        longer.ApplyChanges(fix);
        Assert.Equal("7 0.2 3 3:1 5:4 10 0.75 (0.2, 0.1)", Describe(longer));
        Assert.Equal("5 0.1 3 3:1 5:2 7 0.5 (0.1, 0.05)", Describe(status));

        static string Describe(StatusData data) => $"{data._uContinueSecond} {data._fEffectData} {data._uGroup[0]} {DescribeCounts(data._szClearGroup)} "
            + $"{data._attr._arrAttrVal[0]} {data._elementDamageAddonRate[0]} {data._hpPerToDamPer}";
    }

    /// <summary>
    /// Writes id:count in the order in which the dictionary yields its entries, so the expected
    /// texts name the original entries before those that a change added.
    /// </summary>
    static string DescribeCounts(Dictionary<uint, int> counts) => string.Join(' ', counts.Select(entry => $"{entry.Key}:{entry.Value}"));
}
