namespace Gloamhold;

/// <summary>What a hero lacks to learn a level of a skill or talent.</summary>
public enum SkillLack
{
    Nothing,

    NoSuchLevel,

    HeroLevel,

    /// <summary>The hero has learned too few levels in the same tree.</summary>
    TreeLevels,

    /// <summary>The hero must learn another talent first.</summary>
    OtherTalent,

    /// <summary>The hero has learned the alternative to this skill, or to the skill that this talent replaces.</summary>
    Alternative,

    TalentPoints,
}
