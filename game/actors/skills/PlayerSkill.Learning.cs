namespace Gloamhold;

// What the hero can learn, and what he still lacks for it.
public sealed partial class PlayerSkill
{
    public const uint FirstGiftTree = 10, LastGiftTree = 13;
    public const uint Families = 10; // active skills; the families of talents have higher numbers

    /// <summary>True if the id belongs to a talent.</summary>
    public static bool IsGift(uint id) => SkillData.GetTreeID(id) is >= FirstGiftTree and <= LastGiftTree;

    /// <summary>Returns the id of the next level in a family; 0 after the highest possible one.</summary>
    public uint GetLearnSkillIDByGroundID(uint family) => GetSkillByGroundID(family) is not { } skill ? SkillData.GetFirstSkillIDByGroundID(family)
        : SkillData.GetLevel(skill._id) == SkillData.GetSkillMaxLevel() ? 0 : skill._id + 1;

    /// <summary>The number of talent points that are left.</summary>
    public uint GetLeaveGiftPoint(uint heroLevel) => (uint)Math.Max(0, DataManager.Instance().GetGiftPointData().GetTotalPoint(heroLevel) - SpentPoints);

    /// <summary>Resets the talents if more points are spent than the hero can have. That happens when an update changes the rules.</summary>
    public void CheckPoints(uint heroLevel)
    {
        if (SpentPoints > DataManager.Instance().GetGiftPointData().GetTotalPoint(heroLevel))
            ForgetAll(gifts: true);
    }

    public bool CanLearnSkillByGroundID(uint family, uint heroLevel) => FindLack(family, heroLevel) == SkillLack.Nothing;

    /// <summary>Returns what the hero lacks to learn the next level in a family.</summary>
    public SkillLack FindLack(uint family, uint heroLevel) => DataManager.Instance().GetSkillData(GetLearnSkillIDByGroundID(family)) is { } next
        ? FindLack(next, LearnedIds, heroLevel, GetLeaveGiftPoint(heroLevel)) : SkillLack.NoSuchLevel;

    /// <summary>Returns what any hero lacks to learn a level of a skill or talent.</summary>
    /// <param name="known">The ids of the skills and talents that the hero has learned, one level of each family.</param>
    public static SkillLack FindLack(SkillData next, IEnumerable<uint> known, uint heroLevel, uint talentPoints)
    {
        if (IsGift(next._id))
            return ReplacesExcludedSkill(next, known) ? SkillLack.Alternative
                : next._giftLearn is (1, var levels) && CountLevelsInTree(known, next.GetSkillTreeID()) < levels ? SkillLack.TreeLevels
                : next._giftLearn is (2, var other) && GetFamilyLevel(known, SkillData.GetGroundID(other)) < SkillData.GetLevel(other) ? SkillLack.OtherTalent
                : talentPoints == 0 ? SkillLack.TalentPoints : SkillLack.Nothing;
        return next._idLearnNoSkill != 0 && GetFamilyLevel(known, SkillData.GetGroundID(next._idLearnNoSkill)) > 0 ? SkillLack.Alternative
            : heroLevel < next._uLearnLimitLevel ? SkillLack.HeroLevel
            : CountLevelsInTree(known, next.GetSkillTreeID()) < next._uLearnPrePoints ? SkillLack.TreeLevels : SkillLack.Nothing;
    }

    /// <summary>True if there is a skill level that the hero can learn and that is useful.</summary>
    public bool HasSkillToLearn(uint heroLevel)
    {
        for (uint family = 1; family <= Families; family++)
            if (IsWorthLearning(family, heroLevel))
                return true;
        return false;
    }

    /// <summary>True if the hero can learn the next level and benefits from it. If a talent replaces the skill, more levels only help to unlock other skills.</summary>
    public bool IsWorthLearning(uint family, uint heroLevel) =>
        CanLearnSkillByGroundID(family, heroLevel) && (GetSkillByGroundID(family) is null || GetNewSkill(family) is null || NeedsTreeLevels(heroLevel));

    bool NeedsTreeLevels(uint heroLevel)
    {
        for (uint family = 1; family <= Families; family++)
            if (FindLack(family, heroLevel) == SkillLack.TreeLevels)
                return true;
        return false;
    }

    /// <summary>True if the hero has a talent point and can spend it.</summary>
    public bool HasTalentToLearn(uint heroLevel)
    {
        if (GetLeaveGiftPoint(heroLevel) == 0)
            return false;
        for (uint tree = FirstGiftTree; tree <= LastGiftTree; tree++)
            if (HasTalentToLearn(heroLevel, tree))
                return true;
        return false;
    }

    public bool HasTalentToLearn(uint heroLevel, uint tree) => TalentsOf(tree).Any(talent => CanLearnSkillByGroundID(talent.GetSkillGroundID(), heroLevel));

    /// <summary>Returns the first level of each talent in a tree.</summary>
    public static IEnumerable<SkillData> TalentsOf(uint tree) => DataManager.Instance()._arrSkillData.Where(skill => skill.GetSkillTreeID() == tree && skill.GetSkillLevel() == 1);

    /// <summary>Returns the skill that the hero has learned instead of this family; null if there is none.</summary>
    public Skill? GetLearnedAlternative(uint family) => GetAlternativeFamily(family) is not 0 and var other ? GetSkillByGroundID(other) : null;

    /// <summary>Learns the next level in a family. Returns null if the hero lacks something.</summary>
    public Skill? LearnSkillByGround(uint family, uint heroLevel)
    {
        if (!CanLearnSkillByGroundID(family, heroLevel))
            return null;
        uint id = GetLearnSkillIDByGroundID(family);
        DeleteSkillByGround(family);
        return LearnSkill(id);
    }

    public uint CountLevelsInTree(uint tree) => CountLevelsInTree(LearnedIds, tree);

    long SpentPoints => _arrSkillList.Sum(static skill => IsGift(skill._id) ? SkillData.GetLevel(skill._id) : 0);

    IEnumerable<uint> LearnedIds => _arrSkillList.Select(static skill => skill._id);

    static uint CountLevelsInTree(IEnumerable<uint> known, uint tree) => (uint)known.Sum(skill => SkillData.GetTreeID(skill) == tree ? SkillData.GetLevel(skill) : 0);

    static uint GetFamilyLevel(IEnumerable<uint> known, uint family) => SkillData.GetLevel(known.FirstOrDefault(skill => SkillData.GetGroundID(skill) == family));

    /// <summary>True if the talent replaces a skill that the hero can't learn any more, because he has learned the alternative.</summary>
    static bool ReplacesExcludedSkill(SkillData talent, IEnumerable<uint> known) => talent._giftReplaceSkillID is not 0 and var family && GetFamilyLevel(known, family) == 0
        && GetAlternativeFamily(family) is not 0 and var rival && GetFamilyLevel(known, rival) > 0;

    /// <summary>Returns the family that a hero can't learn together with this one; 0 if there is none.</summary>
    static uint GetAlternativeFamily(uint family) =>
        DataManager.Instance().GetSkillData(SkillData.GetFirstSkillIDByGroundID(family)) is { _idLearnNoSkill: not 0 and var other } ? SkillData.GetGroundID(other) : 0;
}
