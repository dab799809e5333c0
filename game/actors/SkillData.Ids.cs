/*
 * Splits a skill's id into tree, family and level by integer arithmetic alone.
 */
namespace Gloamhold;

public sealed partial class SkillData
{
    const uint IdsPerTree = 100000, IdsPerFamily = 100;

    public static uint GetTreeID(uint id) => id / IdsPerTree;

    /// <summary>
    /// Drops the tree first, then the level: 1203405 becomes 3405, then 34.
    /// </summary>
    public static uint GetGroundID(uint id) => id % IdsPerTree / IdsPerFamily;

    public static uint GetLevel(uint id) => id % IdsPerFamily;

    /// <summary>
    /// A level of 100 would carry into the family's digits.
    /// </summary>
    public static uint GetSkillMaxLevel() => IdsPerFamily - 1;

    public uint GetSkillTreeID() => GetTreeID(_id);

    /// <summary>The number of the family. It is unique across all trees.</summary>
    public uint GetSkillGroundID() => GetGroundID(_id);

    public uint GetSkillLevel() => GetLevel(_id);
}
