namespace Gloamhold;

/// <summary>What talents and other rights change in skills. The id of such a record is that of the skill.</summary>
public static class SkillDataRight
{
    public static bool LoadSkillDataFix(Dictionary<uint, SkillData> map) => Records.Load("@right_skill", map, row => new SkillData(row, 1));
}
