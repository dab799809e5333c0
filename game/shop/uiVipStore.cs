/*
 * Draws four kinds of page from one set of widgets, with the tab that is on as the page and the
 * toggle that is on as the shelf. ShowPage sets both and opens the window; Refresh reads them
 * back, decides which parts are visible, and collects the products in _goods, from which FillBox
 * draws each cell. The page for funds replaces the product list with the steps of the chosen fund.
 * Purchases go to Game.IAPBuy or, for custom boxes, to uiCustomBox. Tabs, shelves and fund toggles
 * are matched to enum values by position, so their order matters.
 */
using static Gloamhold.eEventType;
using static Gloamhold.eGiftPackeType;
using static Gloamhold.eStoreType;

namespace Gloamhold;

/// <summary>The VIP store, with packs, services, funds that pay for depth, and pets. Nothing in it costs money.</summary>
[Window(eUIGameWndType.eDialogLayerVipStore, Layer = 1)]
public sealed partial class uiVipStore : uiGameWnd
{
    const float ListHeight = 836, ListHeightBelowShelves = 770, ListHeightBelowGifts = 730;
    /// <summary>
    /// Index in _shelves. This shelf is filled from the hero's offers, not by a pack type as the
    /// others are.
    /// </summary>
    const int LimitedOffersShelf = 4;

    /// <summary>
    /// Must keep the order of the toggles in _funds, because FundKind and ShowFund pair the two by
    /// position.
    /// </summary>
    static readonly eEventType[] _fundKinds = [eEventNewPlayer, eEventLifeLong];

    readonly Widget _gemTxt = null!, _moneyTxt = null!, _PetFoodTxt = null!, _PetBallTxt = null!, _level = null!;
    readonly Widget _shelfLine = null!, _today = null!, _gifts = null!, _none = null!, _storeTips = null!;
    readonly Widget _fund = null!, _fundIcon = null!, _fundText = null!, _fundDepth = null!;
    readonly ProgressBar _points = null!;
    readonly Toggle[] _shelves = null!, _funds = null!;
    readonly Button _fundTake = null!, _takeToday = null!;
    readonly ListView _boxes = null!, _steps = null!;
    readonly Tab[] _tabs = null!;

    (GiftBoxData Box, uint Ends)[] _goods = [];
    int _floor; // windows with a higher floor lie above the others

    public override int Floor => _floor;

    /// <summary>Opens the shelf with gems, above the window in which gems are missing.</summary>
    public void ShowGems()
    {
        // Takes the floor of the last open dialog other than uiTip, or 0 if there is none. It is
        // set before the page opens, and Hide puts it back to 0.
        _floor = Windows.Open.LastOrDefault(static window => window is { IsDialog: true } and not uiTip)?.Floor ?? 0;
        ShowPage(eStoreNormal, eGiftDiamond);
    }

    public void ShowBox(GiftBoxData box)
    {
        ShowPage(box._uGiftType, box._uSubGiftType);
        // Searches the goods of the page just chosen. A box that isn't among them gives -1, which
        // becomes 0, the top of the list.
        _boxes.ScrollTo(Math.Max(0, Array.FindIndex(_goods, goods => goods.Box == box)));
    }

    public override void OnHrefAnalysis(string[] param)
    {
        // The third part is the index of a tab, so "0" opens the page with shelves. Anything
        // outside the tabs is ignored.
        if (param is [_, "SubWnd", var page, ..] && int.TryParse(page, out int number) && number >= 0 && number < _tabs.Length)
            ShowPage((eStoreType)number);
    }

    /// <summary>Opens the store. On a layer, only tells the player that it is in the town.</summary>
    public override void Show()
    {
        base.Show();
        if (!Game.IsInGame)
            return;
        Windows.HintText("@storeInTown");
        Close();
    }

    public override void Hide()
    {
        base.Hide();
        _floor = 0;
    }

    public override void Refresh()
    {
        (_gemTxt.Text, _moneyTxt.Text) = (GameApplication.GetKMBTxt(Hero.GetGem()), GameApplication.GetKMBTxt(Hero.GetMoney()));
        (_PetFoodTxt.Text, _PetBallTxt.Text) = (GameApplication.GetKMBTxt(Hero.GetItemAmount(Resource.PetFood)), GameApplication.GetKMBTxt(Hero.GetItemAmount(Resource.PetBalls)));
        _level.Text = Game.Texts.Format("80070", Hero._uVipLevel.data);
        uiVipLevels.ShowVipProgress(_points);
        // Fetched once, so that the visibility of the shelf and the goods on it rest on the same
        // offers.
        var offers = Hero.GetStoreOffers().ToArray();
        _shelves[LimitedOffersShelf].Active = offers.Length > 0;
        // If the last limited offer ends while its shelf is on, that shelf is now inactive and the
        // first one takes over. This has to happen before the index of the shelf is read below.
        if (!_shelves.Any(static shelf => shelf is { On: true, Active: true }))
            _shelves[0].On = true;
        var page = (eStoreType)Array.FindIndex(_tabs, static tab => tab.On);
        int shelf = Array.FindIndex(_shelves, static shelf => shelf.On);
        // The marks on the tabs come before the loop that shows or hides the tabs, since it reads
        // them.
        _tabs[0]["new"].Active = Hero.HasFreePack();
        foreach (var (kind, choice) in _shelves.Index())
            choice["new"].Active = Hero.HasFreePack((eGiftPackeType)kind);
        _tabs[1]["new"].Active = Hero.GetServiceGifts().Count > 0;
        _tabs[2]["new"].Active = Hero.HaveEventRewardToGet(eEventNewPlayer) || Hero.HaveEventRewardToGet(eEventLifeLong);
        foreach (var (i, tab) in _tabs.Index())
            tab.Active = tab.On || tab["new"].Active || IsPageAvailable((eStoreType)i); // a page with something to claim is never hidden
        // Sets whether today's gifts are visible, which the height of the list depends on further
        // down.
        ShowTodaysGifts(page == eStoreSuperValue);
        _shelfLine.Active = page == eStoreNormal;
        (_fund.Active, _boxes.Active) = (page == eStoreGrownPlan && IsPageAvailable(page), page != eStoreGrownPlan);
        // ShowFund needs at least one running fund, or its First would throw. The check of
        // IsPageAvailable in _fund.Active ensures that.
        if (_fund.Active)
            ShowFund();
        _boxes.Height = _shelfLine.Active ? ListHeightBelowShelves : _today.Active ? ListHeightBelowGifts : ListHeight;
        // A server time of 0 counts as not known yet: the list stays empty and the notice is shown
        // in its place.
        _none.Active = Game.GetServerTime() == 0;
        // Limited offers bring their own end, while all other boxes get 0, which FillBox takes as
        // no end. Only the normal page asks for the pack type of its shelf; the others ask for
        // eGiftNormal.
        _goods = _none.Active ? [] : page == eStoreNormal && shelf == LimitedOffersShelf ? offers
            : [.. Hero.GetStoreBoxes(page, page == eStoreNormal ? (eGiftPackeType)shelf : eGiftNormal).Select(static box => (box, 0u))];
        _boxes.Count = _goods.Length;
        _storeTips.TextId = $"{GameSwitch._storeTipsID}";
    }

    protected override void OnLaidOut()
    {
        _boxes.FillCell = (index, cell) => FillBox(cell, _goods[index].Box, _goods[index].Ends);
        // One toggle of each row has to be on from the start, as FundKind would otherwise use -1
        // as an index.
        _shelves[0].On = _funds[0].On = true;
    }

    void ShowPage(eStoreType page, eGiftPackeType shelf = eGiftDay)
    {
        (_tabs[(int)page].On, _shelves[(int)shelf].On) = (true, true);
        Windows.Show(this);
    }

    /// <summary>True if the hero can use a page. The one for funds needs a running fund, the one for pets a first pet.</summary>
    static bool IsPageAvailable(eStoreType page) => page switch
    {
        eStoreGrownPlan => Array.Exists(_fundKinds, static kind => Data.GetCurEvent(kind) is not null),
        eStorePet => Hero._listPet.Count > 0,
        _ => true,
    };

    /// <summary>
    /// Shows the gifts that wait to be taken or, if there are none, those already taken, with the
    /// button disabled. If both lists are empty, the panel stays hidden.
    /// </summary>
    void ShowTodaysGifts(bool isServicePage)
    {
        var gifts = Hero.GetServiceGifts();
        bool waits = gifts.Count > 0;
        if (!waits)
            gifts = Hero.GetServiceGifts(taken: true);
        _today.Active = isServicePage && gifts.Count > 0;
        PrizeLines.Show(_gifts, gifts);
        _takeToday.EnableIf(waits);
        _takeToday["txt"].TextId = waits ? "951007" : "1261007";
    }

    /// <summary>Shows a product: a pack with its contents, all others with a description. A click presents it in a window of its own.</summary>
    static void FillBox(Widget cell, GiftBoxData box, uint ends)
    {
        // The meaning of the number depends on the state: days until the box is available again
        // for Later, the depth to reach for NeedsDepth.
        var (state, number) = Hero.GetStoreState(box);
        bool hasDescription = box._uGiftType is eStoreSuperValue or eStorePet || box.IsCustomBox();
        cell.Skin = state == StoreState.Available ? "card" : "carddim";
        cell["icon"].Icon = box._iconMain;
        cell["title"].Text = box.GetName();
        (cell["about"].Active, cell["gifts"].Active) = (hasDescription, !hasDescription);
        cell["about"].Text = $"{(box.Pet is { } pet ? DescribePetSkill(pet) : box.GetDesc(0))}{DescribeAdvantage(box)}";
        // A product with a description gets an empty list here, as its row of gifts is hidden.
        PrizeLines.Show(cell["gifts"], hasDescription ? [] : PrizeLines.ContentsOf(box));
        (cell["first"].Active, cell["more"].Active) = (!hasDescription && Hero.GetFirstGems(box) > 0, Data.GetStoreMulti(box._id) > 1);
        cell["first"].Text = Game.Texts.Format("8008", Hero.GetFirstGems(box));
        cell["more/txt"].Text = Game.Texts.Format("90017", Data.GetStoreMulti(box._id));
        (cell["worth"].Active, cell["ends"].Active) = (ends == 0 && box._uDollarCost > 0, ends > 0);
        cell["worth/txt"].Text = $"+{Player.GetPoints(box)}";
        // The countdown ends one past the end of the offer, so the end is already over when Ended
        // asks for a redraw. With an end of 1000 and a time of 990, 11 remain.
        if (ends > 0)
            StartCountdown(cell.Get<Countdown>("ends"), "@endsIn", ends + 1);
        var take = cell.Get<Button>("take");
        uint lasts = Hero.GetServiceDays(box);
        // A service that still runs shows its remaining days in "wait"; without one, "later"
        // counts down. Exactly one of "take", "later" and "wait" is active for any state.
        bool later = state == StoreState.Later && lasts == 0;
        (take.Active, cell["later"].Active, cell["wait"].Active) = (state == StoreState.Available, later, state != StoreState.Available && !later);
        // Counts to the start of a day, not over full days: on day 100 with a number of 2, it ends
        // when day 102 begins.
        if (later)
            StartCountdown(cell.Get<Countdown>("later"), "@moreIn", Calendar.StartOf(Calendar.DayOf(Game.GetServerTime()) + number));
        take["new"].Active = box._uDollarCost == 0;
        take.Clicked = () => OnClickBuyItem(box);
        cell.Clicked = () => Windows.Of<uiOffsale>().ShowGiftBox(box._id);
        // The last case also catches Available, but then the text is hidden.
        cell["wait"].Text = state switch
        {
            StoreState.Later => Game.Texts.Format("1260", lasts),
            StoreState.NeedsDepth => Game.Texts.Format("1451", number),
            _ => Game.Texts["@haveIt"],
        };

        static void StartCountdown(Countdown countdown, string sentence, uint until) => (countdown.Sentence, countdown.Remaining, countdown.Ended) = (sentence, until - Game.GetServerTime(), Windows.Changed);
    }

    /// <summary>Returns the skill description of the hero's own pet of this kind or, if he has none, of a full-grown one.</summary>
    static string DescribePetSkill(PetData kind)
    {
        // Null if the hero has no such pet. Then the best data of the kind is used, and text 1523
        // is added to the description.
        var own = Hero.GetPetByPetID(kind._id)?._data;
        return $"{Data.GetSkillData((own ?? Data.GetPetBestData(kind))._idSkill)?.getDesc()}{(own is null ? Game.Texts["1523"] : "")}";
    }

    /// <summary>
    /// Describes only the first perk, on a new line in green. A box without perks gives an empty
    /// text.
    /// </summary>
    static string DescribeAdvantage(GiftBoxData box) => box.Perks is [var first, ..] ? $"\n<color=#7DF06A>{Records.Text(Data.GetRightData(first)?._descID ?? 0)}</color>" : "";

    static void OnClickBuyItem(GiftBoxData box)
    {
        if (box.IsCustomBox())
            Windows.Of<uiCustomBox>().Offer(box);
        else
            Game.IAPBuy(box._sProductId);
    }

    /// <summary>
    /// Read anew on each use, so FundBox and the buy button follow the toggle that is on.
    /// </summary>
    eEventType FundKind => _fundKinds[Array.FindIndex(_funds, static fund => fund.On)];

    GiftBoxData FundBox => Data.GetGiftBoxByProductID(Player.FundOf(FundKind))!;

    void ShowFund()
    {
        foreach (var (choice, kind) in _funds.Zip(_fundKinds))
            (choice.Active, choice["new"].Active) = (Data.GetCurEvent(kind) is not null, Hero.HaveEventRewardToGet(kind));
        // Runs after the toggles were shown or hidden, and before FundKind is read: if the chosen
        // fund no longer runs, the first running one is chosen, so the event below isn't null.
        if (!_funds.Any(static fund => fund is { On: true, Active: true }))
            _funds.First(static fund => fund.Active).On = true;
        bool has = Hero.IsBuy(FundBox._sProductId);
        var fund = Data.GetCurEvent(FundKind)!;
        (_fundIcon.Icon, _fundText.Text) = (fund._strICON, fund.GetAbout());
        (_fundTake.Active, _fundDepth.Active) = (!has, has);
        _fundDepth.Text = Game.Texts.Format("1716", Hero.GetMaxMapLev());
        TargetLine.ShowSteps(_steps, fund);
    }

    void OnClickBuyFund() => Game.IAPBuy(FundBox._sProductId);

    void OnClickRecieveDayReward()
    {
        // Fetched before taking, because afterwards these gifts no longer count as waiting and the
        // window of rewards would have nothing to show.
        var gifts = Hero.GetServiceGifts();
        if (Hero.TakeServiceGifts())
            Windows.Of<uiGetTips>().ShowRewards(gifts);
    }
}
