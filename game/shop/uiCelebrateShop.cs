/*
 * Lists the celebration wares with price and stock, under a clock for the next change of goods or
 * the end of the celebration. Show opens the window and then asks the server; Refresh builds
 * everything from the data at hand and shows a message in place of the list while the shop is
 * closed. ShowWare fills the rows from _wares by index, so Refresh sets the array before the row
 * count.
 */
namespace Gloamhold;

/// <summary>The celebration shop: six offers, which change at noon and midnight.</summary>
[Window(eUIGameWndType.eDialogCelebrateShop, Layer = 10)]
public sealed class uiCelebrateShop : uiGameWnd
{
    readonly Widget _gemTxt = null!, _moneyTxt = null!, _obsidianTxt = null!, _clock = null!, _nothing = null!;
    readonly Countdown _nextTimeTxt = null!;
    readonly ListView _lines = null!;

    CelebrateWare[] _wares = [];

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", () =>
        {
            Windows.Of<uiMonsterAttack>().Samples.First().Show();
            Windows.Of<uiMonsterAttack>().Close();
            Game.SetServerTime(Data._monsterAttack!.CelebrateBegin);
            Windows.Show(this);
        }),
        ("closed", () =>
        {
            Data._monsterAttack = null;
            Windows.Show(this);
        }),
    ];

    /// <summary>Opens the window, and asks the server whether Mount Hiccup has left and the shop is open.</summary>
    public override void Show()
    {
        base.Show();
        AskServer(static (network, failed) => network.RequestMonsterAttackInfo(failed));
    }

    public override void Refresh()
    {
        bool open = Hero.CheckCelebration();
        _gemTxt.Text = GameApplication.GetKMBTxt(Hero.GetGem());
        _moneyTxt.Text = GameApplication.GetKMBTxt(Hero.GetMoney());
        _obsidianTxt.Text = GameApplication.GetKMBTxt(Hero.GetObsidian());
        _wares = open ? [.. Hero.CelebrateShop.Wares] : [];
        _lines.Count = _wares.Length;
        (_clock.Active, _nothing.Active) = (open, !open);
        // With attack data present, or without a celebration event, the text is about waiting for
        // the celebration. Otherwise the data is still missing, and the text depends on whether
        // the server is silent.
        _nothing.TextId = Data._monsterAttack is not null || Data.GetCurEvent(eEventType.eEventCelebration) is null ? "@celebrationWait" : IsServerSilent ? "@noAnswer" : "@oneMoment";
        if (!open)
            return;
        uint next = Hero.CelebrateShop._uCelebrateShopRefresh, end = Data._monsterAttack!.CelebrateEnd;
        _nextTimeTxt.Sentence = next < end ? "8050" : "@endsIn";
        _nextTimeTxt.Remaining = Math.Min(next, end) - Game.GetServerTime();
    }

    protected override void OnLaidOut()
    {
        _nextTimeTxt.Ended = Windows.Changed;
        _lines.FillCell = (index, line) => ShowWare(line, _wares[index]);
    }

    static void ShowWare(Widget line, CelebrateWare ware)
    {
        line.ShowForSale(ware.Item, ware.Left > 0, ware.Currency, ware.Price, () => Hero.Buy(ware));
        line["left"].Text = Game.Texts.Format("1251035", ware.Left);
        // Must follow ShowForSale, which writes the price that this text replaces.
        if (ware.Currency == 0)
            line["buy/price/txt"].Text = Game.Texts["1071003"];
    }
}
