/*
 * Lists the runs in the hero's result log, one cell each. Refresh sets the number of cells and the
 * height of the panel, and FillCell reads each run straight from the log when its cell is filled.
 */
namespace Gloamhold;

/// <summary>The log of the hero's last runs and their gains, the newest first.</summary>
public sealed class uiLog : uiGameWnd
{
    const float FrameHeight = 90, RunHeight = 216, MinHeight = 420, MaxHeight = 960;

    readonly Widget _panel = null!, _none = null!;
    readonly ListView _runs = null!;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", static () =>
        {
            Hero._arrGameResultLog.Add(new(Game.GetServerTime() - 90_000, Layer: 7, Exp: 840, Levels: 0, Gold: 620, [(401001, 2)]));
            Hero._arrGameResultLog.Add(new(Game.GetServerTime(), Layer: 42, Exp: 1_250_000, Levels: 2, Gold: 98_400, [(102006, 1), (401001, 5), (403002, 1)]));
            Windows.Show<uiLog>();
        }),
    ];

    public override void Refresh()
    {
        _none.Active = Hero._arrGameResultLog.Count == 0;
        _runs.Count = Hero._arrGameResultLog.Count;
        // One run would need 90 + 216 = 306 and gets the minimum of 420; four need 954 and just
        // fit; from five on, the height stays at 960.
        _panel.Height = Math.Clamp(FrameHeight + _runs.Count * RunHeight, MinHeight, MaxHeight);
    }

    protected override void OnLaidOut() => _runs.FillCell = static (index, cell) =>
    {
        // New runs are appended, so the log is read from its end: cell 0 shows ^1, the last entry.
        var run = Hero._arrGameResultLog[^(index + 1)];
        cell["layer"].Text = run.Layer == 0 ? "" : Phrases.Layer(run.Layer); // older builds didn't save it
        cell["date"].Text = run.Time == 0 ? "" : uiManager.GetDateTime(run.Time);
        cell["exp"].Text = GameApplication.GetKMBTxt(run.Exp);
        cell["gold"].Text = GameApplication.GetKMBTxt(run.Gold);
        cell["levels"].Active = run.Levels > 0;
        cell["levels/up"].Text = $"+{run.Levels}";
        cell["finds"].Children.OfType<Slot>().Fill(run.Finds, static (slot, find) => slot.Show(find.Id, find.Count));
    };
}
