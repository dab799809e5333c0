using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>A cart in the dark: six things, for gems, and only on this layer.</summary>
[Window(eUIGameWndType.eDialogLayerShop)]
public sealed class uiLayerEventShop : uiGameWnd
{
    const uint Short = 0xFF7A6A;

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
        ((Slot)line["slot"]).Offer(ware.Item);
        line["title"].Text = ware.Item._itemData!.getName();
        line["title"].TextColour = Item.GetItemColorLevColor(ware.Item.GetItemColorLev());
        line["Count"].Text = ware.IsEndless ? "" : $"×{ware.Left}";
        bool any = ware.Left > 0;
        var buy = (Button)line["buy"];
        (buy.Enabled, buy["price"].Active, buy["soldout"].Active) = (any, any, !any);
        long price = Hero.GetPrice(ware);
        (buy["price"].Children[0] as Widget)!.Icon = Data.GetItemData(ware.Row.priceType)?._icon;
        buy["price/txt"].Text = GameApplication.GetKMBTxt(price);
        buy["price/txt"].TextColour = Hero.GetItemAmount(ware.Row.priceType) < price ? Colour.Of(Short) : null;
        buy.Clicked = () =>
        {
            if (Hero.Buy(ware))
                Game.Sound.Interface.Play("gem");
        };
    }
}
