namespace Gloamhold;

/// <summary>What a number over an actor stands for. Damage by an element has its <see cref="eRoleAttr"/> instead, and healing by a status has the id of the status.</summary>
public static class DamageKind
{
    public const uint Physic = 0, Health = 1, Mana = 2, SkillOrKill = 29, Absorbed = 30, Status = 31;
}
