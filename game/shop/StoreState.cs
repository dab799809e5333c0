namespace Gloamhold;

/// <summary>Whether the hero can have a store product. Products are sorted in this order.</summary>
public enum StoreState
{
    Available,

    /// <summary>The hero can have the product again in some days.</summary>
    Later,

    /// <summary>The hero must reach a deeper layer first.</summary>
    NeedsDepth,

    /// <summary>The hero has the product, and can't get it again.</summary>
    AlreadyOwned,
}
