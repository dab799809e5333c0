namespace Gloamhold;

/// <summary>Shows the rankings of the town or of all towns: a podium, a list, and always the hero's own place. A click on that scrolls to his line.</summary>
[Window(eUIGameWndType.eDialogRankType)]
public sealed class uiRank : uiGameWnd
{
    const uint PageSize = 100;
    const int LinesAbove = 2; // lines that stay visible above the hero's own after scrolling to it
    const string WantedName = "^_^"; // a player with this name is marked as wanted in the rankings of all towns

    static readonly eC2SRankType[] _tabKinds = [eC2SRankType.eC2SRTPlayerPvp, eC2SRankType.eC2SRTPlayerPower, eC2SRankType.eC2SRTPlayerMapLevel]; // in the order of the tabs

    readonly Widget[] _podium = null!;
    readonly Widget _me = null!, _nobody = null!;
    readonly Tab[] _kinds = null!;
    readonly Toggle[] _reaches = null!; // rankings of the hero's town, or of all towns
    readonly ListView _lines = null!;
    readonly Countdown _left = null!;

    /// <summary>The first three of each ranking. They are kept, because later pages don't contain them.</summary>
    readonly Dictionary<(bool World, eC2SRankType Kind), PlayerInfo[]> _best = [];

    eC2SRankType _kind = _tabKinds[0];
    PlayerInfo[] _listedPlayers = [];
    bool _scrollsToHero, _hasScrolledToHero;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", () => ShowSample(1)),
        ("further", () => ShowSample(701)),
        ("world", () =>
        {
            Data._dicServerList[2] = "Duskwater";
            _reaches[1].On = true;
            ShowSample(1);
        }),
        ("nobody", () => { ShownRanking.Clear(); Windows.Show(this); }),
    ];

    Podium Podium => field ??= new(_podium);

    bool ShowsAllTowns => _reaches[1].On;

    List<PlayerInfo> ShownRanking => ShowsAllTowns ? Data.GetWorldRank(_kind) : Data.GetRank(_kind);

    uint HeroPlace => ShowsAllTowns ? ShownRanking.Find(RankLines.IsHero)?._uWorldRank ?? 0 : _kind switch
    {
        eC2SRankType.eC2SRTPlayerPower => Hero._uPowerRank,
        eC2SRankType.eC2SRTPlayerMapLevel => Hero._uExploreMapLevelRank,
        _ => Hero.IsRanked ? Hero.GetPVPRank() : 0,
    };

    public override void Show()
    {
        base.Show();
        ResetScrolling();
        RequestPage(0);
    }

    /// <summary>Closes the window. The next visit begins with the arena.</summary>
    public override void Hide()
    {
        base.Hide();
        _kind = _tabKinds[0];
        _kinds[0].On = true;
    }

    public override void Refresh()
    {
        _reaches[0].Children.OfType<Widget>().First().Say(Data.GetTownName(Hero._idServer) is { Length: > 0 } town ? town : "@ranksTown");
        var list = ShownRanking;
        if (list.Count >= RankLines.PodiumPlaces && list[0]._uWorldRank == 1)
            _best[(ShowsAllTowns, _kind)] = [.. list.Take(RankLines.PodiumPlaces)];
        Podium.Show(_best.GetValueOrDefault((ShowsAllTowns, _kind), []), ValueOf);
        // The server adds the hero at the end of each page for all towns. He is only shown if his place follows the others.
        _listedPlayers = [.. list.Where((player, i) => player._uWorldRank > RankLines.PodiumPlaces && player._uWorldRank == list[0]._uWorldRank + i)];
        _lines.Count = _listedPlayers.Length;
        int line = Array.FindIndex(_listedPlayers, RankLines.IsHero);
        if (_scrollsToHero && line >= 0)
        {
            (_scrollsToHero, _hasScrolledToHero) = (false, true);
            _lines.ScrollTo(Math.Max(0, line - LinesAbove));
        }
        _nobody.Active = IsServerSilent && list.Count == 0;
        var own = RankLines.MakeHeroEntry(Hero);
        (own._combat, own._keyvalue) = (Hero.GetFightVaule(), Hero.GetMaxMapLev());
        ShowLine(_me, own, HeroPlace);
        ((Button)_me).Clicked = ScrollToHero;
        _left.Active = !ShowsAllTowns || _kind != eC2SRankType.eC2SRTPlayerPvp; // the arenas of all towns have no daily update: their ranking changes with every duel
        _left.Remaining = Player.GetNextDayTimeSec();
    }

    protected override void OnLaidOut()
    {
        _lines.FillCell = (index, line) => ShowLine(line, _listedPlayers[index], _listedPlayers[index]._uWorldRank);
        foreach (var (i, tab) in _kinds.Index())
            tab.Changed = on =>
            {
                if (!on || _kind == _tabKinds[i])
                    return;
                _kind = _tabKinds[i];
                ResetScrolling();
                RequestPage(0);
            };
        _reaches[1].Changed = _ =>
        {
            ResetScrolling();
            RequestPage(0);
        };
    }

    void ShowLine(Widget line, PlayerInfo player, uint place)
    {
        RankLines.Show(line, player, place, ValueOf(player));
        line["icon"].Icon = _kind == eC2SRankType.eC2SRTPlayerMapLevel ? "map" : "swords";
        line["wanted"].Active = ShowsAllTowns && player._name == WantedName;
    }

    /// <summary>Scrolls to the hero's own line or, if that was done, back to the top.</summary>
    void ScrollToHero()
    {
        bool seeks = !_hasScrolledToHero && HeroPlace > RankLines.PodiumPlaces;
        ResetScrolling();
        _scrollsToHero = seeks;
        RequestPage(seeks ? (HeroPlace - 1) / PageSize : 0);
    }

    void ResetScrolling() => (_lines.ScrollPosition, _scrollsToHero, _hasScrolledToHero) = (0, false, false);

    void RequestPage(uint page) => AskServer((network, failed) =>
    {
        if (ShowsAllTowns)
            network.RequestWorldRankListInfo(_kind, page, failed);
        else
            network.RequestRankListInfo(_kind, page, failed);
    });

    string ValueOf(PlayerInfo? player) => player is null ? ""
        : _kind == eC2SRankType.eC2SRTPlayerMapLevel ? Phrases.Layer(player._keyvalue)
        : GameApplication.GetWholeTxt(player._combat);

    void ShowSample(uint firstPlace)
    {
        ShownRanking.Clear();
        ShownRanking.AddRange(SamplePlayers.Make(8, (one, i) =>
            (one._serverid, one._uWorldRank, one._combat, one._playerdata) = (ShowsAllTowns ? 2u : 0, firstPlace + i, 790_000 - i * 1234, i < RankLines.PodiumPlaces ? Hero.PackToJsonData(bSynch: true) : "")));
        Hero._uPVPRank.data = firstPlace + 5;
        Windows.Show(this);
    }
}
