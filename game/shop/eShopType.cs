namespace Gloamhold;

/// <summary>The merchant's shelves, and who else has such goods.</summary>
public enum eShopType
{
    eShopTypeGem,
    eShopTypeMoney,
    eShopTypeGemEquip,
    eShopLayerEvent,

    /// <summary>Goods for obsidian, which lie on the shelf for gear.</summary>
    eShopUseObsidain,
}
