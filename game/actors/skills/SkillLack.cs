namespace Gloamhold;

/// <summary>What somebody lacks who wants to learn a step of a skill or talent.</summary>
public enum SkillLack
{
    Nothing,

    /// <summary>There is no such step.</summary>
    Step,

    /// <summary>He is too young.</summary>
    Level,

    /// <summary>He has learned too few steps in its tree.</summary>
    Tree,

    /// <summary>Another one comes first.</summary>
    Other,

    /// <summary>He has chosen another skill in its place, or in the place of the one that it would become.</summary>
    Choice,

    /// <summary>He has no talent point left.</summary>
    Points,
}
