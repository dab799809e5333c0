namespace Gloamhold;

/// <summary>The shelf or other place where a ware is sold.</summary>
public enum eShopType
{
    eShopTypeGem,
    eShopTypeMoney,
    eShopTypeGemEquip,
    eShopLayerEvent,

    /// <summary>Goods for obsidian, which lie on the shelf for gear.</summary>
    eShopUseObsidain,
}
