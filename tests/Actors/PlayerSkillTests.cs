/*
 * Checks which skills a hero may learn, which are still worth learning, and how old saves are
 * read. The tests define small skill tables in an Arena, then drive the hero's PlayerSkill through
 * its learning methods and compare what remains learnable. A skill id reads as tree, family and
 * level: 100102 is tree 1, family 1, level 2. The points for talents come from the gift point
 * table, which a test must fill for the hero level it passes.
 */
using System.Text.Json.Nodes;
using static Gloamhold.Tests.TableRows;

namespace Gloamhold.Tests;

[Collection("game")]
public sealed class PlayerSkillTests : IDisposable
{
    readonly Arena _arena = new();

    public void Dispose() => _arena.Dispose();

    [Fact]
    public void A_skill_is_learned_when_its_conditions_hold()
    {
        _arena.DefineSkills(
            Row("skill", ("id", "100101")), Row("skill", ("id", "100102"), ("needlevel", "5")), Row("skill", ("id", "100201"), ("needskill", "100101")), Row("skill", ("id", "100301"), ("needpoints", "2")),
            Row("skill", ("id", "1000501")), Row("skill", ("id", "1000601"), ("rule", "1_1")), Row("skill", ("id", "1000701"), ("rule", "2_1000601"))); // a talent needs a level in its tree (1), or another talent (2)
        // Three points are earned at level 10 and none at level 1, so the level passed to a call
        // decides whether the talents of tree 10 are affordable.
        _arena.Data.GetGiftPointData().dicData[10] = 3;
        var skills = _arena.Hero.GetPlayerSkill();

        Assert.Equal("1 2", ListLearnable(1)); // skill 3 needs two levels in its tree, and talents need points
        Learn(1, 1);
        Assert.Equal("", ListLearnable(1)); // skill 1 excludes skill 2, and its next step needs level 5
        Learn(1, 5);
        Assert.Equal("3 5", ListLearnable(10));
        Learn(5, 10);
        Assert.Equal("3 6", ListLearnable(10));
        Learn(6, 10);
        Assert.Equal("3 7", ListLearnable(10));
        // Two of the three points are spent on talents 5 and 6, which leaves one.
        Assert.Equal((1u, 3u), (skills.GetLeaveGiftPoint(10), skills.GetActiveSkillAmount()));

        Assert.Equal((0u, 3), (skills.GetLeaveGiftPoint(1), skills.Learned.Count)); // at level 1 the hero has earned no points
        // With no points earned at level 1, both talents are taken away and only 100102 stays, so
        // at level 10 all three points are free again.
        skills.CheckPoints(1);
        Assert.Equal((3u, 102u), (skills.GetLeaveGiftPoint(10), Assert.Single(skills.Learned)._id % 1000));

        void Learn(uint family, uint level) => Assert.NotNull(skills.LearnSkillByGround(family, level));
        string ListLearnable(uint level) => string.Join(' ', Enumerable.Range(1, 7).Where(family => skills.CanLearnSkillByGroundID((uint)family, level)));
    }

    [Fact]
    public void A_replaced_skill_is_worth_learning_while_another_skill_needs_its_levels()
    {
        _arena.DefineSkills(
            Row("skill", ("id", "100101")), Row("skill", ("id", "100102")), Row("skill", ("id", "100103")), Row("skill", ("id", "100301"), ("needpoints", "2")),
            Row("skill", ("id", "1000501"), ("replaces", "1")));
        _arena.Data.GetGiftPointData().dicData[1] = 1;
        var skills = _arena.Hero.GetPlayerSkill();
        // The order matters: talent 5 replaces skill 1 after its first step, yet a second step
        // still helps to reach the two levels that skill 3 needs.
        foreach (uint family in (ReadOnlySpan<uint>)[1, 5, 1, 3])
        {
            Assert.True(family == 5 || skills.IsWorthLearning(family, 1));
            Assert.NotNull(skills.LearnSkillByGround(family, 1));
        }
        Assert.False(skills.IsWorthLearning(1, 1)); // the talent has replaced the skill, so a third step would be useless
    }

    [Fact]
    public void The_oldest_saves_are_read_too()
    {
        _arena.DefineSkills(Row("skill", ("id", "100101"), ("cooldown", "8")), Row("skill", ("id", "100201")));
        _arena.DefineStatuses(Arena.StatusRow(1, eStatusType.eStatusTypeMagicProtected), Arena.StatusRow(2, eStatusType.eStatusTypeAttrAddon));
        var (skills, statuses) = (_arena.Hero.GetPlayerSkill(), _arena.Hero.GetRoleStatus());
        // An id may be a number or a string, and id 9, which the table lacks, is dropped, so two
        // of the three entries survive.
        skills.UnpackFromJsonData(JsonNode.Parse("""{"SKA":3,"SK0":{"id":100101,"Sec":2.5},"SK1":{"id":9,"Sec":0},"SK2":{"id":"100201","Sec":"0"}}"""));
        // The second entry for status 2 adds no third status to the list.
        statuses.UnpackFromJsonData(JsonNode.Parse("""{"_statusamount":2,"_status0":{"_id":1,"_fLeaveTimeSec":5,"_nMagicProtectedVal":40},"_status1":{"_id":2},"_status2":{"_id":2}}"""));
        Assert.Equal([(100101u, 2.5f), (100201u, 0f)], skills.Learned.Select(static skill => (skill._id, skill._fCoolLeaveTimeSec)));
        Assert.Equal((2, 5f, 40L), (statuses.GetStatusAmount(), statuses.GetStatusByIdx(0)!._fLeaveTimeSec, statuses.GetStatusByIdx(0)!._nMagicProtectedVal));
    }
}
