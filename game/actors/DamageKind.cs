namespace Gloamhold;

/// <summary>The kinds of numbers over an actor. An element uses its <see cref="eRoleAttr"/> instead, and healing by a status the id of that status.</summary>
public static class DamageKind
{
    public const uint Physic = 0, Health = 1, Mana = 2, SkillOrKill = 29, Absorbed = 30, Status = 31;
}
