namespace Gloamhold;

/// <summary>How one comes by a skin. What the number beside it means stands here too.</summary>
public enum SkinSource
{
    None,

    /// <summary>It waits on this layer.</summary>
    Layer,

    /// <summary>A gift at this VIP level.</summary>
    Vip,

    /// <summary>Sold in this gift box.</summary>
    GiftBox,

    SummonShop,

    /// <summary>This text tells it.</summary>
    Told,
}
