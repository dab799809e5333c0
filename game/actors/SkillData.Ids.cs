namespace Gloamhold;

public sealed partial class SkillData
{
    const uint Tree = 100000, Family = 100;

    public static uint GetTreeID(uint id) => id / Tree;

    public static uint GetGroundID(uint id) => id % Tree / Family;

    public static uint GetLevel(uint id) => id % Family;

    public static uint GetSkillMaxLevel() => Family - 1;

    public uint GetSkillTreeID() => GetTreeID(_id);

    /// <summary>The number of the family. It is unique across all trees.</summary>
    public uint GetSkillGroundID() => GetGroundID(_id);

    public uint GetSkillLevel() => GetLevel(_id);
}
