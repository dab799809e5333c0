namespace Gloamhold;

/// <summary>What a number over an actor means. An element goes by its <see cref="eRoleAttr"/>, and healing by a status by the status's id.</summary>
public static class DamageKind
{
    public const uint Physic = 0, Health = 1, Mana = 2, Kill = 29, Absorbed = 30, Status = 31;
}
