/*
 * Shows two pages in one window: a card for each mission line, and the daily tasks with their
 * activity chests. ShowPage or Show decides which page is wanted and turns on its tab, and Refresh
 * draws the page that the visible tabs point to. Missions are drawn straight onto fixed cards,
 * while daily tasks are sorted into _rows and drawn by the list through FillTask. On both pages
 * the main button either claims a reward or leads to the window where the task is done, depending
 * on the state when it was drawn. Other windows use ShowTabs and ShowPage to share the same tabs.
 */
using System.Numerics;

namespace Gloamhold;

/// <summary>The hero's missions and daily tasks, a page for each.</summary>
[Window(eUIGameWndType.eDialogMissionType, Layer = 1)]
public sealed class uiMission : uiGameWnd
{
    /// <summary>
    /// After a claim, the card slides in from this far to the right of its place.
    /// </summary>
    const float SlideSeconds = .4f, SlideDistance = 720;

    /// <summary>
    /// The order must match the prizes built in ShowMission: gold first, then up to two items, as a
    /// mission row holds no more than two.
    /// </summary>
    static readonly string[] _prizeSlots = ["gold", "item1", "item2"];

    readonly Widget _title = null!, _main = null!, _daily = null!, _empty = null!, _purses = null!, _sun = null!, _active = null!, _inside = null!, _insideTitle = null!, _twice = null!;
    readonly Widget[] _cards = null!;
    readonly Countdown _left = null!;
    readonly ProgressBar _activity = null!;
    readonly Button[] _chests = null!;
    readonly ListView _tasks = null!;
    readonly Slot[] _prizes = null!;
    readonly Tab[] _pages = null!;

    /// <summary>
    /// The resting places of the cards, taken once after the layout. Slides start and end relative
    /// to these and not to the current position, so a claim during a slide can't shift a card for
    /// good.
    /// </summary>
    Vector3[] _cardPositions = [];
    /// <summary>
    /// The daily tasks in the order shown; the list looks up its rows here by index.
    /// </summary>
    DialyTaskData[] _rows = [];
    bool _showsDaily; // true if the daily tasks were open last
    /// <summary>
    /// False until a page has been chosen, by ShowPage or by the first Show. Until then Show picks
    /// the page itself.
    /// </summary>
    bool _wasOpened;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", () => ShowPage(daily: false)),
        ("film", () =>
        {
            Hero._nPrizeVideoNum.data = 1;
            ShowPage(daily: false);
        }),
        ("daily", () => ShowPage(daily: true)),
        ("chest", () =>
        {
            ShowPage(daily: true);
            OnClickChest(2);
        }),
    ];

    static GiftBoxData DoubleChestPack => Data.GetGiftBoxByProductID("iap_dialy_active")!;

    /// <summary>
    /// Checked wherever the page is chosen, as _showsDaily may stay true while the daily tasks
    /// aren't there.
    /// </summary>
    static bool HasDaily => !Game.IsInGame && Hero.GetDialyTask().IsOpen;

    /// <summary>Updates the tabs of the two pages, which other windows have too. Daily tasks are only there in the town.</summary>
    public static void ShowTabs(Tab missions, Tab daily)
    {
        missions["new"].Active = Hero.GetTask().GetCanFinishTaskAmount() > 0;
        daily.Active = HasDaily;
        daily["new"].Active = HasDaily && Hero.GetDialyTask().HasTips;
    }

    /// <summary>Opens the daily tasks or the missions; always the missions if there are no daily tasks.</summary>
    public void ShowPage(bool daily)
    {
        (_showsDaily, _wasOpened) = (daily, true);
        Windows.Show(this);
    }

    public override void Show()
    {
        // Opening this window is what reports the login task here. It comes first so that the page
        // chosen and drawn below already takes it into account.
        Hero.GetDialyTask().OnEvent(eDialyTaskType.Login);
        if (!_wasOpened) // the first time, missions that can be claimed come before daily tasks
            _showsDaily = HasDaily && Hero.GetTask().GetCanFinishTaskAmount() == 0;
        _wasOpened = true;
        // Without daily tasks the missions are opened, but _showsDaily keeps its value, so the
        // daily page returns once it is there again.
        _pages[_showsDaily && HasDaily ? 1 : 0].On = true;
        base.Show();
        Refresh(); // again, as the page was chosen after the first refresh
    }

    public override void Hide()
    {
        base.Hide();
        // Otherwise the list of a chest would still be open the next time the window is shown.
        _inside.Active = false;
    }

    /// <summary>Closes the list of what is in a chest first, if it is open.</summary>
    public override bool CanOnPressBack()
    {
        // Must be read before the list is closed, as the result depends on it: false if this press
        // closed the list, true if there was nothing to close.
        bool wasInside = _inside.Shown;
        _inside.Active = false;
        return !wasInside;
    }

    public override void Refresh()
    {
        // Has to run first, because it sets whether the daily tab is active, which the next line
        // reads.
        ShowTabs(_pages[0], _pages[1]);
        // A daily tab that is on but hidden doesn't count, so the missions are shown then.
        bool daily = _pages[1] is { Active: true, On: true };
        (_main.Active, _daily.Active, _title.TextId) = (!daily, daily, daily ? "@dailyTasks" : "@missions");
        // Closes the chest list on the missions page and leaves it as it was on the daily page; a
        // refresh never opens it.
        _inside.Active &= daily;
        if (daily)
            ShowDaily();
        else
            ShowMissions();
    }

    protected override void OnLaidOut()
    {
        _cardPositions = [.. _cards.Select(static card => card.Position)];
        _tasks.FillCell = (index, cell) => FillTask(cell, _rows[index]);
        _left.Ended = Windows.Changed;
        foreach (var (i, chest) in _chests.Index())
            chest.Clicked = () => OnClickChest(i);
        // Only remembers the choice for the next Show. What is drawn depends on which tab is on.
        foreach (var (i, page) in _pages.Index())
            page.Clicked = () => _showsDaily = i == 1;
    }

    void ShowMissions()
    {
        PurseRow.Show(_purses, Hero);
        var missions = Hero.GetTask().Current;
        _empty.Active = missions.Count == 0;
        foreach (var (line, card) in _cards.Index())
        {
            var mission = missions.FirstOrDefault(mission => mission.Data._line == line + 1);
            card.Active = mission is not null;
            if (mission is not null)
                ShowMission(card, mission, line);
        }
    }

    void ShowMission(Widget card, Mission mission, int line)
    {
        var data = mission.Data;
        bool done = Hero.GetTask().CanFinishTask(data._id);
        card["glow"].Active = done;
        card["icon"].Icon = data._icon;
        (card["title"].Text, card["desc"].Text) = (data.getName(), data.getDesc());
        var bar = card.Get<ProgressBar>("bar");
        bar["short"].Text = data.getShortDesc();
        // A finished mission shows its full target and a full bar, whatever its shown progress is.
        bar["count"].Text = $"{GameApplication.GetKMBTxt(done ? mission.Target : mission.ShownProgress)}/{GameApplication.GetKMBTxt(mission.Target)}";
        bar.Fill = done ? 1 : (float)mission.ShownProgress / mission.Target;
        (uint Id, long Count)[] prizes = [(Resource.Gold, data._uMoney.data), .. data.Items.Select(static item => (item.Id, (long)item.Count))];
        foreach (var (i, name) in _prizeSlots.Index())
        {
            var slot = card.Get<Slot>("prizes/" + name);
            // Slots without a prize are hidden: gold and one item fill the first two slots and
            // leave item2 out.
            slot.Active = i < prizes.Length;
            if (slot.Active)
                slot.Show(prizes[i].Id, prizes[i].Count);
        }
        // During a game there is no tally, so the button can't lead to another window and works
        // only for claiming.
        var tally = Game.IsInGame ? null : Tally.Of(data._type);
        bool leadsToWindow = !done && tally?.Window is not null;
        var act = card.Get<Button>("claim");
        // An unfinished mission with no window to lead to keeps a disabled claim button.
        act.EnableIf(done || leadsToWindow);
        StyleButton(act, pays: !leadsToWindow);
        act.Clicked = () =>
        {
            // Decided when the card was drawn. The tally can't be null here, as leadsToWindow
            // requires its window.
            if (leadsToWindow)
                OpenTaskWindow(tally!, data._data1);
            else if (Hero.Claim(mission))
                AnimateClaim(card, prizes, line);
        };
        var film = card.Get<Button>("film");
        film.Active = done && GameSwitch._nTaskVideoMulti > 0 && Hero.VideosForPrizes > 0;
        film["txt"].Text = $"×{1 + GameSwitch._nTaskVideoMulti}";
        film.Clicked = () =>
        {
            if (!Hero.Refuses(data.GetItems(1 + GameSwitch._nTaskVideoMulti))) // before the film, so that the player doesn't watch it for nothing
                Windows.Of<uiVideo>().Watch(() =>
                {
                    if (Hero.FinishForVideo(mission))
                        AnimateClaim(card, prizes, line);
                });
        };
    }

    void AnimateClaim(Widget card, (uint Id, long Count)[] prizes, int line)
    {
        Game.Sound.Interface.Play("uigetreward");
        foreach (var (i, (id, count)) in prizes.Index())
            PurseRow.FlyPrize(_purses, card["prizes/" + _prizeSlots[i]], id, count);
        // The card jumps to the right and slides back to its resting place, which presents the
        // content it has now as a new card.
        card.Position = _cardPositions[line] + new Vector3(SlideDistance, 0, 0);
        card.MoveTo(_cardPositions[line], SlideSeconds).Ease(Ease.OutBack).Real().JumpIfHidden();
    }

    void ShowDaily()
    {
        var daily = Hero.GetDialyTask();
        daily.SeeChests();
        _left.Remaining = Player.GetNextDayTimeSec();
        _active.Text = Hero.GetActive().ToString();
        // The sign is there if chests are already doubled (gold) or if nothing stands against
        // buying the pack that doubles them (blue).
        _twice.Active = Hero.IsDialyActive() || Hero.WhyNotBuy(DoubleChestPack) is null;
        _twice.Skin = Hero.IsDialyActive() ? "gold" : "blue";
        _activity.Fill = ActivityFill(daily);
        foreach (var (i, chest) in _chests.Index())
        {
            bool open = daily.IsChestOpen(i);
            chest["txt"].Text = daily.Chest(i)?._need.ToString() ?? "";
            (chest["done"].Active, chest["icon"].Alpha, chest["new"].Active) = (open, open ? .5f : 1, daily.CanOpenChest(i));
        }
        _rows = [.. daily.Tasks.OrderBy(Order)];
        _tasks.Count = _rows.Length;

        // Sorts by the smallest number: tasks to claim get their negative id, so 12 comes before 5
        // as -12 is less than -5. Then follow open tasks (1), claimed ones (2) and locked ones
        // (3).
        int Order(DialyTaskData row) => !daily.IsUnlocked(row.id) ? 3 : daily.IsFinished(row.id) ? 2 : daily.CanFinishTask(row.id) ? -(int)row.id : 1; // of those to claim, the last one first
    }

    /// <summary>Returns how full the activity bar is, from 0 to 1. Each chest has an equal part of it.</summary>
    float ActivityFill(DialyTask daily)
    {
        float fill = 0, from = 0, active = Hero.GetActive();
        // Goes from chest to chest until one is missing or the activity doesn't reach past the
        // previous need. The needs must rise from chest to chest, or the division below has no
        // positive range. With four chests, the first two needing 20 and 50, an activity of 35
        // fills the first quarter and half of the second: .25 + .125 = .375.
        for (int i = 0; i < _chests.Length && daily.Chest(i)?._need is { } need && active > from; i++)
        {
            fill += Math.Min(1, (active - from) / (need - from)) / _chests.Length;
            from = need;
        }
        return fill;
    }

    void FillTask(Widget line, DialyTaskData row)
    {
        var daily = Hero.GetDialyTask();
        // A locked task counts as neither claimed nor done, whatever the other checks would say.
        bool unlocked = daily.IsUnlocked(row.id), claimed = unlocked && daily.IsFinished(row.id), done = unlocked && daily.CanFinishTask(row.id);
        (line["plate"].Skin, line["plate"].Grey, line["plate/icon"].Icon) = (done ? "color1" : "color2", !unlocked, row._icon);
        line["title"].Text = row.GetDesc();
        line["prize/txt"].Text = $"+{row._reward.data}";
        line["glow"].Active = done;
        var bar = line.Get<ProgressBar>("bar");
        bar.Text = $"{daily.GetValue(row.id)}/{row._param}";
        // A parameter of 0 would divide by zero, so at least 1 is used.
        bar.Jump((float)daily.GetValue(row.id) / Math.Max(1, row._param));
        (line["done"].Active, line["lock"].Active) = (claimed, !unlocked);
        // The hero's level is named first; the map condition is given only once that level is
        // reached.
        line["lock"].Text = unlocked ? "" : Hero.GetLevel() < row._playerlv ? Game.Texts.Format("40090002", row._playerlv) : Game.Texts.Format("1281", row._maplv);
        var act = line.Get<Button>("act");
        var tally = Tally.Of(row._type);
        // Hidden for locked and claimed tasks, and for open ones with no window to lead to. This
        // is why the handler below can rely on the tally when the task isn't done.
        act.Active = unlocked && !claimed && (done || tally?.Window is not null);
        StyleButton(act, pays: done);
        act.Clicked = () =>
        {
            if (!done)
                OpenTaskWindow(tally!);
            else if (daily.FinishTask(row.id))
            {
                Game.Sound.Interface.Play("gem");
                FlyingPrizes.Fly(line["prize"], _sun, "activity", count: row._reward.data / 5);
            }
        };
    }

    /// <summary>Makes a button claim the reward, or lead to the place where the task is done.</summary>
    static void StyleButton(Button act, bool pays)
    {
        act.Skin = pays ? "gold" : "blue";
        act["txt"].Say(pays ? "@claimTask" : "@goToTask");
    }

    /// <summary>Opens the window for a task. The way back from there leads here again.</summary>
    static void OpenTaskWindow(Tally tally, uint layer = 0) => Windows.Follow($"{tally.Window}{string.Format(tally.LinkSuffix, layer)}");

    void OnClickChest(int index)
    {
        var daily = Hero.GetDialyTask();
        if (daily.Chest(index) is not { } chest)
            return;
        Game.Sound.Interface.Play("slotget");
        // One click does two things: it opens the chest if that is possible, and otherwise falls
        // through to show what is inside.
        if (daily.OpenChest(index))
        {
            foreach (var prize in chest._prizes)
                FlyingPrizes.Fly(_chests[index], _sun, Data.GetItemData(prize._uItemID)!._icon, prize._nItemNum);
            return;
        }
        _insideTitle.Text = Game.Texts.Format("@inChest", chest._need);
        PrizeLines.Show(_prizes, chest._prizes);
        foreach (var slot in _prizes)
            slot.Mark("multiicon", Hero.IsDialyActive());
        // The special prizes are the last ones of the chest. Unused slots are cut off first, or
        // they would be counted from the end instead: with 3 prizes and 1 special, the third slot
        // gets the frame.
        foreach (var slot in _prizes.Take(chest._prizes.Count).TakeLast(chest._special))
            slot.Frame = ItemSlots.SpecialFrame;
        _inside.Active = true;
    }

    void OnClickTwice() => Windows.Of<uiOffsale>().ShowGiftBox(DoubleChestPack._id);

    void OnClickHideChest() => _inside.Active = false;
}
