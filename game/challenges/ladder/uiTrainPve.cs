namespace Gloamhold;

/// <summary>The training ladder. Each rung has one monster and can be beaten once.</summary>
[Window(eUIGameWndType.eDialogTrainPve, Home = eUIGameWndType.eDialogPveCenter)]
public sealed class uiTrainPve : uiGameWnd
{
    const float LeapSeconds = .35f;

    readonly ListView _rungs = null!;
    readonly Widget _height = null!;

    bool _showsVictory; // true from a victory until the rung gets its tick

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", static () =>
        {
            Hero._trainPveLv.data = 7;
            Windows.Show<uiTrainPve>();
        }),
        ("top", static () =>
        {
            Hero._trainPveLv.data = (uint)Data._dicTrainData.Count;
            Windows.Show<uiTrainPve>();
        }),
    ];

    /// <summary>The number of rows: the beaten rungs and the next two. The row above the last rung shows the top of the ladder.</summary>
    static int RowCount => (int)Math.Min(Hero._trainPveLv.data + 2, Data._dicTrainData.Count + 1);

    public void ShowResultWnd(bool bWin, IReadOnlyCollection<Item> prizes)
    {
        Windows.Show(this);
        _rungs.ScrollTo(0);
        _showsVictory = bWin;
        if (bWin)
        {
            Windows.Of<uiGetTips>().ShowItems(prizes, "towerwin"); // in a window, even if the reward is only money
            return;
        }
        Game.Sound.Interface.Play("uiareanlose");
        Windows.Of<uiTip>().Ask(new("@defeat", "@rungLost"));
    }

    public override void Refresh()
    {
        _rungs.Count = RowCount;
        _height.Text = $"{Hero._trainPveLv.data}/{Data._dicTrainData.Count}";
    }

    protected override void OnLaidOut() => _rungs.FillCell = static (index, cell) => ShowRung(cell, (uint)(RowCount - index));

    /// <summary>After a victory, when the reward is closed, the beaten rung gets its tick and the next one its button.</summary>
    protected override void OnFrame()
    {
        if (!_showsVictory || Windows.IsOpen<uiGetTips>())
            return;
        _showsVictory = false;
        int beaten = RowCount - (int)Hero._trainPveLv.data;
        foreach (var part in (Widget?[])[_rungs.Cell(beaten)?["rung/done"], _rungs.Cell(beaten - 1)?["rung/go"]])
        {
            part?.Scale = new(.01f);
            part?.ScaleTo(1, LeapSeconds).Ease(Ease.OutBack).Real().JumpIfHidden();
        }
    }

    static void ShowRung(Widget cell, uint level)
    {
        var rung = Data._dicTrainData.GetValueOrDefault(level);
        uint beaten = Hero._trainPveLv.data;
        (cell["top"].Active, cell["rung"].Active) = (rung is null, rung is not null);
        cell.Skin = level == beaten + 1 && rung is not null ? "cardhot" : level <= beaten ? "card" : "carddim";
        if (rung is null || Data.GetMonsterData(rung.idMonster) is not { } monster)
            return;
        cell["rung/title"].Text = Game.Texts.Format("40090060", level);
        cell["rung/name"].Text = monster.getName();
        cell["rung/face"].Icon = monster._icon;
        cell["rung/face"].Grey = level > beaten + 1;
        cell["rung/trick"].Active = rung._AI.Length > 0;
        cell["rung/trick/icon"].Icon = Data.GetAICtrlData(rung._AI.FirstOrDefault())?._icon;
        (cell["rung/go"].Active, cell["rung/done"].Active, cell["rung/lock"].Active) = (level == beaten + 1, level <= beaten, level > beaten + 1);
        PrizeLines.Show(cell["rung/prizes"], rung._reward);
        cell.Get<Button>("rung/look").Clicked = () => Windows.Of<uiRung>().ShowMonster(rung);
        cell.Get<Button>("rung/go").Clicked = static () => Game.ClimbLadder();
    }

    internal void OnClickShowSystemExplain() => Windows.Of<uiExplanation>().ShowSystemExplain("40090055", "40090058");
}
