namespace Gloamhold.Tests;

/// <summary>The races of the calendar, with the world that runs them.</summary>
[Collection("game")]
public sealed class RaceEventTests : WorldTests
{
    static readonly DateTimeOffset _monday = new(2026, 10, 5, 4, 0, 0, TimeSpan.Zero);

    readonly Player _hero;

    public RaceEventTests() : base(_monday)
    {
        _game.BeginAtOnce();
        _hero = SampleHero.Enter(_game);
        Turn(0);
    }

    [Fact]
    public void Who_goes_deeper_climbs_and_his_place_brings_a_letter()
    {
        int before = Place();
        Assert.All(_game.Data._dicRace.Values.Single().Standing, racer => Assert.InRange((int)racer._keyvalue - (int)_hero.GetMaxMapLev(), -5, 25)); // he can catch up with all of them
        _hero.SetMaxMapLev(590);
        Turn(1);
        Assert.True(before > 1 && Place() < before, $"{before}");
        Assert.NotEmpty(_game.Data.GetCurEvent(eEventType.eEventDiscovery)!.GetPrizes(1));

        Turn(5);
        _game.Network!.RequestMsgList();
        Until(() => _hero.WaitingMails.Any(static mail => mail._uTitleID == 292000041));
        Assert.Null(_game.Data.GetCurEvent(eEventType.eEventDiscovery));
    }

    /// <summary>Nothing says that he must look at it.</summary>
    [Fact]
    public void Who_never_looks_at_a_race_takes_part_too()
    {
        Poll(1);
        Poll(5);
        Until(() => _hero.WaitingMails.Any(static mail => mail._uTitleID == 292000041));
    }

    void Poll(double days)
    {
        _now = _monday.AddDays(days);
        _game.SetServerTime(0);
        _game.Network!.RequestMsgList();
        Until(() => _game.GetServerTime() > 0);
    }

    int Place()
    {
        var race = _game.Data.GetCurEvent(eEventType.eEventDiscovery)!;
        _game.Data._dicRace.Remove(race._uID);
        _game.Network!.RequestRace(race._uID, false, static () => { });
        Until(() => _game.Data._dicRace.ContainsKey(race._uID));
        var standing = _game.Data._dicRace[race._uID].Standing;
        Assert.Equal(40, standing.Count);
        return standing.FindIndex(racer => racer._idPlayer == _hero._idPlayer) + 1;
    }

    void Turn(double days)
    {
        _now = _monday.AddDays(days);
        _game.SetServerTime((uint)_now.ToUnixTimeSeconds());
    }
}
