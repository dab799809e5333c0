namespace Gloamhold;

/// <summary>The pages of the store.</summary>
public enum eStoreType
{
    eStoreNormal,
    eStoreSuperValue,
    eStoreGrownPlan,
    eStorePet,
    eStoreLimit,
}
