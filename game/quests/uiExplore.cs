/*
 * Shows the levels of the explorer pass with a free prize and a pack prize for each, next to the
 * tasks that give experience. Show brings the pass up to date, refreshes and scrolls to the level
 * that matters now. Refresh stores the sorted tasks and sets the list lengths, and the lists draw
 * their cells through ShowLevel and ShowTask. Clicking a waiting prize goes through Claim, which
 * leaves the decision to the pass. When the countdown ends, the pass is updated again and the
 * windows are told of the change.
 */
namespace Gloamhold;

/// <summary>The explorer pass: the prizes of its levels on the left, the tasks on the right.</summary>
[Window(eUIGameWndType.eDialogExplore)]
public sealed class uiExplore : uiGameWnd
{
    const int MaxStepMarks = 5;

    readonly Widget _purses = null!, _level = null!, _empty = null!, _shut = null!, _openLabel = null!, _forever = null!;
    readonly Countdown _left = null!;
    readonly ProgressBar _exp = null!;
    readonly ListView _levels = null!, _tasks = null!;
    readonly Button _all = null!, _open = null!;
    readonly Tab _missions = null!, _daily = null!;

    /// <summary>
    /// The tasks in the order shown. Cells look up their task here by index, so it must be replaced
    /// together with the length of the list.
    /// </summary>
    ExploreTaskIns[] _shownTasks = [];

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        .. base.Samples,
        ("far", () =>
        {
            Hero.GetExploreTask().CheckUpdate();
            foreach (var kind in Enum.GetValues<_eExploreTaskType>())
                Hero.GetExploreTask().AddTaskVal(kind, 50);
            Windows.Show(this);
        }),
        ("forever", () =>
        {
            Hero.GetRoleRight().AddRight(Data._dicRightData.First(static right => right.Value._type == eAddonEffectType.eAETExploredForever).Key, _eRightEvent.Ever);
            Windows.Show(this);
        }),
    ];

    static ExploreTask Pass => Hero.GetExploreTask();

    public override void Show()
    {
        // Must come before Refresh, which reads the level, prizes and tasks from the pass.
        Pass.CheckUpdate();
        Refresh();
        // Scrolls to the first prize that can be taken, or else to the level after the current
        // one. Levels count from 1 and cells from 0, hence the last subtraction: at level 7 with
        // nothing to take, the target is level 8 in cell 7.
        _levels.ScrollTo((int)(Pass.Prizes.FirstOrDefault(Pass.CanTake)?.Level ?? Pass.GetLevel() + 1) - 1);
        base.Show();
    }

    public override void Refresh()
    {
        PurseRow.Show(_purses, Hero);
        _empty.Active = Pass.Prizes.Count == 0;
        _left.Active = !_empty.Active;
        // With no time left, the countdown isn't set again.
        if (Pass.GetLeftTime() is not 0 and var left)
            _left.Remaining = left;
        _level.Text = Game.Texts.Format("1224", Pass.GetLevel());
        var (has, needs) = Pass.GetExp();
        // At the top level a text and a full bar replace the experience, so the division below
        // isn't used there.
        bool top = Pass.GetLevel() == Pass.GetMaxLevel();
        _exp.Text = top ? Game.Texts["991024"] : $"{has}/{needs}";
        _exp.Fill = top ? 1 : (float)has / needs;
        // False sorts before true, so unfinished tasks come first, and otherwise the order of the
        // pass is kept.
        _shownTasks = [.. Pass.Tasks.OrderBy(static task => task.IsAllFinish())];
        _tasks.Count = _shownTasks.Length;
        _levels.Count = (int)Pass.GetMaxLevel();
        _all.EnableIf(Pass.HaveReward());
        _shut.Active = Pass.UnlockLevel == 0;
        (_open.Active, _forever.Active) = (Pass.OfferedPack is not null, Pass.IsForever);
        _openLabel.Say(_shut.Active ? "@openRow" : "@passFurther");
        uiMission.ShowTabs(_missions, _daily);
    }

    protected override void OnLaidOut()
    {
        _left.Sentence = "@seasonLeft";
        _left.Ended = () =>
        {
            Pass.CheckUpdate();
            Windows.Changed();
        };
        _levels.FillCell = (index, cell) => ShowLevel(cell, (uint)index + 1);
        _tasks.FillCell = (index, cell) => ShowTask(cell, _shownTasks[index]);
    }

    void ShowLevel(Widget cell, uint level)
    {
        bool reached = level <= Pass.GetLevel();
        cell["medal"].Skin = reached ? "pill-gold" : "pill-dark";
        cell["medal/txt"].Text = level.ToString();
        ShowPrize(cell.Get<Slot>("prize"), Pass.GetPrize(level, needsPack: false));
        ShowPrize(cell.Get<Slot>("more"), Pass.GetPrize(level, needsPack: true));
    }

    void ShowPrize(Slot slot, ExplorePrize? prize)
    {
        slot.Active = prize is not null;
        if (prize is null)
            return;
        slot.Show(prize.Id, prize.Count);
        bool waits = Pass.CanTake(prize);
        slot.Mark("select", waits);
        slot.Mark("has", waits);
        slot.Mark("equip", prize.Taken);
        // Pack prizes are locked above the unlocked level: with UnlockLevel 10, the one of level
        // 10 is free of the lock and that of level 11 has it. Free prizes don't get this mark.
        slot.Mark("lock", prize.NeedsPack && prize.Level > Pass.UnlockLevel);
        slot.Alpha = prize.Taken ? .5f : 1;
        if (waits)
            slot.Clicked = () => Claim(slot, prize);
    }

    void Claim(Slot slot, ExplorePrize prize)
    {
        // The pass has the last word. If it refuses, there is neither sound nor flying prize.
        if (!Pass.Take(prize))
            return;
        Game.Sound.Interface.Play("uigetreward");
        PurseRow.FlyPrize(_purses, slot, prize.Id, prize.Count);
    }

    static void ShowTask(Widget cell, ExploreTaskIns task)
    {
        var data = task.Data;
        cell["title"].Text = data.GetDesc();
        var bar = cell.Get<ProgressBar>("bar");
        bar.Text = $"{task.Count}/{data.Limit}";
        bar.Jump((float)task.Count / data.Limit);
        cell["exp/txt"].Text = $"+{data.exp.data}";
        // Whole steps only: a count of 7 with 3 per step gives 2 gold marks, and the marks are
        // labelled 3, 6, 9 and so on.
        uint steps = task.Count / data.count.data;
        for (uint mark = 0; mark < MaxStepMarks; mark++)
        {
            var step = cell[$"steps/step{mark}"];
            step.Active = mark < data.timesLimit.data;
            step.Skin = mark < steps ? "pill-gold" : "pill-dark";
            step["txt"].Text = (data.count.data * (mark + 1)).ToString();
        }
        (cell["done"].Active, cell["exp"].Active) = (task.IsAllFinish(), !task.IsAllFinish());
    }

    void OnClickReward() => Windows.Of<uiGetTips>().ShowRewards(Pass.GetReward());

    /// <summary>
    /// Needs an offered pack; Refresh shows the open button only while there is one.
    /// </summary>
    void OnClickShowGift() => Windows.Of<uiOffsale>().ShowGiftBox(Data.GetGiftBoxByProductID(Pass.OfferedPack!)!._id);

    void OnClickShowSystemExplain() => Windows.Of<uiExplanation>().ShowSystemExplain("991025", "991026");

    void OnClickMissions() => Windows.Of<uiMission>().ShowPage(daily: false);

    void OnClickDaily() => Windows.Of<uiMission>().ShowPage(daily: true);
}
