namespace Gloamhold;

/// <summary>The shop of the cart on a layer: six items for gems, which are gone when the hero leaves.</summary>
[Window(eUIGameWndType.eDialogLayerShop)]
public sealed class uiLayerEventShop : uiGameWnd
{
    readonly Widget _gems = null!;
    readonly ListView _lines = null!;

    ShopWare[] _wares = [];

    public override void Refresh()
    {
        _wares = [.. Hero.GetCart().Wares];
        _gems.Text = GameApplication.GetKMBTxt(Hero.GetGem());
        _lines.Count = _wares.Length;
    }

    protected override void OnLaidOut() => _lines.FillCell = (index, line) => ShowWare(line, _wares[index]);

    static void ShowWare(Widget line, ShopWare ware)
    {
        line.ShowForSale(ware.Item, ware.Left > 0, ware.Row.priceType, Hero.GetPrice(ware), () => Hero.Buy(ware)); // buys at once, without asking
        line.AskHowMany(ware);
        var (price, fullPrice) = (ware.Row.price.data, ware.Row.uPriceOrg);
        line["offset"].Active = fullPrice > price;
        line["offset/txt"].Text = uiShop.DiscountText((int)MathF.Round(100f * price / Math.Max(1, fullPrice)));
    }
}
