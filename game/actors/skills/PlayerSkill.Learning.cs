namespace Gloamhold;

// What he may learn, and what he lacks for it.
public sealed partial class PlayerSkill
{
    public const uint FirstGiftTree = 10, LastGiftTree = 13;
    public const uint Families = 10; // of the skills that are cast; those of talents follow

    /// <summary>It is a talent.</summary>
    public static bool IsGift(uint id) => SkillData.GetTreeID(id) is >= FirstGiftTree and <= LastGiftTree;

    /// <summary>The next step of a family, or 0 if there is none.</summary>
    public uint GetLearnSkillIDByGroundID(uint idGround) => GetSkillByGroundID(idGround) is not { } skill ? SkillData.GetFirstSkillIDByGroundID(idGround)
        : SkillData.GetLevel(skill._id) == SkillData.GetSkillMaxLevel() ? 0 : skill._id + 1;

    /// <summary>Talent points that are left.</summary>
    public uint GetLeaveGiftPoint(uint lv) => (uint)Math.Max(0, DataManager.Instance().GetGiftPointData().GetTotalPoint(lv) - SpentPoints);

    /// <summary>Who has spent more points than he may, because the rules have changed, begins anew.</summary>
    public void CheckPoints(uint lv)
    {
        if (SpentPoints > DataManager.Instance().GetGiftPointData().GetTotalPoint(lv))
            ForgetAll(gifts: true);
    }

    public bool CanLearnSkillByGroundID(uint idGround, uint lv) => FindLack(idGround, lv) == SkillLack.Nothing;

    /// <summary>What he lacks who wants to learn the next step of a family.</summary>
    public SkillLack FindLack(uint family, uint level) => DataManager.Instance().GetSkillData(GetLearnSkillIDByGroundID(family)) is { } next
        ? FindLack(next, Known, level, GetLeaveGiftPoint(level)) : SkillLack.Step;

    /// <summary>The same for anybody.</summary>
    /// <param name="known">The ids of what he has learned: the last step of each family.</param>
    /// <param name="points">Talent points that he has left.</param>
    public static SkillLack FindLack(SkillData step, IEnumerable<uint> known, uint level, uint points)
    {
        if (IsGift(step._id))
            return IsInVain(step, known) ? SkillLack.Choice
                : step._giftLearn is (1, var steps) && LevelsOf(known, step.GetSkillTreeID()) < steps ? SkillLack.Tree
                : step._giftLearn is (2, var other) && LevelOf(known, SkillData.GetGroundID(other)) < SkillData.GetLevel(other) ? SkillLack.Other
                : points == 0 ? SkillLack.Points : SkillLack.Nothing;
        return step._idLearnNoSkill != 0 && LevelOf(known, SkillData.GetGroundID(step._idLearnNoSkill)) > 0 ? SkillLack.Choice
            : level < step._uLearnLimitLevel ? SkillLack.Level
            : LevelsOf(known, step.GetSkillTreeID()) < step._uLearnPrePoints ? SkillLack.Tree : SkillLack.Nothing;
    }

    /// <summary>There is a skill that he is ready for.</summary>
    public bool HasSkillToLearn(uint level)
    {
        for (uint family = 1; family <= Families; family++)
            if (IsReadyFor(family, level))
                return true;
        return false;
    }

    /// <summary>He may learn the next step of a skill, and it is good for something: if a talent stands in for the skill, another one may wait for his steps.</summary>
    public bool IsReadyFor(uint family, uint level) =>
        CanLearnSkillByGroundID(family, level) && (GetSkillByGroundID(family) is null || GetNewSkill(family) is null || WaitsForSteps(level));

    bool WaitsForSteps(uint level)
    {
        for (uint family = 1; family <= Families; family++)
            if (FindLack(family, level) == SkillLack.Tree)
                return true;
        return false;
    }

    /// <summary>He has a point, and something to give it to.</summary>
    public bool HasTalentToLearn(uint level)
    {
        if (GetLeaveGiftPoint(level) == 0)
            return false;
        for (uint tree = FirstGiftTree; tree <= LastGiftTree; tree++)
            if (HasTalentToLearn(level, tree))
                return true;
        return false;
    }

    /// <inheritdoc cref="HasTalentToLearn(uint)"/>
    public bool HasTalentToLearn(uint level, uint tree) => TalentsOf(tree).Any(talent => CanLearnSkillByGroundID(talent.GetSkillGroundID(), level));

    /// <summary>The first steps of all talents in a tree.</summary>
    public static IEnumerable<SkillData> TalentsOf(uint tree) => DataManager.Instance()._arrSkillData.Where(skill => skill.GetSkillTreeID() == tree && skill.GetSkillLevel() == 1);

    /// <summary>Of two such skills he can know only one: the one that he knows in place of a family.</summary>
    public Skill? Rival(uint family) => RivalOf(family) is not 0 and var other ? GetSkillByGroundID(other) : null;

    /// <summary>Learns the next step of a family, if that may be.</summary>
    public Skill? LearnSkillByGround(uint idGround, uint lv)
    {
        if (!CanLearnSkillByGroundID(idGround, lv))
            return null;
        uint id = GetLearnSkillIDByGroundID(idGround);
        DeleteSkillByGround(idGround);
        return LearnSkill(id);
    }

    /// <summary>All steps that he has learned in a tree.</summary>
    public uint LevelsOf(uint tree) => LevelsOf(Known, tree);

    long SpentPoints => _arrSkillList.Sum(static skill => IsGift(skill._id) ? SkillData.GetLevel(skill._id) : 0);

    IEnumerable<uint> Known => _arrSkillList.Select(static skill => skill._id);

    static uint LevelsOf(IEnumerable<uint> known, uint tree) => (uint)known.Sum(skill => SkillData.GetTreeID(skill) == tree ? SkillData.GetLevel(skill) : 0);

    static uint LevelOf(IEnumerable<uint> known, uint family) => SkillData.GetLevel(known.FirstOrDefault(skill => SkillData.GetGroundID(skill) == family));

    /// <summary>It would stand in for a skill in whose place he has learned another one.</summary>
    static bool IsInVain(SkillData talent, IEnumerable<uint> known) => talent._giftReplaceSkillID is not 0 and var family && LevelOf(known, family) == 0
        && RivalOf(family) is not 0 and var rival && LevelOf(known, rival) > 0;

    /// <summary>The family that nobody can learn beside this one; 0 if there is none.</summary>
    static uint RivalOf(uint family) =>
        DataManager.Instance().GetSkillData(SkillData.GetFirstSkillIDByGroundID(family)) is { _idLearnNoSkill: not 0 and var other } ? SkillData.GetGroundID(other) : 0;
}
