namespace Gloamhold;

/// <summary>What a chest holds.</summary>
public enum eChestType
{
    eChestNone,
    eChestNormal,
    eChestSilver,
    eChestGold,
    eChestRMB,

    /// <summary>A curse.</summary>
    eChestStatus,

    /// <summary>Somebody who was asleep in it.</summary>
    eChestMonster,

    /// <summary>A friend left it.</summary>
    eChestSNS,
}
