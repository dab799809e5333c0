/*
 * Shows the days of a new hero's road, with three tabs for the selected day: targets, discounted
 * offers and a gift. Refresh works out the current day, keeps or moves the selection, and fills
 * _rewards and _products, from which the two lists draw their cells through ShowTarget and
 * ShowOffer. Clicking a day changes _selDay, which nearly everything drawn here depends on. Claims
 * and purchases are decided by the Hero, and rewards keep their index from the table, however they
 * are sorted. Once the road is over, the window stays on the last day without a countdown.
 */
namespace Gloamhold;

/// <summary>The first seven days of a new hero: for each its targets, its discounts, and the gift for a store pack.</summary>
[Window(eUIGameWndType.eDialogRoadOfHero)]
public sealed class uiRoadOfHero : uiGameWnd
{
    /// <summary>
    /// Arena ranks beyond this are shown as this number with a plus sign.
    /// </summary>
    const uint MaxShownRank = 10_000;

    readonly Widget _title = null!, _gift = null!, _gifts = null!;
    readonly Button[] _days = null!;
    readonly Button _pet = null!, _all = null!;
    readonly CameraPicture _view = null!;
    readonly Countdown _left = null!;
    readonly ListView _targets = null!, _offers = null!;
    readonly Tab[] _pages = null!;

    /// <summary>
    /// Days count from 0. The -1 differs from every real day, so the first Refresh selects the
    /// current one.
    /// </summary>
    int _selDay, _today = -1;
    (int Index, CNewPlayerData1.CTarget Reward)[] _rewards = [];
    /// <summary>
    /// The offers of the selected day in table order, so a cell's index is also the index used for
    /// buying.
    /// </summary>
    List<CNewPlayerData2.Product> _products = [];

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", () => ShowSample(page: 0, day: 0)),
        ("ahead", () => ShowSample(page: 0, day: 6)),
        ("offers", () => ShowSample(page: 1, day: 2)),
        ("gift", () => ShowSample(page: 2, day: 2)),
    ];

    public override void Refresh()
    {
        // RoadDay is null once the road is over. The last day then stands in for today, so no day
        // is drawn as lying ahead.
        int today = Hero.RoadDay ?? Player.RoadDays - 1;
        // While the day stays the same, the player's own selection survives a refresh.
        if (today != _today)
            _selDay = _today = today; // a new day is selected when it begins
        _left.Active = Hero.RoadDay is not null;
        if (_left.Active)
            _left.Remaining = Hero.RoadEnd - Game.GetServerTime();
        foreach (var (day, button) in _days.Index())
            ShowDay(button, day);
        var (page, goods, gift) = (CNewPlayerData1.GetData(_selDay), CNewPlayerData2.GetData(_selDay), CNewPlayerData3.GetData(_selDay));
        _title.Text = Records.Text(page?._uTitleID ?? 0);
        // Pairs the tabs with the titles by position. A day without data for a tab uses text id 0.
        foreach (var (tab, title) in _pages.Zip([page?._uTitleID, goods?._idTitle, gift?._idTitle]))
            tab["txt"].Text = Records.Text(title ?? 0);
        (_pages[0]["new"].Active, _pages[2]["new"].Active) = (Hero.HasRewardOfRoadDay(_selDay), Hero.CanTakeRoadGift);
        (_targets.Active, _offers.Active, _gift.Active) = (_pages[0].On, _pages[1].On, _pages[2].On && gift is not null);
        _all.Active = _targets.Active;
        // Looks at all the days, while the mark on the first tab is for the selected day alone.
        _all.EnableIf(Enumerable.Range(0, _days.Length).Any(Hero.HasRewardOfRoadDay));
        // The index is attached before sorting, as the Hero knows a reward by its place in the
        // table. Rewards to claim come first (0), then unfinished ones (1), then those taken (2).
        _rewards = [.. (page?.Rewards ?? []).Select(static (reward, index) => (index, reward)).OrderBy(Order)];
        _targets.Count = _rewards.Length;
        _products = goods?._items ?? [];
        _offers.Count = _products.Count;
        if (gift is not null)
            ShowGift(gift);
        ShowPet();

        int Order((int Index, CNewPlayerData1.CTarget Reward) one) =>
            Hero.IsRoadOfHeroData1Got(_selDay, one.Index) ? 2 : Hero.CanTakeRoadReward(_selDay, one.Index, one.Reward) ? 0 : 1;
    }

    protected override void OnLaidOut()
    {
        _left.Sentence = "@roadEndsIn";
        _left.Ended = Windows.Changed;
        _targets.FillCell = (index, cell) => ShowTarget(cell, _rewards[index].Index, _rewards[index].Reward);
        _offers.FillCell = (index, cell) => ShowOffer(cell, index, _products[index]);
        // A new day starts with both lists at the top, as the old scroll position belongs to other
        // content.
        foreach (var (day, button) in _days.Index())
            button.Clicked = () => (_selDay, _targets.ScrollPosition, _offers.ScrollPosition) = (day, 0, 0);
    }

    static string DayName(int day) => Game.Texts.Format("@roadDay", day + 1);

    void ShowDay(Button button, int day)
    {
        var rewards = CNewPlayerData1.GetData(day)?.Rewards ?? [];
        var first = rewards.FirstOrDefault()?._items.FirstOrDefault();
        // All is true for an empty range, so a day without rewards counts as done too.
        bool done = Enumerable.Range(0, rewards.Length).All(index => Hero.IsRoadOfHeroData1Got(day, index));
        // The selection goes before the other states, so even a day ahead is gold while selected.
        button.Skin = day == _selDay ? "gold" : day <= _today ? "slate" : "carddim";
        button["day"].Text = DayName(day);
        button["icon"].Icon = Data.GetItemData(first?._uItemID ?? 0)?._icon;
        button["icon"].Alpha = done ? .4f : 1;
        button["count"].Text = done || first is null ? "" : $"×{first._nItemNum}";
        (button["done"].Active, button["new"].Active) = (done, Hero.HasRewardOfRoadDay(day));
    }

    void ShowTarget(Widget cell, int index, CNewPlayerData1.CTarget reward)
    {
        // The first target has a text of its own and no progress bar. The others share the text
        // that the day's page names, filled in with their own parameter.
        string title = index == 0 ? "1466" : CNewPlayerData1.GetData(_selDay)!._uTaskID.ToString();
        bool taken = Hero.IsRoadOfHeroData1Got(_selDay, index), ready = Hero.CanTakeRoadReward(_selDay, index, reward);
        new TargetLine(Game.Texts.Format(title, reward._param), reward._items, taken, ready, () => OnClickReceivePage1Item(index))
        {
            Progress = index == 0 ? null : Progress(reward),
            Lock = _selDay > _today ? DayName(_selDay) : "",
        }.Show(cell);
    }

    /// <summary>
    /// Returns the text and fill of the bar. Targets other than PVP are left to TargetLine, as a
    /// rank counts downwards.
    /// </summary>
    static (string Text, float Fill) Progress(CNewPlayerData1.CTarget target)
    {
        uint value = Hero.GetNewPlayer1Value(target._type);
        if (target._type != _eNewPlayerType.PVP)
            return TargetLine.ProgressOf(value, target._param);
        // A rank better than the target is raised to it, so the bar ends at exactly full. For a
        // target of 100, rank 400 gives 400/100 and a fill of .25, rank 50 gives 100/100 and 1,
        // and rank 25,000 gives 10000+/100.
        uint rank = Math.Max(value, target._param); // a smaller rank is better
        return ($"{(rank > MaxShownRank ? $"{MaxShownRank}+" : rank)}/{target._param}", (float)target._param / Math.Max(1, rank));
    }

    /// <summary>
    /// With the switch off, the check fails first and the Hero isn't asked for the reward.
    /// </summary>
    bool OnClickReceivePage1Item(int index) => Windows.CheckSwitchFunction(GameSwitch._bSwitchRoadOfHeroReward) && Hero.TakeRoadReward(_selDay, index);

    void OnClickAll()
    {
        if (Windows.CheckSwitchFunction(GameSwitch._bSwitchRoadOfHeroReward))
            Windows.Of<uiGetTips>().ShowRewards(Hero.TakeRoadRewards());
    }

    void ShowOffer(Widget cell, int index, CNewPlayerData2.Product offer)
    {
        bool isUnsold = Hero.GetRoadOfHeroData2Count(_selDay, index) != 0, isFuture = _selDay > _today, isDayOpen = _selDay <= Hero.RoadDay; // no day is open once the road is over
        cell.Get<Slot>("slot").Show(offer._itemID, offer._count.data);
        cell["title"].Text = Data.GetItemData(offer._itemID)?.getName() ?? "";
        cell["before"].Text = isFuture ? $"<icon=lock> {DayName(_selDay)}" : Game.Texts.Format("@roadUsually", GameApplication.GetKMBTxt(offer._orgPrice));
        // The current price as a percentage of the usual one: 30 instead of 120 gives 25. The
        // lower bound of 1 avoids dividing by zero.
        cell["offset/txt"].Text = uiShop.DiscountText((int)(100 * offer._curPrice.data / Math.Max(1, offer._orgPrice)));
        var buy = cell.Get<Button>("buy");
        (buy.Enabled, buy.Grey, buy["price"].Active, buy["soldout"].Active) = (isUnsold && isDayOpen, !isDayOpen, isUnsold, !isUnsold);
        buy["price"].ShowPrice(offer.Currency, offer._curPrice.data);
        // Copied so that the purchase is for the day this cell was drawn for, even if _selDay has
        // changed by the time of the click.
        int day = _selDay;
        buy.Clicked = () => Hero.BuyRoadOffer(day, index);
    }

    void ShowGift(CNewPlayerData3 gift)
    {
        // A gift can be taken only on its own day, so the selected day must be today as well.
        bool had = Hero.HasHadRoadGift(_selDay), today = _selDay == Hero.RoadDay, can = today && Hero.CanTakeRoadGift;
        _gift["img"].Icon = gift._pic;
        _gift["desc"].Text = Records.Text(gift._idDesc);
        PrizeLines.Show(_gifts, gift._items);
        (_gift["get"].Active, _gift["done"].Active, _gift["finish"].Active) = (can, had, !had && !today);
        // Leads to the store while today's gift is neither had nor ready to take, provided that
        // the store window exists.
        _gift["store"].Active = today && !had && !can && uiManager.Has(eUIGameWndType.eDialogLayerVipStore);
        // Seen for a gift that wasn't had on a day other than today: a day ahead shows a lock and
        // its name, a past one says that the gift is gone.
        _gift["finish"].Text = _selDay > _today ? $"<icon=lock> {DayName(_selDay)}" : Game.Texts["@roadGiftGone"];
    }

    void OnClickReceivePage3Item()
    {
        // Uses _today and not the selection, as the gift taken is that of the current day.
        if (Hero.TakeRoadGift())
            Windows.Of<uiGetTips>().ShowRewards(CNewPlayerData3.GetData(_today)!._items);
    }

    void OnClickStore() => Windows.ShowDialog(eUIGameWndType.eDialogLayerVipStore);

    /// <summary>The pet that a new hero can get at the end of the road.</summary>
    static DenEntry? RoadPet => DenEntry.Pets(Hero).FirstOrDefault(static pet => pet.Id == Pet.FamilyOf(Data.GetGameConfig()._roadOfHeroPet));

    void ShowPet()
    {
        var pet = RoadPet;
        _pet.Active = pet is not null;
        if (pet is null)
            return;
        (_pet["name"].Text, _pet["about"].Text) = (pet.Name, pet.About);
        _view.Stand(pet.Model);
    }

    /// <summary>
    /// Relies on there being a pet; ShowPet hides its button otherwise.
    /// </summary>
    void OnClickShowDay7Detail() => Windows.Of<uiPet>().ShowPet(RoadPet!.Id);

    void ShowSample(int page, int day)
    {
        GameSwitch._bSwitchRoadOfHero = GameSwitch._bSwitchRoadOfHeroReward = true;
        const uint now = 1_800_000_000;
        Game.SetServerTime(now);
        Hero._createTime.data = now - 2 * Calendar.Day;
        Hero._uLastIAPTime.data = now;
        // Takes one reward so that the sample shows a taken target too.
        Hero.TakeRoadReward(day: 0, index: 0);
        Windows.Show(this);
        (_pages[page].On, _selDay) = (true, day);
        // The page and day are set after showing, because the first refresh may move the selection
        // to today. This second one draws the sample's choice.
        Refresh();
    }
}
