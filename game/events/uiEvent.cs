/*
 * Shows one current event at a time, with a tab for each, its bonuses and offers, and a button
 * that leads to where it takes place. Refresh is the centre: it collects the events, settles which
 * one _openEventId means, fills the page through Show(CEventData) and then the tabs. Clicks change
 * _openEventId or the hero, and the next Refresh draws the result. OnLaidOut has to come first,
 * because it gives the lists the functions that fill their cells.
 */
using static Gloamhold.eEventType;

namespace Gloamhold;

/// <summary>The current events, with a page for each, and the coming ones.</summary>
[Window(eUIGameWndType.eDialogEvent, Layer = 2)]
public sealed partial class uiEvent : uiGameWnd
{
    /// <summary>
    /// The events' factors for experience and loot are in percent, so 100 means no change and only
    /// higher values are shown as a bonus.
    /// </summary>
    const int HundredPercent = 100;
    const float ComingHeight = 612, ComingHeightWithBonus = 492;

    /// <summary>The event types that have a page, each with the window that it leads to; null leads into the dungeon.</summary>
    static readonly Dictionary<eEventType, eUIGameWndType?> _pages = new()
    {
        [eEventAllDayMulti] = null,
        [eEventDropItem] = null,
        [eEventMulti] = null,
        [eEventShop] = null,
        [eEventNewYear] = null,
        [eEventDiscovery] = null,
        [eEventRedPack] = null,
        [eEventRideRank] = eUIGameWndType.eDialogPet,
        [eEventSlot] = eUIGameWndType.eDialogSlotType,
        [eEventCallSlot] = eUIGameWndType.eDialogSlotType,
        [eEventStoreMulti] = eUIGameWndType.eDialogLayerVipStore,
        [eEventRecharge] = eUIGameWndType.eDialogLayerVipStore,
        [eEventWorldBoss] = eUIGameWndType.eDialogMonsterAttack,
        [eEventCelebration] = eUIGameWndType.eDialogCelebrateShop,
        [eEventSealedLand] = eUIGameWndType.eDialogSealedLand,
    };

    const float MinTabWidth = 75, TabGap = 3, TabPadding = 12;

    readonly Widget _none = null!, _page = null!, _title = null!, _about = null!, _pot = null!, _bank = null!, _coming = null!, _go = null!, _way = null!;
    readonly Widget[] _gains = null!;
    readonly CameraPicture _view = null!;
    readonly Countdown _left = null!, _next = null!;
    readonly Button _fetch = null!;
    readonly ListView _ahead = null!, _deals = null!;
    readonly ScrollView _strip = null!;
    readonly Tab _rollCall = null!; // opens the sign-in gifts
    readonly Tab[] _tabs = null!;

    CEventData[] _events = [];
    EventDeal[] _offers = [];
    CEventData[] _comingEvents = [];
    /// <summary>
    /// Zero means that none is chosen; Refresh then picks one and stores its id here.
    /// </summary>
    uint _openEventId; // the event whose page is shown

    /// <summary>True if an event has something for the hero.</summary>
    public static bool HasTip(Player hero) => CurrentEvents.Any(hero.HasEventGift);

    /// <summary>
    /// This filter is what lets Show look up _pages by type without checking that the key exists.
    /// </summary>
    static IEnumerable<CEventData> CurrentEvents => Data.GetCurEvents().Where(HasPage);

    public void ShowPage(CEventData data)
    {
        _openEventId = data._uID;
        Windows.Show(this);
    }

    public override void Show()
    {
        base.Show();
        // Refresh skips the fitting while the window is inactive, so it is done here once the
        // window is open. It comes before the centring, which depends on the final widths.
        FitTabs();
        if (Array.Find(_tabs, static tab => tab is { Active: true, On: true }) is { } open)
            _strip.CentreOn(open);
    }

    public override void Hide()
    {
        base.Hide();
        // Forgetting both makes the next opening choose a page afresh and request the ranking of a
        // race again.
        _openEventId = _requestedRace = 0;
    }

    public override void Refresh()
    {
        _events = [.. CurrentEvents.Take(_tabs.Length)];
        // Keeps the open event as long as it is still among the current ones. Otherwise the first
        // that is new or has a gift wins, then simply the first; data stays null only if there are
        // no events.
        if (Array.Find(_events, data => data._uID == _openEventId) is not { } data)
            data = Array.Find(_events, static data => Data.IsNew(data) || Hero.HasEventGift(data)) ?? _events.FirstOrDefault();
        (_none.Active, _page.Active) = (data is null, data is not null);
        if (data is not null)
        {
            _openEventId = data._uID;
            // Done before the tabs are drawn, because ShowTab asks Data.IsNew for its mark.
            Data.MarkSeen(data);
            Show(data);
        }
        for (int i = 0; i < _tabs.Length; i++)
            ShowTab(_tabs[i], i < _events.Length ? _events[i] : null);
        if (Node.Active)
            FitTabs(); // an event may have begun or ended
    }

    /// <summary>
    /// Sets up what stays the same for all events. The cell functions read _offers and
    /// _comingEvents when they are called, so Show only has to replace the arrays and the counts.
    /// </summary>
    protected override void OnLaidOut()
    {
        _left.Sentence = "@endsIn";
        _filled.Sentence = "@packsFilled";
        _next.Sentence = "@soupNext";
        // When a countdown runs out, the event has ended, the bonus can be fetched or the packets
        // are filled, so the windows have to be drawn again.
        _left.Ended = _next.Ended = _filled.Ended = Windows.Changed;
        _deals.FillCell = (index, cell) => ShowDeal(cell, _offers[index]);
        _ahead.FillCell = (index, cell) =>
        {
            cell["icon"].Icon = _comingEvents[index]._strICON;
            cell["txt"].Text = _comingEvents[index].GetTitleStr();
            cell.Get<Countdown>("when").Sentence = "@beginsIn";
            cell.Get<Countdown>("when").Remaining = _comingEvents[index]._uStartTime - Game.GetServerTime();
        };
    }

    /// <summary>True if an event has a page and the game has the window that it leads to.</summary>
    static bool HasPage(CEventData data) => _pages.TryGetValue(data._eEventType, out var leads)
        && (leads is not { } window || uiManager.Has(window))
        && (data._eEventType != eEventRedPack || data._redPackData is not null);

    /// <summary>Returns the width that a tab needs, so that all tabs have the same text size.</summary>
    static float TabWidthFor(Tab tab) => Math.Max(MinTabWidth, tab["txt"].MeasureText().X + TabPadding);

    /// <summary>Shares the whole width among the tabs. Only an open window knows how wide it is.</summary>
    void FitTabs()
    {
        _rollCall.Width = TabWidthFor(_rollCall);
        var tabs = _tabs[.._events.Length];
        // Each tab is counted with a gap, but the last one needs none, hence the extra TabGap.
        // With a strip 400 wide and three tabs of 100, 400 + 3 - 309 = 94 is spare, and each tab
        // grows by about 31.3. If the tabs need more than the strip has, nothing is spare and they
        // keep their own widths.
        float spare = Math.Max(0, _strip.Size.X + TabGap - tabs.Sum(static tab => TabWidthFor(tab) + TabGap));
        foreach (var tab in tabs)
            tab.Width = TabWidthFor(tab) + spare / tabs.Length;
    }

    void ShowTab(Tab tab, CEventData? data)
    {
        tab.Active = data is not null;
        if (data is null)
            return;
        tab.On = data._uID == _openEventId;
        tab["icon"].Icon = data._strICON;
        // The text's key contains the number of the enum value, so renumbering eEventType would
        // show wrong names.
        tab["txt"].TextId = $"@event{(int)data._eEventType}";
        (tab["fresh"].Active, tab["new"].Active) = (Data.IsNew(data), Hero.HasEventGift(data));
        tab.Clicked = () =>
        {
            (_openEventId, _requestedRace) = (data._uID, 0); // the ranking of a race may have changed
            // The pages share these lists, so a new page would otherwise open at the place where
            // the last one was left.
            _steps.ScrollPosition = _deals.ScrollPosition = _racers.ScrollPosition = 0;
            _strip.CentreOn(tab, glide: true);
        };
    }

    void Show(CEventData data)
    {
        uint now = Game.GetServerTime();
        _view.Stand(data._strICON, size: 1);
        _title.Text = data.GetTitleStr();
        _offers = [.. data.Deals];
        _about.Text = data._eEventType == eEventDropItem && _offers.Length > 0 ? Game.Texts.Format("@leftovers", data.GetAbout()) : data.GetAbout();
        // The last second still counts: with the end at 1000 and the time at 990, 11 seconds
        // remain.
        _left.Remaining = data._uEndTime - now + 1;
        _gains.Fill([.. BonusesOf(data)], static (line, gain) =>
        {
            (line["icon"].Icon, line["txt"].Text) = (gain.Icon, gain.Text);
            line.Clicked = gain.Thing == 0 ? null : () => Windows.ShowOffered(Item.CreatePreview(gain.Thing));
        });
        _pot.Active = data._eEventType == eEventMulti;
        if (_pot.Active)
            ShowBonus(data);
        // ShowLowerHalf must stay on the left of the ||. It also shows or hides the lower half,
        // and behind a true condition it would not run, leaving the previous event's half in
        // place. Coming events fill the space only if the event has neither that nor offers.
        _comingEvents = ShowLowerHalf(data) || _offers.Length > 0 ? [] : [.. Data.GetComingEvents().Where(HasPage)];
        (_deals.Active, _coming.Active, _ahead.Active) = (_offers.Length > 0, _comingEvents.Length > 0, _comingEvents.Length > 0);
        _ahead.Height = _pot.Active ? ComingHeightWithBonus : ComingHeight;
        (_deals.Count, _ahead.Count) = (_offers.Length, _comingEvents.Length);
        _go.Active = data._eEventType is not (eEventShop or eEventRedPack);
        _way.TextId = _pages[data._eEventType] is null ? "@goDown" : "@goThere";
    }

    /// <summary>Returns the event's factors for experience, loot, prices and boxes, and how much the hero has of what its offers cost.</summary>
    static IEnumerable<(string Icon, string Text, uint Thing)> BonusesOf(CEventData data)
    {
        // Experience is shown with 1 added, loot is not: 200 gives 200 / 100 + 1 = 3 here, but 2
        // for loot below.
        if (data._nMutliExp > HundredPercent)
            yield return ("r9", Game.Texts.Format("@xpTimes", data._nMutliExp / HundredPercent + 1), 0);
        if (data._nMulitDropItem > HundredPercent)
            yield return ("bag", Game.Texts.Format("@lootTimes", data._nMulitDropItem / HundredPercent), 0);
        if (data._eEventType is eEventSlot or eEventCallSlot)
            yield return (data._eEventType == eEventSlot ? "r20" : "r43", Game.Texts.Format("@priceShare", MathF.Round(data._activeRecharge * HundredPercent)), 0);
        if (data._eEventType == eEventStoreMulti)
            yield return ("gift", Game.Texts.Format("@boxTimes", data._nStoreMutli.data), 0);
        // Several offers may cost the same item; Distinct gives it a single line. The id makes
        // that line clickable, while the 0 of the others leaves them without a click.
        foreach (uint id in data.Deals.Select(static deal => deal.Price._uItemID).Distinct())
            yield return (Data.GetItemData(id)?._icon ?? "", GameApplication.GetKMBTxt(Hero.GetItemAmount(id)), id);
    }

    void ShowBonus(CEventData data)
    {
        // Rounded up, so a started second of bonus still shows as a whole one.
        uint wait = Hero.GetBonusWait(data), bank = (uint)MathF.Ceiling(Hero.BonusLeft);
        _bank.Text = $"{Game.Texts["1314"]} {uiManager.GetFromTime24HourFormat(bank)}";
        (_fetch.Active, _next.Active) = (wait == 0, wait > 0);
        _next.Remaining = wait;
    }

    static void ShowDeal(Widget cell, EventDeal deal)
    {
        int left = Hero.GetDealsLeft(deal);
        PrizeLines.Show(cell["gives"], deal.Goods);
        // The name and the state describe a single item, so they are hidden for offers with
        // several goods. Goods[0] is read below in either case, so an offer needs at least one.
        bool alone = deal.Goods.Count == 1;
        (cell["title"].Active, cell["state"].Active, cell["state/trend"].Active) = (alone, alone && left > 0, false);
        (cell["trade"].Active, cell["done"].Active) = (left > 0, left == 0);
        cell["title"].Text = Data.GetItemData(deal.Goods[0]._uItemID)?.getName() ?? "";
        cell["state/left"].Text = Game.Texts.Format("1251035", left);
        // In a shop event, the price level replaces the number left, and the trend is shown.
        // deal.Index is the position in the event's _ListShop.
        if (deal.Event._eEventType == eEventShop)
        {
            var ware = deal.Event._ListShop[deal.Index];
            cell["state/left"].Text = Game.Texts.Format("1309", $"{ware._nCurPricePer.data}%");
            (cell["state/trend"].Active, cell["state/trend"].Icon) = (true, ware._bDown ? "cheaper" : "dearer");
        }
        var trade = (Button)cell["trade"];
        bool can = Hero.CanTrade(deal);
        trade.Grey = !can;
        trade["price"].ShowPrice(deal.Price._uItemID, deal.Price._nItemNum);
        trade.Clicked = () => Trade(deal);
    }

    static void Trade(EventDeal deal)
    {
        if (Hero.Trade(deal))
            Windows.Of<uiGetTips>().ShowRewards(deal.Goods);
    }

    void OnClickGetMultiTime()
    {
        if (Data.GetEventData(_openEventId) is { } data && Hero.FetchBonus(data))
            Game.Sound.Interface.Play("uigetreward");
    }

    void OnClickGo()
    {
        // Everything is read before Close, because Hide sets _openEventId to 0.
        var data = Data.GetEventData(_openEventId);
        var kind = data?._eEventType;
        var leads = kind is { } known ? _pages[known] : null;
        Close();
        // Boxes and rides need a certain place inside their window, so they are handled before the
        // general link. That link uses the enum's name, for example eDialogSlotType&SubWnd&1 for
        // eEventCallSlot. An unknown event, or a type with null in _pages, ends in the dungeon at
        // the hero's deepest layer.
        if (kind == eEventStoreMulti)
            Windows.Of<uiVipStore>().ShowBox(Data.GetGiftBox(data!._ListIAPItemID[0])!);
        else if (kind == eEventRideRank)
            Windows.Of<uiPet>().ScorllToShowRide(0);
        else if (leads is { } window)
            Windows.Follow($"{window}&SubWnd&{(kind == eEventCallSlot ? 1 : 0)}"); // the page for summons; otherwise the first one
        else
            uiSelectLevel.Descend(Hero.GetMaxMapLev());
    }
}
