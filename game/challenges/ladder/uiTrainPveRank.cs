namespace Gloamhold;

/// <summary>The ranking of the training ladder. When the player reaches the last row, the window requests more.</summary>
public sealed class uiTrainPveRank : uiGameWnd
{
    const uint RefreshInterval = 300; // seconds
    const uint UnrankedPlace = 10000; // the place shown for a hero who has none, as "10000+"

    readonly ListView _lines = null!;
    readonly Widget _me = null!, _nobody = null!;
    readonly Widget[] _podium = null!;
    readonly Countdown _next = null!;

    readonly List<PlayerInfo> _totalRankData = [];
    int _maxTotalCount; // the number of entries that the server has
    uint _myRank, _uNextFreshTime, _rungAtRequest;
    Language _languageAtRequest;
    bool _loadTotalRank; // true while a request is under way

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", () =>
        {
            Data._dicServerList.TryAdd(4, "Duskwater");
            _totalRankData.Clear();
            _totalRankData.AddRange(SamplePlayers.Make(12, static (one, i) => (one._keyvalue, one._combat, one._serverid, one._playerdata) = (100 - i, 1_111_853, 4, Hero.PackToJsonData(bSynch: true))));
            (_myRank, _maxTotalCount, _uNextFreshTime) = (41, 12, Game.GetServerTime() + RefreshInterval);
            Windows.Show(this);
        }),
    ];

    Podium Podium => field ??= new(_podium);

    public override void Show()
    {
        base.Show();
        if (!Network.IsStillValid(_uNextFreshTime) || _totalRankData.Count == 0 || _rungAtRequest != Hero._trainPveLv.data || _languageAtRequest != Game.Texts.Language)
            RequestTotalRankData(keptRows: 0);
    }

    public override void Refresh()
    {
        Podium.Show(_totalRankData, static one => $"{FormatRung(one._keyvalue)} · {FormatPower(one)}", showsTowns: false);
        _lines.Count = Math.Max(0, _totalRankData.Count - RankLines.PodiumPlaces);
        _nobody.Active = _totalRankData.Count == 0 && !_loadTotalRank;
        var own = RankLines.MakeHeroEntry(Hero);
        (own._keyvalue, own._combat) = (Hero._trainPveLv.data, Hero.GetFightVaule());
        ShowClimber(_me, own, _myRank);
        if (_myRank == 0)
            _me["place"].Text = $"{UnrankedPlace}+";
        _next.Remaining = Math.Max(0, (long)_uNextFreshTime - Game.GetServerTime());
    }

    protected override void OnLaidOut()
    {
        _lines.FillCell = (index, line) =>
        {
            int place = index + RankLines.PodiumPlaces + 1;
            ShowClimber(line, _totalRankData[place - 1], (uint)place);
            if (place == _totalRankData.Count && place < _maxTotalCount)
                RequestTotalRankData(place);
        };
        _next.Ended = () =>
        {
            if (Root.Active)
                RequestTotalRankData(keptRows: 0);
        };
    }

    /// <summary>Fills a row. It shows the power too, because heroes on the same rung are ordered by it.</summary>
    static void ShowClimber(Widget line, PlayerInfo climber, uint place) =>
        RankLines.Show(line, climber, place, FormatRung(climber._keyvalue), FormatPower(climber));

    static string FormatPower(PlayerInfo climber) => $"<icon=swords> {GameApplication.GetWholeTxt(climber._combat)}";

    static string FormatRung(uint height) => height == 0 ? "–" : Game.Texts.Format("40090060", height);

    /// <param name="keptRows">The number of rows to keep. Those after them are replaced.</param>
    void RequestTotalRankData(int keptRows)
    {
        if (_loadTotalRank || Game.Network is not { } network)
            return;
        (_loadTotalRank, _uNextFreshTime, _rungAtRequest, _languageAtRequest) = (true, Game.GetServerTime() + RefreshInterval, Hero._trainPveLv.data, Game.Texts.Language);
        network.RequestLadder(keptRows, (own, all, page) =>
        {
            (_myRank, _maxTotalCount) = (own, all);
            _totalRankData.RemoveRange(keptRows, _totalRankData.Count - keptRows);
            _totalRankData.AddRange(page);
            Settle();
        }, () =>
        {
            _maxTotalCount = _totalRankData.Count; // so that the last row doesn't repeat the request forever
            Settle();
        });

        void Settle()
        {
            _loadTotalRank = false;
            Windows.Changed();
        }
    }
}
