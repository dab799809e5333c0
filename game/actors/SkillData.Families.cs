namespace Gloamhold;

public sealed partial class SkillData
{
    /// <summary>The first level of a family, or 0.</summary>
    public static uint GetFirstSkillIDByGroundID(uint idGround)
    {
        foreach (var skill in DataManager.Instance()._arrSkillData)
            if (skill.GetSkillGroundID() == idGround && skill.GetSkillLevel() == 1)
                return skill._id;
        return 0;
    }

    /// <summary>The highest level that a family has, or 0.</summary>
    public static uint GetLastSkillLvByGroundID(uint idGround)
    {
        uint last = 0;
        foreach (var skill in DataManager.Instance()._arrSkillData)
            if (skill.GetSkillGroundID() == idGround)
                last = Math.Max(last, skill.GetSkillLevel());
        return last;
    }
}
