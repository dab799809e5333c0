namespace Gloamhold;

/// <summary>Fills a line of the template "target".</summary>
/// <param name="Title">What it asks.</param>
/// <param name="Gifts">What it brings.</param>
/// <param name="Taken">He has had that.</param>
/// <param name="Ready">He can have it.</param>
/// <param name="Claim">Takes it.</param>
readonly record struct TargetLine(string Title, IReadOnlyList<CItemInfo> Gifts, bool Taken, bool Ready, Func<bool> Claim)
{
    /// <summary>How far he is; nothing if one can't say that.</summary>
    public (string Text, float Fill)? Progress { get; init; }

    /// <summary>Why he can't have it yet, whatever he does here; nothing if he can.</summary>
    public string Lock { get; init; } = "";

    /// <summary>Fills a list with the steps of an event that counts layers, or points from the store: first what waits for him, last what he has had.</summary>
    public static void ShowSteps(ListView list, CEventData data)
    {
        var hero = GameApplication.Instance.GetPlayer()!;
        int[] order = [.. Enumerable.Range(0, data._ListEventReward.Count).Where(step => hero.IsToldOf(data, step))
            .OrderBy(step => hero.HaveGetReward(data._uID, step) ? 2 : hero.CanGetReward(data, step) ? 0 : 1)];
        list.FillCell = (index, cell) =>
        {
            int step = order[index];
            var (has, takes) = hero.GetWay(data, step);
            string title = GameApplication.Instance.Texts.Format(data._eEventType == eEventType.eEventRecharge ? "@pointsFromStore" : "1451", takes);
            var (had, can) = (hero.HaveGetReward(data._uID, step), hero.CanGetReward(data, step));
            new TargetLine(title, data._ListEventReward[step]._ListItemInfo, had, can, () => hero.TakeEventReward(data, step))
            {
                Progress = Of(has, takes),
                Lock = hero.IsActive(data) ? "" : GameApplication.Instance.Texts["@notActive"],
            }.Show(cell);
        };
        list.Count = order.Length;
    }

    /// <summary>So many of so many layers, levels or blows.</summary>
    public static (string Text, float Fill) Of(uint value, uint goal) =>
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
        act.Allow(Ready);
        act.Clicked = () =>
        {
            if (claim())
                uiManager.Instance.Of<uiGetTips>().ShowRewards(gifts);
        };
    }
}
