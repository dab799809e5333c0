/*
 * Draws the ranking that Data holds and asks the server for news in the same refresh. Refresh
 * doesn't wait: the answer's callback calls Windows.Changed, so that the window can draw again.
 * The first places go to the podium; the rest are copied to _others, from which FillCell fills the
 * lines by index.
 */
namespace Gloamhold;

/// <summary>This week's ranking of the war for the mines of all towns, by the metal won.</summary>
[Window(eUIGameWndType.eDialogWorldMineWarRank)]
public sealed class uiWorldMineWarRank : uiGameWnd
{
    readonly Widget _me = null!, _nobody = null!;
    readonly Widget[] _podium = null!;
    readonly ListView _lines = null!;
    readonly Countdown _left = null!, _next = null!;

    PlayerInfo[] _others = [];

    public override IEnumerable<(string Name, Action Show)> Samples => [("", () => Example(12)), ("nobody", () => Example(0))];

    Podium Podium => field ??= new(_podium);

    static List<PlayerInfo> Best => Data._arrWorldMineWarRank;

    public override void Show()
    {
        base.Show();
        _lines.ScrollPosition = 0;
    }

    public override void Refresh()
    {
        Game.Network?.RequestWorldMineWarRank(answered =>
        {
            IsServerSilent = !answered;
            Windows.Changed();
        });
        Podium.Show(Best, ValueOf);
        _others = [.. Best.Skip(RankLines.PodiumPlaces)];
        _lines.Count = _others.Length;
        (_nobody.Active, _nobody.TextId) = (Best.Count == 0, IsServerSilent ? "@ranksNobody" : "@mineNoRank");
        // FindIndex gives -1 if the hero isn't listed; he then gets place 0 and, as
        // ElementAtOrDefault returns null, the value 0. Index 4 becomes place 5.
        int place = Best.FindIndex(RankLines.IsHero);
        RankLines.Show(_me, RankLines.MakeHeroEntry(Hero), (uint)(place + 1), ValueOf(Best.ElementAtOrDefault(place)));
        // An unlisted hero is somewhere behind the list: with 50 entries he sees "50+".
        if (place < 0 && Best.Count > 0)
            _me["place"].Text = $"{Best.Count}+";
        _left.Remaining = Math.Max(0, Player.GetEndTime("week") - (double)Game.GetServerTime());
        _next.Active = Data._worldMineWarRankRefreshTime > Game.GetServerTime();
        if (_next.Active)
            _next.Remaining = Data._worldMineWarRankRefreshTime - (double)Game.GetServerTime();
    }

    protected override void OnLaidOut()
    {
        // The lines continue after the podium, so index 0 is place PodiumPlaces + 1.
        _lines.FillCell = (index, line) => RankLines.Show(line, _others[index], (uint)(index + RankLines.PodiumPlaces + 1), ValueOf(_others[index]));
        _next.Ended = Windows.Changed; // the refresh requests the ranking again
    }

    static string ValueOf(PlayerInfo? player) => GameApplication.GetWholeTxt(player?._keyvalue ?? 0);

    static void Example(int count)
    {
        for (uint town = 2; town < 5; town++)
            Data._dicServerList.TryAdd(town, "Duskwater");
        Best.Clear();
        // Values fall by 1310 per place, from 24000 to 9590 for the twelfth; the sixth entry poses
        // as the hero.
        Best.AddRange(SamplePlayers.Make(count, static (one, i) =>
        {
            (one._serverid, one._keyvalue, one._playerdata) = (1 + i % 4, 24000 - i * 1310, Hero.PackToJsonData(bSynch: true));
            if (i == 5)
                one._idPlayer = Hero._idPlayer;
        }));
        Data._worldMineWarRankRefreshTime = Game.GetServerTime() + Calendar.Minute;
        Windows.Show<uiWorldMineWarRank>();
    }
}
