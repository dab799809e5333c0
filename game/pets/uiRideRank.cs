/*
 * Shows a ranking beside the list of rides, with the hero's own line and the time left until the
 * next request. ShowRanking and SelectRide set the ride and ask the server for its ranking, while
 * Refresh draws what Data holds at that moment, so older entries stay visible during the wait.
 * When the countdown ends, the ranking is requested again if the window is still active.
 */
namespace Gloamhold;

/// <summary>The ranking of rides: of all that a hero has together, or of one kind.</summary>
[Window(eUIGameWndType.eDialogRideRankType)]
public sealed class uiRideRank : uiGameWnd
{
    const uint AllRides = 0;

    readonly Widget _name = null!, _all = null!, _me = null!, _nobody = null!;
    readonly CameraPicture _view = null!;
    readonly ListView _rides = null!, _lines = null!;
    readonly Countdown _left = null!;

    uint _ride = 1;
    /// <summary>
    /// Tells an empty ranking that is still on its way from one that can't be had; the notice for
    /// an empty list waits for this flag.
    /// </summary>
    bool _isOffline;

    public override IEnumerable<(string Name, Action Show)> Samples => [("", () => ShowSample(1, riders: 12)), ("all", () => ShowSample(AllRides, riders: 12)), ("nobody", () => ShowSample(1, riders: 0))];

    /// <summary>Shows the ranking of a ride; 0 for that of all rides together.</summary>
    public void ShowRanking(uint ride)
    {
        _ride = ride;
        RequestRanking();
        Windows.Show(this);
        _rides.ScrollTo(DenEntry.Rides(Hero).ToList().FindIndex(entry => entry.Id == ride));
    }

    public override void Refresh()
    {
        DenEntry[] rides = [.. DenEntry.Rides(Hero)];
        var shown = Array.Find(rides, ride => ride.Id == _ride) ?? Array.Find(rides, static ride => ride.Chosen) ?? rides[0]; // the ranking of all rides shows the one that the hero rides
        _view.Stand(shown.Model);
        _name.Say(_ride == AllRides ? "@allRides" : shown.Name);
        // Assigned anew at each Refresh, because the cells must read the array built in this call
        // and not an earlier one.
        _rides.FillCell = (index, cell) => rides[index].Show((Slot)cell, rides[index].Id == _ride, () => SelectRide(rides[index].Id));
        _rides.Count = rides.Length;
        _all.Skin = _ride == AllRides ? "gold" : "slate";

        var riders = Data._dicRideRank.GetValueOrDefault(_ride, []);
        _lines.FillCell = (index, line) => Show(line, riders[index], index + 1);
        _lines.Count = riders.Count;
        _nobody.Active = _isOffline && riders.Count == 0;
        var own = RankLines.MakeHeroEntry(Hero);
        // A hero without this ride has a power of 0, which also keeps the \"+\" place below from
        // appearing.
        own._keyvalue = _ride == AllRides ? Hero.GetAllRideFight() : Hero._dicRide.GetValueOrDefault(_ride)?.GetFightVal() ?? 0;
        int place = Data.GetRideRank(_ride, Hero._idPlayer);
        Show(_me, own, place);
        // Place 0 means that the hero is not in the list. With 100 riders listed he gets \"100+\",
        // set after Show has filled the line.
        if (place == 0 && own._keyvalue > 0 && riders.Count > 0)
            _me["place"].Text = $"{riders.Count}+"; // the ranking ends before the hero's place
        // A time that has passed gives a negative difference, which Max raises to 0: 100 - 130
        // becomes 0, and the countdown is hidden.
        _left.Remaining = Math.Max(0, (double)Data._lastRequestRideRankTime.GetValueOrDefault(_ride) - Game.GetServerTime());
        _left.Active = _left.Remaining > 0;
    }

    protected override void OnLaidOut() => _left.Ended = () =>
    {
        if (Node.Active)
            RequestRanking();
    };

    static void Show(Widget line, PlayerInfo rider, int place) => RankLines.Show(line, rider, (uint)place, GameApplication.GetWholeTxt(rider._keyvalue));

    void OnClickAll() => SelectRide(AllRides);

    void SelectRide(uint ride)
    {
        (_ride, _lines.ScrollPosition) = (ride, 0);
        RequestRanking();
    }

    void RequestRanking()
    {
        // Set anew for each request, so an earlier failure is forgotten. Without a network the
        // flag is true at once and no request is sent; otherwise the callback may set it later.
        _isOffline = Game.Network is null;
        Game.Network?.RequestRideRank(_ride, () =>
        {
            _isOffline = true;
            Windows.Changed();
        });
    }

    void ShowSample(uint ride, int riders)
    {
        // Stored before the window opens, so that Refresh finds it. The power falls by 1234 a
        // place, from 98,000 to 84,426 for the twelfth rider, and the frames run from 22 to 25 in
        // turn.
        Data._dicRideRank[ride] = [.. SamplePlayers.Make(riders, static (one, i) => (one._uFrame, one._keyvalue) = (22 + i % 4, 98_000 - i * 1234))];
        ShowRanking(ride);
    }
}
