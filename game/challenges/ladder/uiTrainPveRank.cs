namespace Gloamhold;

/// <summary>The ranking of the training ladder. When the player reaches the last row, the window requests more.</summary>
public sealed class uiTrainPveRank : uiGameWnd
{
    const uint Freshness = 300; // seconds
    const uint Beyond = 10000; // the place shown for a hero who has none, as "10000+"

    readonly ListView _lines = null!;
    readonly Widget _me = null!, _nobody = null!;
    readonly Widget[] _podium = null!;
    readonly Countdown _next = null!;

    readonly List<PlayerInfo> _totalRankData = [];
    int _maxTotalCount;
    uint _myRank, _uNextFreshTime, _climbed;
    Language _told;
    bool _loadTotalRank;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", () =>
        {
            Data._dicServerList.TryAdd(4, "Duskwater");
            _totalRankData.Clear();
            _totalRankData.AddRange(SamplePlayers.Make(12, static (one, i) => (one._keyvalue, one._combat, one._serverid, one._playerdata) = (100 - i, 1_111_853, 4, Hero.PackToJsonData(true))));
            (_myRank, _maxTotalCount, _uNextFreshTime) = (41, 12, Game.GetServerTime() + Freshness);
            Windows.Show(this);
        }),
    ];

    Podium Podium => field ??= new(_podium);

    public override void Show()
    {
        base.Show();
        if (!Network.Holds(_uNextFreshTime) || _totalRankData.Count == 0 || _climbed != Hero._trainPveLv.data || _told != Game.Texts.Language)
            RequestTotalRankData(0);
    }

    public override void Refresh()
    {
        Podium.Show(_totalRankData, static one => $"{Rung(one._keyvalue)} · {PowerOf(one)}", towns: false);
        _lines.Count = Math.Max(0, _totalRankData.Count - RankLines.Podium);
        _nobody.Active = _totalRankData.Count == 0 && !_loadTotalRank;
        var own = RankLines.Own(Hero);
        (own._keyvalue, own._combat) = (Hero._trainPveLv.data, Hero.GetFightVaule());
        ShowClimber(_me, own, _myRank);
        if (_myRank == 0)
            _me["place"].Text = $"{Beyond}+";
        _next.Remaining = Math.Max(0, (long)_uNextFreshTime - Game.GetServerTime());
    }

    protected override void OnLaidOut()
    {
        _lines.FillCell = (index, line) =>
        {
            int place = index + RankLines.Podium + 1;
            ShowClimber(line, _totalRankData[place - 1], (uint)place);
            if (place == _totalRankData.Count && place < _maxTotalCount)
                RequestTotalRankData(place);
        };
        _next.Ended = () =>
        {
            if (Root.Active)
                RequestTotalRankData(0);
        };
    }

    /// <summary>Fills a row. It also shows the power, because of two heroes on the same rung the stronger one comes first.</summary>
    static void ShowClimber(Widget line, PlayerInfo climber, uint place) =>
        RankLines.Show(line, climber, place, Rung(climber._keyvalue), PowerOf(climber));

    static string PowerOf(PlayerInfo climber) => $"<icon=swords> {GameApplication.GetWholeTxt(climber._combat)}";

    static string Rung(uint height) => height == 0 ? "–" : Game.Texts.Format("40090060", height);

    /// <param name="from">The number of rows to keep. Those after them are replaced.</param>
    void RequestTotalRankData(int from)
    {
        if (_loadTotalRank || Game.Network is not { } network)
            return;
        (_loadTotalRank, _uNextFreshTime, _climbed, _told) = (true, Game.GetServerTime() + Freshness, Hero._trainPveLv.data, Game.Texts.Language);
        network.RequestLadder(from, (own, all, page) =>
        {
            (_myRank, _maxTotalCount) = (own, all);
            _totalRankData.RemoveRange(from, _totalRankData.Count - from);
            _totalRankData.AddRange(page);
            Settle();
        }, () =>
        {
            _maxTotalCount = _totalRankData.Count; // or the last row would send the request again and again
            Settle();
        });

        void Settle()
        {
            _loadTotalRank = false;
            Windows.Changed();
        }
    }
}
