namespace Gloamhold;

// The cart with goods that the hero can meet on a layer.
public sealed partial class Player
{
    /// <summary>The meetings that happen only once and that the hero has already had.</summary>
    [Saved("_listlayerevent")] public readonly List<uint> _ListLayerEvent = [];

    [Saved("cart")] readonly Shop _cart = new(eShopType.eShopLayerEvent);
    [Saved("cartfilled")] uint _cartFilled = uint.MaxValue; // the number of layers that the hero had entered when the goods were chosen

    /// <summary>The cart's shop. Each layer has other goods, chosen when the shop is first opened there.</summary>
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
