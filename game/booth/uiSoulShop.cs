/*
 * Lists the wares for sale and the hero's two balances. Refresh copies the current wares into
 * _wares and sets the number of lines; the FillCell handler from OnLaidOut turns an index into a
 * line, whose button leads to Buy.
 */
namespace Gloamhold;

/// <summary>The shop of the summoning page, where the hero pays with soul gems and soul beads.</summary>
public sealed class uiSoulShop : uiGameWnd
{
    readonly Widget _beads = null!, _gems = null!;
    readonly ListView _lines = null!;

    CallShopData[] _wares = [];

    public override int Floor => 1;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", () =>
        {
            Hero.GetReward(Resource.SoulGems, 120, "sample", shows: false);
            Windows.Show(this);
        }),
    ];

    public override void Refresh()
    {
        _beads.Text = GameApplication.GetKMBTxt(Hero.GetSoulBead());
        _gems.Text = GameApplication.GetKMBTxt(Hero.GetSoulGem());
        // Replaced before the count is set, since FillCell looks its ware up in this array by
        // index.
        _wares = [.. Hero.GetSoulShopWares()];
        _lines.Count = _wares.Length;
    }

    protected override void OnLaidOut() => _lines.FillCell = (index, line) =>
    {
        var ware = _wares[index];
        line.Get<Slot>("slot").Show(ware._itemID, ware._count.data);
        line["about/title"].Text = Data.GetItemData(ware._itemID)?.getPreTitleAndName() ?? "";
        line["about/left"].Active = ware._buyTimes > 0;
        line["about/left"].Text = Game.Texts.Format("1239", Hero.GetSoulShopWaresLeft(ware));
        var buy = line.Get<Button>("buy");
        buy["price"].ShowPrice(ware._idExchange, ware._countExchange.data);
        // Captures the ware and not the index, so the button still buys what its line shows after
        // _wares has been replaced.
        buy.Clicked = () => Buy(ware);
    };

    static void Buy(CallShopData ware)
    {
        if (Hero.BuyCallWare(ware))
            Windows.Of<uiGetTips>().ShowRewards([new(ware._itemID, ware._count.data)]);
    }
}
