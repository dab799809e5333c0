/*
 * Sells from three shelves, where the toggle that is on decides which of the hero's shops is read.
 * Refresh copies the wares of that shop into an array, and the list lines are filled from it by
 * index. A change of shelf and the end of the restock countdown both go through Windows.Changed
 * instead of drawing anything themselves. Purchases and paid restocks are first put to the player
 * in uiTip, which gets the hero's method as its callback.
 */
namespace Gloamhold;

/// <summary>The merchant and his shelves: for gold, for gems, and for gear.</summary>
[Window(eUIGameWndType.eDialogShopType)]
public sealed class uiShop : uiGameWnd
{
    readonly Widget _gems = null!, _money = null!, _obsidian = null!, _obsidianFrom = null!, _times = null!;
    readonly Countdown _next = null!;
    readonly Button _fresh = null!;
    readonly ListView _lines = null!;
    readonly Toggle[] _shelves = null!; // gold, gems, gear

    ShopWare[] _wares = [];

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", () => ShowShelf(0)),
        ("gems", () => ShowShelf(1)),
        ("rarities", () => ShowShelf(2)),
    ];

    /// <summary>
    /// FindIndex gives -1 if no toggle is on, which ends in the default case like index 0: the gold
    /// shop.
    /// </summary>
    Shop Shelf => Array.FindIndex(_shelves, static shelf => shelf.On) switch { 1 => Hero.GetGemShop(), 2 => Hero.GetEquipShop(), _ => Hero.GetMoneyShop() };

    /// <summary>
    /// The second part must be "SubWnd" and the third a shelf number, so "1" opens the gems. A
    /// number outside the toggles or a text that is no number is ignored.
    /// </summary>
    public override void OnHrefAnalysis(string[] param)
    {
        if (param is [_, "SubWnd", var shelf, ..] && int.TryParse(shelf, out int number) && number >= 0 && number < _shelves.Length)
            ShowShelf(number);
    }

    /// <summary>Closes the shop. The next visit begins with the gold shelf.</summary>
    public override void Hide()
    {
        base.Hide();
        _shelves[0].On = true;
    }

    public override void Refresh()
    {
        // Comes before all reads, so that the counts, the countdown and the wares below show the
        // shops as they are after this check.
        Hero.CheckShopReflash();
        _gems.Text = GameApplication.GetKMBTxt(Hero.GetGem());
        _money.Text = GameApplication.GetKMBTxt(Hero.GetMoney());
        _obsidian.Text = GameApplication.GetKMBTxt(Hero.GetObsidian());
        // Free restocks are used up first, so their number is shown while there are any, and the
        // price stays hidden. Only at 0 does the text change to the restocks left for gems.
        _times.Text = Hero._nFreeShopFreetime.data > 0 ? Game.Texts.Format("1283", Hero._nFreeShopFreetime.data) : Game.Texts.Format("1694", Hero.RestocksLeft);
        _fresh["price"].Active = Hero._nFreeShopFreetime.data == 0;
        _fresh["price"].ShowPrice(Resource.Gems, Player.RestockPrice);
        _next.Remaining = Shelf._nextFlashTime - Game.GetServerTime();
        // Once true it stays true, as the visit is only added with "or".
        Hero.HasSeenGemShop |= _shelves[1].On;
        _shelves[1]["new"].Active = Hero.HasShopGift;
        // The array is replaced before the count is set, because the lines look up their ware in
        // it by index.
        _wares = [.. Shelf.Wares];
        _lines.Count = _wares.Length;
        _obsidianFrom.Active = _shelves[2].On;
    }

    protected override void OnLaidOut()
    {
        _next.Ended = Windows.Changed;
        _lines.FillCell = (index, line) => ShowWare(line, _wares[index]);
        foreach (var shelf in _shelves)
            shelf.Changed = static _ => Windows.Changed();
    }

    void ShowShelf(int shelf)
    {
        _shelves[shelf].On = true;
        Windows.Show(this);
    }

    /// <summary>Returns the text for a discount or surcharge. Chinese gives the price in tenths, other languages the difference in percent.</summary>
    internal static string DiscountText(int percent) => Game.Texts.Format("8070", Game.Texts.Language is Language.Simplified or Language.Traditional ? percent / 10f : $"{percent - 100:+0;-0}");

    void ShowWare(Widget line, ShopWare ware)
    {
        line.ShowForSale(ware.Item, ware.Left > 0, ware.Row.priceType, Hero.GetPrice(ware), () => Buy(ware));
        bool filmed = ware == Hero.WareForVideo;
        (line["film"].Active, line["buy"].Active) = (filmed, !filmed); // a ware that comes with a film can't be bought
        line["film/txt"].Text = Game.Texts.Format("1283", Hero._nShopGetItemNum.data);
        line.AskHowMany(ware);
        // 100 percent is the normal price and hides the mark. For 80, DiscountText passes 8 to the
        // Chinese sentence and -20 to the others; for 120 it passes 12 and +20.
        line["offset"].Active = ware.Percent != 100;
        line["offset/txt"].Text = DiscountText(ware.Percent);
    }

    /// <summary>
    /// Nothing is bought yet: the hero's Buy runs only as the callback of the question.
    /// </summary>
    static void Buy(ShopWare ware) => Windows.Of<uiTip>().AskToBuy(new(ware.Item._idData, (int)ware.Count), ware.Row.priceType, Hero.GetPrice(ware), () => Hero.Buy(ware));

    void OnClickFilm()
    {
        // The ware is held in a local variable, so the film pays out the one offered at the click
        // even if WareForVideo changes meanwhile.
        if (Hero.WareForVideo is { } ware)
            Windows.Of<uiVideo>().Watch(() =>
            {
                Hero.TakeWareForVideo(ware);
                Game.Sound.Interface.Play("gem");
            });
    }

    void OnClickReflash()
    {
        // A free restock ends the method at once, so the limit and the price matter only when none
        // was available.
        if (Hero.RestockForFree())
            return;
        if (Hero.RestocksLeft < 1)
        {
            Windows.HintText("1693", bad: true);
            return;
        }
        Windows.Of<uiTip>().Ask(TipLook.All[eCommonTipType.eCommonTipsReflashMoneyShop].WithFilmsLeft(Hero.VideosForShops), Hero.BuyRestock, price: Player.RestockPrice);
        // Adds the film as another way to pay to the question that the line before has put into
        // the same window.
        Windows.Of<uiTip>().OfferFilm("80025", Hero.VideosForShops, Hero.RestockForVideo);
    }
}
