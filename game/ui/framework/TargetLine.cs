namespace Gloamhold;

/// <summary>A goal with its reward, for a line of the template "target".</summary>
/// <param name="Title">What the player has to do.</param>
/// <param name="Taken">True if the hero has had the reward.</param>
/// <param name="Ready">True if the hero can take the reward now.</param>
/// <param name="Claim">Takes the reward; returns false if that is impossible.</param>
readonly record struct TargetLine(string Title, IReadOnlyList<CItemInfo> Gifts, bool Taken, bool Ready, Func<bool> Claim)
{
    /// <summary>The progress as a text and as a share from 0 to 1; null if it can't be measured.</summary>
    public (string Text, float Fill)? Progress { get; init; }

    /// <summary>Why the reward can't be had yet, whatever the hero does; empty if it can.</summary>
    public string Lock { get; init; } = "";

    /// <summary>Fills a list with the steps of an event that counts layers or store points: first those that can be claimed, last those already taken.</summary>
    public static void ShowSteps(ListView list, CEventData data)
    {
        var hero = GameApplication.Instance.GetPlayer()!;
        int[] order = [.. Enumerable.Range(0, data._ListEventReward.Count).Where(step => hero.IsStepVisible(data, step))
            .OrderBy(step => hero.HaveGetReward(data._uID, step) ? 2 : hero.CanGetReward(data, step) ? 0 : 1)];
        list.FillCell = (index, cell) =>
        {
            int step = order[index];
            var (has, takes) = hero.GetStepProgress(data, step);
            string title = GameApplication.Instance.Texts.Format(data._eEventType == eEventType.eEventRecharge ? "@pointsFromStore" : "1451", takes);
            var (had, can) = (hero.HaveGetReward(data._uID, step), hero.CanGetReward(data, step));
            new TargetLine(title, data._ListEventReward[step]._ListItemInfo, had, can, () => hero.TakeEventReward(data, step))
            {
                Progress = ProgressOf(has, takes),
                Lock = hero.IsActive(data) ? "" : GameApplication.Instance.Texts["@notActive"],
            }.Show(cell);
        };
        list.Count = order.Length;
    }

    /// <summary>Returns the progress towards a number as a text and a share: "3/10" and 0.3.</summary>
    public static (string Text, float Fill) ProgressOf(uint value, uint goal) =>
        ($"{GameApplication.GetWholeTxt(Math.Min(value, goal))}/{GameApplication.GetWholeTxt(goal)}", Math.Min(1, (float)value / Math.Max(1, goal)));

    public void Show(Widget cell)
    {
        var (gifts, claim) = (Gifts, Claim);
        PrizeLines.Show(cell["gives"], gifts);
        cell["ask/title"].Text = Title;
        var bar = cell.Get<ProgressBar>("ask/bar");
        bar.Active = Progress is not null;
        if (Progress is var (text, fill))
        {
            bar.Text = text;
            bar.Jump(fill);
        }
        bool open = Lock.Length == 0;
        (cell["glow"].Active, cell["done"].Active, cell["lock"].Active) = (Ready, Taken, !Taken && !open);
        cell["lock"].Text = $"<icon=lock> {Lock}";
        var act = cell.Get<Button>("act");
        act.Active = !Taken && open;
        act.EnableIf(Ready);
        act.Clicked = () =>
        {
            if (claim())
                uiManager.Instance.Of<uiGetTips>().ShowRewards(gifts);
        };
    }
}
