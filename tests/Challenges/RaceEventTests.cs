/*
 * Checks the races of the calendar: the hero's place among his rivals, the change of the standing
 * over the days, and the prizes by mail. SetDay moves the test's clock and the game's clock to a
 * day counted from a Monday. RequestPlace then fetches a fresh standing into _game.Data._dicRace
 * and finds the hero in it, while RequestMailsOnDay lets the server's answer bring the time, as
 * for a player who comes back after some days. The hero's depth is changed between such requests,
 * because the server learns of it through them.
 */
namespace Gloamhold.Tests;

/// <summary>The races of the calendar, with the game's own server.</summary>
[Collection("game")]
public sealed class RaceEventTests : WorldTests
{
    /// <summary>
    /// Counted from here, the tests find the race for depth on days 0 to 3.45, and the parade of
    /// rides on day 4.
    /// </summary>
    static readonly DateTimeOffset _monday = new(2026, 10, 5, 4, 0, 0, TimeSpan.Zero);

    readonly Player _hero;

    public RaceEventTests() : base(_monday)
    {
        _game.BeginAtOnce();
        _hero = SampleHero.Enter(_game);
        PlayUntil(() => _hero._createTime != 0); // the login is done, so the server knows who races
        SetDay(0);
    }

    [Fact]
    public void A_hero_who_goes_deeper_rises_in_the_race_and_gets_a_prize_by_mail()
    {
        // This must come before the next line, because it loads the standing that is read there.
        int before = RequestPlace(eEventType.eEventDiscovery);
        var standing = _game.Data._dicRace.Values.Single().Standing;
        Assert.Equal(40, standing.Count);
        Assert.All(standing, racer => Assert.InRange((int)racer._keyvalue - (int)_hero.GetMaxMapLev(), -5, 25)); // the hero can catch up with all rivals
        _hero.SetMaxMapLev(590);
        SetDay(1);
        // A smaller number is a better place. The first place must be above 1, or the hero would
        // have no room to rise.
        Assert.True(before > 1 && RequestPlace(eEventType.eEventDiscovery) < before, $"{before}");
        Assert.NotEmpty(_game.Data.GetCurEvent(eEventType.eEventDiscovery)!.GetPrizes(1));

        SetDay(5);
        _game.Network!.RequestMsgList();
        PlayUntil(() => _hero.WaitingMails.Any(static mail => mail._uTitleID == 292000041)); // the letter with the prize
        Assert.Null(_game.Data.GetCurEvent(eEventType.eEventDiscovery));
    }

    /// <summary>The player never opens the race or his rides. The hero's rivals are those who were near him at the start, so he can outrun them.</summary>
    [Theory]
    [InlineData(60, 1, 5, 292000041, 100)]
    [InlineData(450, 4, 7, 292000042, 15)]
    public void A_player_who_never_looks_at_a_race_gets_its_prize_too(uint depth, int day, int mailDay, uint letter, int gems)
    {
        // The first request shows the server the hero at his old depth while the race runs, and
        // the second comes after its end with depth 590. No ranking is requested in between, so
        // the mails alone must enter him in the race.
        _hero.SetMaxMapLev(depth);
        RequestMailsOnDay(day);
        _hero.SetMaxMapLev(590);
        RequestMailsOnDay(mailDay);
        PlayUntil(() => _hero.WaitingMails.Any(mail => mail._uTitleID == letter));
        Assert.Contains(_hero.WaitingMails.First(mail => mail._uTitleID == letter)._ListReward, gift => gift._uItemID == Resource.Gems && gift._nItemNum == gems);
    }

    [Theory, InlineData(5), InlineData(40)]
    public void The_prize_depends_on_the_heros_place_on_the_last_evening(int day)
    {
        // This is Thursday at 14:48 UTC, since .45 of a day is 10.8 hours. The place is requested
        // here only to load the standing for the next line.
        SetDay(3.45);
        RequestPlace(eEventType.eEventDiscovery);
        _hero.SetMaxMapLev(_game.Data._dicRace.Values.Single().Standing[5]._keyvalue); // near the best
        // The place is requested again, because the hero has just taken the depth of the sixth in
        // the standing. The prizes for this new place are the ones he must get, whether he returns
        // on day 5 or day 40.
        var promised = _game.Data.GetCurEvent(eEventType.eEventDiscovery)!.GetPrizes((uint)RequestPlace(eEventType.eEventDiscovery));
        RequestMailsOnDay(day);
        PlayUntil(() => _hero.WaitingMails.Any(static mail => mail._uTitleID == 292000041));
        // The gifts in the mail are other objects than the promised ones, so they are compared by
        // item and amount.
        Assert.Equal(promised.Select(Written), _hero.WaitingMails.First(static mail => mail._uTitleID == 292000041)._ListReward.Select(Written));

        static (uint, int) Written(CItemInfo gift) => (gift._uItemID, gift._nItemNum);
    }

    [Fact]
    public void A_hero_without_a_ride_is_not_ranked_in_the_parade_of_rides()
    {
        SetDay(4);
        _hero.SetMaxMapLev(450);
        // A copy is needed, because Clear empties the dictionary itself and the rides are put back
        // from here.
        var rides = _hero._dicRide.ToArray();
        _hero._dicRide.Clear();
        Assert.Equal(0, RequestPlace(eEventType.eEventRideRank));
        foreach (var (id, ride) in rides)
            _hero._dicRide[id] = ride;
        Assert.NotEqual(0, RequestPlace(eEventType.eEventRideRank));
    }

    [Fact]
    public void The_page_of_a_race_shows_the_new_standing_after_some_hours()
    {
        var race = _game.Data.GetCurEvent(eEventType.eEventDiscovery)!;
        var window = _game.Windows.Of<uiEvent>();
        window.ShowPage(race);
        // The standing is loaded once its Until is above 0, the value that Known gives for a race
        // without one.
        PlayUntil(() => Known() > 0);
        uint before = Known();
        // .2 of a day is 4.8 hours, enough for the standing to be out of date.
        SetDay(.2);
        var tabs = window.Root.VisibleParts().OfType<Tab>().ToArray();
        var own = tabs.First(static tab => tab.On);
        // The page is left and opened again, which makes it ask for the standing. A later Until
        // proves that a new one came.
        tabs.First(tab => tab != own).Click();
        Wait();
        own.Click();
        PlayUntil(() => Known() > before);

        uint Known() => _game.Data._dicRace.GetValueOrDefault(race._uID).Until;
    }

    void RequestMailsOnDay(double days)
    {
        _now = _monday.AddDays(days);
        // Zero stands for an unknown time here, so a time above zero shows that the answer has
        // arrived.
        _game.SetServerTime(0); // the answer brings the time
        _game.Network!.RequestMsgList();
        PlayUntil(() => _game.GetServerTime() > 0);
    }

    /// <summary>
    /// Returns the hero's place, counted from 1, or 0 if he isn't in the standing. The race must be
    /// running, because its id comes from the current event.
    /// </summary>
    int RequestPlace(eEventType kind)
    {
        var race = _game.Data.GetCurEvent(kind)!;
        // Without this the wait below would end at once with the old standing.
        _game.Data._dicRace.Remove(race._uID);
        _game.Network!.RequestEventRanking(race._uID, kind == eEventType.eEventRideRank, static () => { });
        PlayUntil(() => _game.Data._dicRace.ContainsKey(race._uID));
        var standing = _game.Data._dicRace[race._uID].Standing;
        // FindIndex gives -1 for a missing hero, which becomes 0, and index 0 becomes first place.
        return standing.FindIndex(racer => racer._idPlayer == _hero._idPlayer) + 1;
    }

    /// <summary>
    /// Sets both clocks but requests nothing, so a standing that is already loaded stays as it was.
    /// </summary>
    void SetDay(double days)
    {
        _now = _monday.AddDays(days);
        _game.SetServerTime((uint)_now.ToUnixTimeSeconds());
    }
}
