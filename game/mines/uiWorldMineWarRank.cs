using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>Who has won most metal this week in the war of all towns.</summary>
[Window(eUIGameWndType.eDialogWorldMineWarRank)]
public sealed class uiWorldMineWarRank : uiGameWnd
{
    readonly Widget _me = null!, _nobody = null!;
    readonly Widget[] _podium = null!;
    readonly ListView _lines = null!;
    readonly Countdown _left = null!;

    PlayerInfo[] _standing = [], _others = [];

    public override int Floor => 1;

    public override IEnumerable<(string Name, Action Show)> Samples => [("", () => Example(12)), ("nobody", () => Example(0))];

    static List<PlayerInfo> Best => Data._arrWorldMineWarRank;

    public override void Show()
    {
        base.Show();
        _lines.Scrolled = 0;
    }

    public override void Refresh()
    {
        Game.Network?.RequestWorldMineWarRank();
        PlayerInfo[] best = [.. Best.Take(RankLines.Podium)];
        if (!best.SequenceEqual(_standing))
            foreach (var (i, stand) in _podium.Index())
                RankLines.Stand(stand, best.ElementAtOrDefault(i), i + 1, ValueOf(best.ElementAtOrDefault(i)));
        _standing = best;
        _others = [.. Best.Skip(RankLines.Podium)];
        _lines.Count = _others.Length;
        _nobody.Active = Best.Count == 0;
        int place = Best.FindIndex(RankLines.IsHero);
        RankLines.Show(_me, RankLines.Own(Hero), (uint)(place + 1), ValueOf(Best.ElementAtOrDefault(place)));
        _left.Remaining = Math.Max(0, Player.GetEndTime("week") - (double)Game.GetServerTime());
    }

    protected override void OnLaidOut() => _lines.FillCell = (index, line) => RankLines.Show(line, _others[index], (uint)(index + RankLines.Podium + 1), ValueOf(_others[index]));

    static string ValueOf(PlayerInfo? player) => GameApplication.GetKMBTxt(player?._keyvalue ?? 0);

    static void Example(int count)
    {
        for (uint town = 2; town < 5; town++)
            Data._dicServerList.TryAdd(town, "Duskwater");
        Best.Clear();
        Best.AddRange(Enumerable.Range(0, count).Select(static i => new PlayerInfo
        {
            _idPlayer = i == 5 ? Hero._idPlayer : 1000 + (uint)i,
            _serverid = 1 + (uint)i % 4,
            _uFace = 1 + (uint)i % 11,
            _name = $"Tilda Teapot {i}",
            _keyvalue = 24000 - (uint)i * 1310,
            _playerdata = Hero.PackToJsonData(true),
        }));
        Data._worldMineWarRankRefreshTime = uint.MaxValue;
        Windows.Show<uiWorldMineWarRank>();
    }
}
