namespace Gloamhold;

/// <summary>The pages of the store.</summary>
public enum eStoreType
{
    eStoreNormal,
    eStoreSuperValue,
    eStoreGrownPlan,
    eStorePet,

    /// <summary>What is offered for a while only.</summary>
    eStoreLimit,
}
