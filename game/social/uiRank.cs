namespace Gloamhold;

/// <summary>Shows the rankings of the town or of all towns: a podium, a list, and always the hero's own place. A click on that scrolls to his line.</summary>
[Window(eUIGameWndType.eDialogRankType)]
public sealed class uiRank : uiGameWnd
{
    const uint Page = 100;
    const int LinesAbove = 2; // lines that stay visible above the hero's own after scrolling to it
    const string Smile = "^_^"; // a player with this name is marked as wanted in the rankings of all towns

    static readonly eC2SRankType[] _order = [eC2SRankType.eC2SRTPlayerPvp, eC2SRankType.eC2SRTPlayerPower, eC2SRankType.eC2SRTPlayerMapLevel]; // in the order of the tabs

    readonly Widget[] _podium = null!;
    readonly Widget _me = null!, _nobody = null!;
    readonly Tab[] _kinds = null!;
    readonly Toggle[] _reaches = null!; // the hero's town, all towns
    readonly ListView _lines = null!;
    readonly Countdown _left = null!;

    /// <summary>The first three of each ranking. They are kept, because later pages don't contain them.</summary>
    readonly Dictionary<(bool World, eC2SRankType Kind), PlayerInfo[]> _best = [];

    eC2SRankType _kind = _order[0];
    PlayerInfo[] _shown = [];
    bool _silent, _seeks, _found;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", () => Example(1)),
        ("further", () => Example(701)),
        ("world", () =>
        {
            Data._dicServerList[2] = "Duskwater";
            _reaches[1].On = true;
            Example(1);
        }),
        ("nobody", () => { Standing.Clear(); Windows.Show(this); }),
    ];

    Podium Podium => field ??= new(_podium);

    bool World => _reaches[1].On;

    List<PlayerInfo> Standing => World ? Data.GetWorldRank(_kind) : Data.GetRank(_kind);

    uint Place => World ? Standing.Find(RankLines.IsHero)?._uWorldRank ?? 0 : _kind switch
    {
        eC2SRankType.eC2SRTPlayerPower => Hero._uPowerRank,
        eC2SRankType.eC2SRTPlayerMapLevel => Hero._uExploreMapLevelRank,
        _ => Hero.IsRanked ? Hero.GetPVPRank() : 0,
    };

    public override void Show()
    {
        base.Show();
        Begin();
        Ask(0);
    }

    /// <summary>Closes the window. The next visit begins with the arena.</summary>
    public override void Hide()
    {
        base.Hide();
        _kind = _order[0];
        _kinds[0].On = true;
    }

    public override void Refresh()
    {
        _reaches[0].Children.OfType<Widget>().First().Say(Data.GetTownName(Hero._idServer) is { Length: > 0 } town ? town : "@ranksTown");
        var list = Standing;
        if (list.Count >= RankLines.Podium && list[0]._uWorldRank == 1)
            _best[(World, _kind)] = [.. list.Take(RankLines.Podium)];
        Podium.Show(_best.GetValueOrDefault((World, _kind), []), Value);
        // The server adds the hero at the end of each page for all towns. He is only shown if his place follows the others.
        _shown = [.. list.Where((player, i) => player._uWorldRank > RankLines.Podium && player._uWorldRank == list[0]._uWorldRank + i)];
        _lines.Count = _shown.Length;
        int line = Array.FindIndex(_shown, RankLines.IsHero);
        if (_seeks && line >= 0)
        {
            (_seeks, _found) = (false, true);
            _lines.ScrollTo(Math.Max(0, line - LinesAbove));
        }
        _nobody.Active = _silent && list.Count == 0;
        var own = RankLines.Own(Hero);
        (own._combat, own._keyvalue) = (Hero.GetFightVaule(), Hero.GetMaxMapLev());
        Fill(_me, own, Place);
        ((Button)_me).Clicked = Seek;
        _left.Active = !World || _kind != eC2SRankType.eC2SRTPlayerPvp; // the arenas of all towns have no daily update: their ranking changes with every duel
        _left.Remaining = Player.GetNextDayTimeSec();
    }

    protected override void OnLaidOut()
    {
        _lines.FillCell = (index, line) => Fill(line, _shown[index], _shown[index]._uWorldRank);
        foreach (var (i, tab) in _kinds.Index())
            tab.Changed = on =>
            {
                if (!on || _kind == _order[i])
                    return;
                _kind = _order[i];
                Begin();
                Ask(0);
            };
        _reaches[1].Changed = _ =>
        {
            Begin();
            Ask(0);
        };
    }

    void Fill(Widget line, PlayerInfo player, uint place)
    {
        RankLines.Show(line, player, place, Value(player));
        line["icon"].Icon = _kind == eC2SRankType.eC2SRTPlayerMapLevel ? "map" : "swords";
        line["wanted"].Active = World && player._name == Smile;
    }

    /// <summary>Scrolls to the hero's own line or, if that was done, back to the top.</summary>
    void Seek()
    {
        bool seeks = !_found && Place > RankLines.Podium;
        Begin();
        _seeks = seeks;
        Ask(seeks ? (Place - 1) / Page : 0);
    }

    void Begin() => (_lines.Scrolled, _seeks, _found) = (0, false, false);

    void Ask(uint page)
    {
        _silent = Game.Network is null;
        if (World)
            Game.Network?.RequestWorldRankListInfo(_kind, page, Fail);
        else
            Game.Network?.RequestRankListInfo(_kind, page, Fail);

        void Fail()
        {
            _silent = true;
            Windows.Changed();
        }
    }

    string Value(PlayerInfo? player) => player is null ? ""
        : _kind == eC2SRankType.eC2SRTPlayerMapLevel ? Phrases.Layer(player._keyvalue)
        : GameApplication.GetWholeTxt(player._combat);

    void Example(uint first)
    {
        Standing.Clear();
        Standing.AddRange(SamplePlayers.Make(8, (one, i) =>
            (one._serverid, one._uWorldRank, one._combat, one._playerdata) = (World ? 2u : 0, first + i, 790_000 - i * 1234, i < RankLines.Podium ? Hero.PackToJsonData(true) : "")));
        Hero._uPVPRank.data = first + 5;
        Windows.Show(this);
    }
}
