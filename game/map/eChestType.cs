namespace Gloamhold;

/// <summary>What a chest holds.</summary>
public enum eChestType
{
    eChestNone,
    eChestNormal,
    eChestSilver,
    eChestGold,
    eChestRMB, // jewels

    /// <summary>A curse.</summary>
    eChestStatus,

    /// <summary>A monster that sleeps in the chest.</summary>
    eChestMonster,

    /// <summary>Treasure from a friend.</summary>
    eChestSNS,
}
