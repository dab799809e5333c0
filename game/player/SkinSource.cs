namespace Gloamhold;

/// <summary>How the hero gets a skin. Each source gives the number beside it another meaning.</summary>
public enum SkinSource
{
    None,

    /// <summary>Waits on a layer. The number is the layer.</summary>
    Layer,

    /// <summary>A gift for a VIP level. The number is the level.</summary>
    Vip,

    /// <summary>Sold in a gift box. The number is the id of the box.</summary>
    GiftBox,

    SummonShop,

    /// <summary>Only described. The number is the id of the text.</summary>
    DescribedByText,
}
