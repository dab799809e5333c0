namespace Gloamhold;

public sealed partial class SkillData
{
    /// <summary>Returns the id of the first level of a family; 0 if there is none.</summary>
    public static uint GetFirstSkillIDByGroundID(uint family)
    {
        foreach (var skill in DataManager.Instance()._arrSkillData)
            if (skill.GetSkillGroundID() == family && skill.GetSkillLevel() == 1)
                return skill._id;
        return 0;
    }

    /// <summary>Returns the highest level of a family; 0 if there is none.</summary>
    public static uint GetLastSkillLvByGroundID(uint family)
    {
        uint last = 0;
        foreach (var skill in DataManager.Instance()._arrSkillData)
            if (skill.GetSkillGroundID() == family)
                last = Math.Max(last, skill.GetSkillLevel());
        return last;
    }
}
