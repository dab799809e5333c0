/*
 * Keeps one rung and the server's answer about it in fields, from which Refresh fills the window.
 * ShowMonster sets them, opens the window and requests the winners; the answer replaces the
 * winners and calls Windows.Changed. OnClickVS closes the window and leaves it to ClimbLadder
 * whether a fight starts.
 */
namespace Gloamhold;

/// <summary>Shows a rung of the training ladder: its monster with skills and tricks, and the heroes who have beaten it.</summary>
public sealed class uiRung : uiGameWnd
{
    const float ModelSize = .8f;
    const string NoAnswerText = "@ranksNobody";

    readonly Widget _txtLevelTitle = null!, _name = null!, _txtSkill = null!, _nobody = null!, _last = null!, _lastTitle = null!, _bestTitle = null!;
    readonly Widget[] _tfPowerRank = null!;
    readonly Button[] _btnAI = null!;
    readonly Button _go = null!;
    readonly ListView _lines = null!;
    readonly CameraPicture _cameraPlayView = null!;

    TrainPveData? _showMonster;
    PlayerInfo? _lastWinner;
    List<PlayerInfo> _best = [];
    string? _emptyText; // shown if no hero is listed; null until the server has answered

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", () => Example(10, 3)),
        ("nobody", () => Example(1, 0)),
    ];

    public void ShowMonster(TrainPveData data)
    {
        (_showMonster, _lastWinner, _best, _emptyText) = (data, null, [], Game.Network is null ? NoAnswerText : null);
        Windows.Show(this);
        // An empty answer and a failed request both leave the list empty, so each brings its own
        // text. Without a network nothing is requested, and the text set above stays.
        Game.Network?.RequestRung(data.id, (last, best) => Tell(last, best, "@rungNobody"), () => Tell(null, [], NoAnswerText));

        void Tell(PlayerInfo? last, List<PlayerInfo> best, string why)
        {
            if (_showMonster != data)
                return; // the player has opened another rung meanwhile
            (_lastWinner, _best, _emptyText) = (last, best, why);
            Windows.Changed();
        }
    }

    public override void Refresh()
    {
        if (_showMonster is not { } rung || Data.GetMonsterData(rung.idMonster) is not { } monster)
            return;
        _txtLevelTitle.Text = Game.Texts.Format("40090060", rung.id);
        FoeLook.Show(monster, _cameraPlayView, ModelSize, _name, _lines);
        _txtSkill.Text = FoeLook.SkillsOf(monster);
        uiLayerAddonDesc.ShowTricksOn(_btnAI, rung._AI);
        // With 7 rungs beaten, only rung 8 has the button, because ClimbLadder takes no rung and
        // starts the next one.
        _go.Active = rung == Hero.NextRung;
        // While the answer is awaited the text is null, so an empty list isn't yet reported as
        // nobody.
        _nobody.Active = _emptyText is not null && _best.Count == 0;
        _nobody.Say(_emptyText ?? "");
        (_lastTitle.Active, _bestTitle.Active) = (_lastWinner is not null, _best.Count > 0);
        // The last winner gets place 0, the others count from 1. Rows without a hero are hidden.
        ShowHero(_last, _lastWinner, 0);
        foreach (var (i, line) in _tfPowerRank.Index())
            ShowHero(line, _best.ElementAtOrDefault(i), (uint)i + 1);
    }

    static void ShowHero(Widget line, PlayerInfo? one, uint place)
    {
        line.Active = one is not null;
        if (one is not null)
            RankLines.Show(line, one, place, GameApplication.GetWholeTxt(one._combat));
    }

    void OnClickVS()
    {
        Close();
        Game.ClimbLadder();
    }

    void Example(uint level, int winners)
    {
        _showMonster = Data._dicTrainData[level];
        (_best, _emptyText) = ([.. SamplePlayers.Make(winners, static (one, _) => one._combat = 48200)], "@rungNobody");
        // With 0 winners this is null, which hides the last winner and his title too.
        _lastWinner = _best.FirstOrDefault();
        Windows.Show(this);
    }
}
