namespace Gloamhold;

/// <summary>The pages of the store.</summary>
public enum eStoreType
{
    eStoreNormal,
    eStoreSuperValue, // services such as VIP
    eStoreGrownPlan, // funds, which pay for depth
    eStorePet,

    /// <summary>Offers for a limited time.</summary>
    eStoreLimit,
}
