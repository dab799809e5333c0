/*
 * Draws the mine office from the hero's present state and passes its clicks on to the hero and his
 * mines. Refresh writes the totals, the advice and one card per mine; ShowMine picks the locked or
 * the won side of a card, and ShowWon fills the latter. The number of a mine's type ties this
 * together: it is the index into the cards and Hero.Mines, and the argument of the worker calls.
 */
namespace Gloamhold;

/// <summary>Dob's office: the state of each mine, the miners, and Dob's advice.</summary>
[Window(eUIGameWndType.eDialogMineType)]
public sealed class uiMine : uiGameWnd
{
    /// <summary>
    /// A store that needs exactly 604,800 seconds is already over the limit. Its card shows neither
    /// the countdown nor the state text, because its miners do dig.
    /// </summary>
    const double LongestCountdown = 7 * 24 * 3600; // seconds: a store that takes longer to fill shows no countdown

    readonly Widget _advice = null!, _men = null!, _waiting = null!, _hired = null!, _price = null!, _moneyTxt = null!, _gemTxt = null!;
    readonly Button _btnEmpoly = null!;
    readonly Widget[] _arrMineWnd = null!;

    public override void Refresh()
    {
        _advice.Text = GetAdvice();
        _men.Active = Hero.GetMineFieldTotal() > 0;
        _waiting.Text = Game.Texts.Format("@waitingMiners", Hero.GetMineTotalWorker());
        _hired.Text = Game.Texts.Format("@allMiners", Hero.GetEmpolyWorkerTotal(), Hero.GetMinePlaces());
        _btnEmpoly.Active = Hero.GetEmpolyWorkerTotal() < Data.GetGameConfig()._mineEmpolyWorkerMax;
        _price.ShowPrice(Resource.Gold, Hero.GetWorkerPrice());
        _moneyTxt.Text = GameApplication.GetKMBTxt(Hero.GetMoney());
        _gemTxt.Text = GameApplication.GetKMBTxt(Hero.GetGem());
        foreach (var mine in Hero.Mines)
            ShowMine(_arrMineWnd[(int)mine.Type], mine);
    }

    protected override void OnLaidOut()
    {
        foreach (var (type, card) in _arrMineWnd.Index())
        {
            ((Button)card["unlock/upgrade"]).Clicked = () => Upgrade(Hero.Mines[type]);
            ((Button)card["unlock/men/add"]).Clicked = () => SaveOrRefuse(Hero.AssignMineWorker((uint)type));
            ((Button)card["unlock/men/dec"]).Clicked = () => SaveOrRefuse(Hero.UnassignMineWoker((uint)type));
            ((Countdown)card["unlock/left"]).Ended = ((Countdown)card["unlock/busy/time"]).Ended = Windows.Changed;
        }
    }

    static void ShowMine(Widget card, Mine mine)
    {
        bool won = mine._uMineFieldAmount > 0;
        (card["icon"].Icon, card["name"].Text) = (Data.GetItemData(mine.Metal)?._icon, mine.Data?.getName() ?? "");
        (card["lock"].Active, card["unlock"].Active, card["glow"].Active) = (!won, won, mine.IsFull);
        card["icon"].Alpha = won ? 1 : .45f;
        card.Skin = won ? "card" : "carddim";
        if (won)
            ShowWon(card["unlock"], mine);
        else
        {
            card["lock/desc"].Text = mine.Data?.getDesc() ?? "";
            card["lock/where"].Text = Game.Texts.Format("@mineOnLayer", Hero.GetNextVein(mine.Type));
        }
    }

    static void ShowWon(Widget card, Mine mine)
    {
        // A price of 0 means that no upgrade can be bought now: the card then shows the running
        // upgrade, or the top mark if none runs.
        uint room = mine.GetStoreValueMax(), price = mine.GetUpgradeNeedCoin();
        // A finish time of 0 means that no upgrade runs. The store fills only with at least one
        // miner and some room left.
        bool busy = mine._uLevelUpgradeFinishTime != 0, fills = mine.GetWorker() > 0 && mine.StoreRoom > 0;
        // With 600 seconds of work and a clock 25 seconds past the minute, 575 are left. The
        // subtraction in double can drop below 0 and is then held at 0; unsigned numbers would
        // wrap.
        double left = Math.Max(0, mine.GetFullNeedSeconds() - (double)(Game.GetServerTime() % 60)); // the miners' work is counted at each full minute of the server's clock
        card["level"].Text = $"{Records.Text(1508)}{mine.Level}";
        card["output"].Text = $"+{GameApplication.GetKMBTxt(mine.GetHourly())}";
        card["store"].Text = $"{GameApplication.GetKMBTxt(mine.GetValue())} / {GameApplication.GetKMBTxt(room)}";
        // The check avoids a division by 0, and the cast keeps the fraction: 300 of 1200 gives
        // 0.25.
        card["store"].Fill = room > 0 ? mine.GetValue() / (float)room : 0;
        (card["left"].Active, card["state"].Active) = (fills && left < LongestCountdown, !fills);
        ((Countdown)card["left"]).Remaining = left;
        // A full store comes first: a full mine without miners says that it is full, since sending
        // miners wouldn't help.
        card["state"].TextId = mine.StoreRoom == 0 ? "@storeIsFull" : "@nobodyDigs";
        card["state"].TextColour = SignalColours.Bad;
        card["men/workers"].Text = $"{mine.GetWorker()}/{mine.GetMaxWorker()}";
        ((Button)card["men/dec"]).Enabled = mine.GetWorker() > 0;
        card["men/add"].Grey = !mine.HasRoomForMiner; // grey, but not disabled: a click tells the player why nobody can be added
        card["men/add/new"].Active = mine.HasRoomForMiner && Hero.GetMineTotalWorker() > 0;
        (card["upgrade"].Active, card["busy"].Active, card["top"].Active) = (price > 0, busy, price == 0 && !busy);
        card["upgrade/label"].Text = Game.Texts.Format("@roomFor", GameApplication.GetKMBTxt(mine.GetStoreValueMax(mine.Level + 1)));
        card["upgrade/price"].ShowPrice(Resource.Gold, price);
        if (busy)
            ((Countdown)card["busy/time"]).Remaining = mine._uLevelUpgradeFinishTime - (double)Game.GetServerTime();
    }

    /// <summary>
    /// The first case that fits wins, so the order sets the priority: a full store is reported even
    /// if miners are also waiting.
    /// </summary>
    static string GetAdvice()
    {
        if (Hero.GetMineFieldTotal() == 0)
            return Records.Text(1101);
        if (Hero.Mines.FirstOrDefault(static mine => mine.IsFull) is { } full)
            return Game.Texts.Format(full.CanUpdgrade() ? "@dobFull" : "@fullForGood", full.Data?.getName());
        if (Hero.GetMineTotalWorker() > 0 && Hero.Mines.Any(static mine => mine.HasRoomForMiner)) // miners wait outside the mines
            return Game.Texts["@dobSend"];
        if (Hero.GetEmpolyWorkerTotal() < Hero.GetMinePlaces())
            return Game.Texts["@dobHire"];
        if (Hero.Mines.Any(static mine => mine._uMineFieldAmount > 0 && mine.GetUpgradeNeedCoin() is > 0 and var price && price <= Hero.GetMoney()))
            return Game.Texts["@dobUpgrade"];
        return Hero.GetNextVein() is not 0 and var layer ? Game.Texts.Format("@dobDig", layer) : Game.Texts["@dobRest"];
    }

    /// <summary>
    /// Takes the answer of the assign or unassign call, and saves only if a miner really moved.
    /// </summary>
    static void SaveOrRefuse(bool moved)
    {
        if (moved)
            Data.SaveUserData();
        else
            Windows.HintText("1519", bad: true);
    }

    /// <summary>Upgrades a mine. If the hero lacks the gold, asks the player whether to pay in gems.</summary>
    void Upgrade(Mine mine)
    {
        // A positive result is an amount of gold, which is turned into the gem price of the
        // question. The second call runs only if the player agrees.
        if (mine.DoUpgrade(bOnekey: false) is > 0 and var gold)
            Windows.Of<uiTip>().ShowCommonTips(eCommonTipType.eCommonTipsOnekeyMineUpgrade, () =>
            {
                mine.DoUpgrade(bOnekey: true);
                Begin();
            }, price: Player.ValueInGems(Resource.Gold, gold));
        else
            Begin();

        // Goes by the finish time to learn whether an upgrade really began; while it is 0 there is
        // neither sound nor flash.
        void Begin()
        {
            if (mine._uLevelUpgradeFinishTime == 0)
                return;
            Game.Sound.Interface.Play("uiLearnSkill");
            _arrMineWnd[(int)mine.Type]["unlock/effect"].Flash(.6f);
        }
    }

    /// <summary>
    /// Checks the places first, so that nobody pays for a miner without a place: 8 hired for 8
    /// places ends in the hint. The price in gems is offered only when the purchase with gold
    /// fails.
    /// </summary>
    void OnClickEmpolyWorker()
    {
        if (Hero.GetEmpolyWorkerTotal() >= Hero.GetMinePlaces())
            Windows.HintText("1133", bad: true);
        else if (!Hero.BuyMineWorker(bOnekey: false))
            Windows.Of<uiTip>().ShowCommonTips(eCommonTipType.eCommonTipsOnekeyEmpolyWorker, static () => Hero.BuyMineWorker(bOnekey: true), price: Hero.GetWorkerPriceInGems());
    }

    void OnClickShowSystemExplain() => Windows.Of<uiExplanation>().ShowSystemExplain("1148", "1161");
}
