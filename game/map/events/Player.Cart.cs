namespace Gloamhold;

// What lies on the cart that he may meet on a layer.
public sealed partial class Player
{
    /// <summary>What may happen on this layer.</summary>
    [Saved("_listlayerevent")] public readonly List<uint> _ListLayerEvent = [];

    [Saved("cart")] readonly Shop _cart = new(eShopType.eShopLayerEvent);
    [Saved("cartfilled")] uint _cartFilled = uint.MaxValue; // how many layers he had entered by then

    /// <summary>Each layer has other goods, chosen when he first looks at them.</summary>
    public Shop GetCart()
    {
        if (_cartFilled != _uEnterLevelTimes.data)
        {
            _cartFilled = _uEnterLevelTimes.data;
            _cart.RefreshShop(GameApplication.Instance.GetGameMap()?.Layer ?? GetMaxMapLev());
        }
        return _cart;
    }
}
