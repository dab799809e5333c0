namespace Gloamhold;

/// <summary>The pages of the store.</summary>
public enum eStoreType
{
    eStoreNormal,
    eStoreSuperValue,
    eStoreGrownPlan,
    eStorePet,

    /// <summary>Offers for a limited time.</summary>
    eStoreLimit,
}
