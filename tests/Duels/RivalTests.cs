/*
 * Plays the real game against a GameServer in the same process and checks what the server's
 * answers leave in the game's data: rankings, rivals' builds, arena places, race and ride records,
 * free names and mails. The tests send their requests through RequestAndWait, which steps the
 * scene and collects answers until a condition on the data or the hero holds. Because answers land
 * in lists and dictionaries that outlive a request, a test clears such a collection before it asks
 * again, or the old content would end the wait at once. Time passes for the server when a test
 * changes _now.
 */
using System.Globalization;
using Gloamhold.Server;
using static Gloamhold.eC2SRankType;

namespace Gloamhold.Tests;

/// <summary>Rivals and rankings, as the server sends them.</summary>
[Collection("game")]
public sealed class RivalTests : IDisposable
{
    /// <summary>
    /// Noon lies far from midnight, so the seconds that pass while a test plays don't carry it into
    /// another day.
    /// </summary>
    static readonly DateTimeOffset _monday = new(2026, 12, 21, 12, 0, 0, TimeSpan.Zero);

    readonly RealGame _real = new();
    readonly GameServer _server;
    readonly Player _hero;
    /// <summary>
    /// The server's clock. Only the constructor passes it on to the game with SetServerTime, so a
    /// later change here moves the server and leaves the game to learn of it from the answers.
    /// </summary>
    DateTimeOffset _now = _monday;

    public RivalTests()
    {
        // The lambda reads the field _now at each call instead of copying its value, which lets a
        // test move the clock of a running server.
        _server = new(new(_real.Game.Assets)) { Clock = () => _now };
        _real.Game.Connect(_server);
        _real.Game.SetServerTime((uint)_now.ToUnixTimeSeconds());
        // The hero enters last, when the game already has its connection and the server's time.
        _hero = SampleHero.Enter(_real.Game);
    }

    Network Network => _real.Game.Network!;

    DataManager Data => _real.Data;

    public void Dispose()
    {
        // The game goes first, because it is still connected to the server.
        _real.Dispose();
        _server.Dispose();
    }

    [Fact]
    public void Rankings_have_no_gaps_and_the_hero_is_in_the_power_ranking()
    {
        foreach (var kind in new[] { eC2SRTPlayerPower, eC2SRTPlayerMapLevel, eC2SRTPlayerPvp })
        {
            RequestAndWait(() => Network.RequestWorldRankListInfo(kind), () => Data.GetWorldRank(kind).Count > 0);
            var page = Data.GetWorldRank(kind);
            // Compares the places themselves with 1 to 100, so a gap, a duplicate or a wrong order
            // fails.
            Assert.Equal(Enumerable.Range(1, 100).Select(static place => (uint)place), page.Take(100).Select(static one => one._uWorldRank));
            // Compares 99 pairs of neighbours: first with second, up to 99th with 100th. The arena
            // is exempt because its _keyvalue is the place, which rises down the list, and not a
            // score that falls.
            Assert.True(page.Take(100).Zip(page.Skip(1).Take(99)).All(pair => kind == eC2SRTPlayerPvp || pair.First._keyvalue >= pair.Second._keyvalue));
            Assert.All(page, static one => Assert.False(string.IsNullOrWhiteSpace(one._name)));
        }
        var own = Assert.Single(Data.GetWorldRank(eC2SRTPlayerPower), one => one._idPlayer == _hero._idPlayer);
        Assert.Equal(_hero.GetFightVaule(), own._keyvalue);
        Assert.DoesNotContain(Data.GetWorldRank(eC2SRTPlayerPvp), one => one._idPlayer == _hero._idPlayer); // the hero has never been in the arena

        RequestAndWait(() => Network.RequestRankListInfo(eC2SRTPlayerPower), () => _hero._uPowerRank != 0);
        // With four towns of similar strength the place at home is about a quarter of the place in
        // the world. For the world's place 400 the test accepts 50 to 200, where 100 would be the
        // even share.
        Assert.InRange(_hero._uPowerRank.data, own._uWorldRank / 8, own._uWorldRank / 2); // the hero's town is one of four
        // The world's ranking mixes all four towns, and the combat ranking holds the hero's own
        // town alone.
        Assert.Equal((4, 1), (CountTowns(Data._ListWorldPowerRank), CountTowns(Data._arrCombatRank)));
        // Pages have 100 places and start at 0, and places start at 1. Hence the subtraction:
        // place 100 is on page 0, and place 101 on page 1.
        RequestAndWait(() => Network.RequestRankListInfo(eC2SRTPlayerPower, (_hero._uPowerRank - 1) / 100), () => Data._arrCombatRank.Exists(one => one._idPlayer == _hero._idPlayer));
        RequestAndWait(() => Network.RequestRankListInfo(eC2SRTPlayerPvp), () => Data._arrPvpRank.Count > 0);
        Assert.Equal(10000u, _hero.GetPVPRank()); // the last place instead of 0
    }

    static int CountTowns(IEnumerable<PlayerInfo> ranking) => ranking.DistinctBy(static one => one._serverid).Count();

    /// <summary>
    /// Looking at a rival's build is what fixes him. The test looks at twenty of a hundred rivals,
    /// lets five days pass, and expects these twenty unchanged in ranking and build, while at least
    /// one of the other eighty has moved on.
    /// </summary>
    [Fact]
    public void A_rival_stays_as_the_player_saw_him_while_all_others_make_progress()
    {
        RequestAndWait(() => Network.RequestWorldRankListInfo(eC2SRTPlayerMapLevel, page: 12), () => Data._ListWorldExploreMapLevelRank.Count > 0);
        PlayerInfo[] before = [.. Data._ListWorldExploreMapLevelRank.Take(100)];
        // These requests are the look that fixes the first twenty. The other eighty are known only
        // from the ranking, so the server is free to let them grow.
        string[] builds = [.. before.Take(20).Select(one => RequestRival(one)._playerdata)];
        Assert.All(before.Zip(builds), static pair => Assert.Equal(pair.First._name, PvpPlayer.Read(pair.Second)!.GetName()));

        _now += TimeSpan.FromDays(5);
        // Both lists must be empty, so that what is compared below comes from the server after the
        // five days, and not from what the game still remembers.
        Data._ListWorldExploreMapLevelRank.Clear();
        Data._ListWorldOtherPlayer.Clear();
        // Four towns of 2048 rivals and the hero make 8193 entries, which need 82 pages of 100.
        // DistinctBy comes before ToDictionary because the hero can be sent with more than one
        // page, and a repeated key would throw.
        var later = Enumerable.Range(0, 82).SelectMany(page =>
        {
            Data._ListWorldExploreMapLevelRank.Clear();
            RequestAndWait(() => Network.RequestWorldRankListInfo(eC2SRTPlayerMapLevel, (uint)page), () => Data._ListWorldExploreMapLevelRank.Count > 0);
            // Copies the page, because the next round clears the same list.
            return Data._ListWorldExploreMapLevelRank.ToArray();
        }).DistinctBy(static one => one._idPlayer).ToDictionary(static one => one._idPlayer, static one => one._keyvalue);
        Assert.Equal(4 * 2048 + 1, later.Count); // the rivals of four towns, and the hero
        Assert.All(before.Take(20), one => Assert.Equal(one._keyvalue, later[one._idPlayer]));
        // A rival who is no longer in the ranking gives 0 here, so his absence can't pass for
        // progress.
        Assert.Contains(before.Skip(20), one => later.GetValueOrDefault(one._idPlayer) > one._keyvalue);
        Data._ListWorldExploreMapLevelRank.Clear();
        // The new PlayerInfo carries nothing but the id, so the server has to find the same build
        // by that alone, without a town or an old score to help.
        Assert.Equal(builds, before.Take(20).Select(one => RequestRival(new() { _idPlayer = one._idPlayer })._playerdata));

        PlayerInfo? friend = null, nobody = null;
        bool failed = false;
        RequestAndWait(() => Network.RequestPlayerInfo(before[0]._idPlayer, one => friend = one), () => friend is not null);
        Assert.Equal(builds[0], friend!._playerdata);
        // Without this the next wait would end at once with the answer of the previous request.
        friend = null;
        RequestAndWait(() => Network.RequestPlayerInfo(before[0]._idPlayer - 2048, one => friend = one), () => friend is not null); // the rival who had this place before, and has retired
        RequestAndWait(() => Network.RequestWorldRankListInfo(eC2SRTPlayerMapLevel), () => Data._ListWorldExploreMapLevelRank.Count > 0);
        // Nobody has this id. The failure callback ends the wait, and the assertion after it shows
        // that the other callback hasn't run.
        RequestAndWait(() => Network.RequestPlayerInfo(uint.MaxValue, one => nobody = one, () => failed = true), () => failed);
        Assert.Null(nobody);
    }

    [Fact]
    public void A_victory_over_a_higher_rival_swaps_places_and_missed_challenges_are_reported_once()
    {
        RequestAndWait(() => Network.RequestPVPList(bAuto: true), () => Data._arrCurrentPvpTargetList.Count > 0);
        uint own = _hero.GetPVPRank();
        // A copy, because the list is cleared and filled again by the requests below, while the
        // test still needs the first five foes.
        var foes = Data._arrCurrentPvpTargetList.ToArray();
        // In the arena _keyvalue is a place, and a smaller number is better. So three of the five
        // foes stand above the hero and two below him.
        Assert.Equal((5, 3), (foes.Length, foes.Count(foe => foe._keyvalue < own)));
        // The cast makes this a division of floats. With whole numbers a foe at 0.9 of the hero's
        // power would count as 0.
        Assert.All(foes, foe => Assert.InRange(PvpPlayer.Read(foe._playerdata)!.GetFightVaule() / (float)_hero.GetFightVaule(), .5f, 2.5f));

        // Picks a language other than the current one, since setting the same one again would
        // change no name and the wait below could not end.
        var language = _real.Game.Texts.Language == Language.Russian ? Language.English : Language.Russian;
        RequestAndWait(() => _real.Game.Settings.Language = language, () => Data._arrCurrentPvpTargetList[0]._name != foes[0]._name);
        Assert.Equal(foes.Select(static foe => foe._idPlayer), Data._arrCurrentPvpTargetList.Select(static foe => foe._idPlayer)); // only their names are translated

        ReportDuel(foes[^1], won: true); // this rival has a lower place
        Assert.Equal(own, _hero.GetPVPRank());
        ReportDuel(foes[0], won: false);
        Assert.Equal(own, _hero.GetPVPRank());
        // The same foe stands above the hero, but only this third duel moves him: the first was
        // won against a lower foe, and the second was lost.
        ReportDuel(foes[0], won: true);
        Assert.Equal(foes[0]._keyvalue, _hero.GetPVPRank());
        // The newest record is at index 0, and its _keyvalue holds the places gained. From place
        // 900 to 850 that is 50.
        Assert.Equal((PVPRecord.AttackWon, own - foes[0]._keyvalue), (_hero._arrPVPRecord[0]._result, _hero._arrPVPRecord[0]._keyvalue));
        // Asks for the page of the hero's old place, where the beaten foe must now stand, because
        // the two have swapped.
        RequestAndWait(() => Network.RequestRankListInfo(eC2SRTPlayerPvp, (own - 1) / 100), () => Data._arrPvpRank.Count > 0);
        Assert.Equal(foes[0]._idPlayer, Data._arrPvpRank.Find(one => one._keyvalue == own)!._idPlayer);

        _now += TimeSpan.FromDays(40);
        int known = _hero._arrPVPRecord.Count;
        RequestAndWait(Network.RequestPVPLog, () => _hero._arrPVPRecord.Count > known);
        // New records come in at the front, so leaving out the last known ones leaves just those
        // that the 40 days have brought. They must be defences, since the hero has attacked nobody
        // in that time.
        Assert.All(_hero._arrPVPRecord.SkipLast(known), static challenge => Assert.InRange(challenge._result, PVPRecord.DefenceLost, PVPRecord.DefenceHeld));
        known = _hero._arrPVPRecord.Count;
        // Here the log must bring nothing, which can't be waited for. The list of targets is
        // requested after it and its answer comes later, so once that list is filled again the log
        // has been answered too.
        bool answered = false;
        RequestAndWait(() => { Network.RequestPVPLog(); Network.RequestPVPList(bAuto: false); Data._arrCurrentPvpTargetList.Clear(); }, () => answered |= Data._arrCurrentPvpTargetList.Count > 0);
        Assert.Equal(known, _hero._arrPVPRecord.Count);
        // One minute after the next day has begun. The newest challenge must bear a time within
        // this minute, as the range below demands.
        _now = DateTimeOffset.FromUnixTimeSeconds(Calendar.StartOf(Calendar.DayOf((uint)_now.ToUnixTimeSeconds()) + 1) + Calendar.Minute);
        RequestAndWait(Network.RequestPVPLog, () => _hero._arrPVPRecord.Count > known);
        Assert.InRange(DateTime.Parse(_hero._arrPVPRecord[0]._time, CultureInfo.InvariantCulture), _now.LocalDateTime.AddMinutes(-1), _now.LocalDateTime); // not before the last visit
        // With no records left, any count above 0 proves that the answer brought some.
        _hero._arrPVPRecord.Clear();
        _hero._lastChallenge = 0; // as in an older save, which lacks this number
        RequestAndWait(Network.RequestPVPLog, () => _hero._arrPVPRecord.Count > 0);
    }

    [Fact]
    public void Races_gatekeepers_and_rides_have_rankings()
    {
        var race = Data._dicSpecialLevelData.Values.First();
        var record = _hero.GetSpecialRecordInfo(race._id)!;
        // The hero's own record gets the result before it is reported, and the server's answer
        // then adds the rank.
        record._curBestRecord.data = race._uTartget[2];
        // Marks a ranking as valid for as long as the number allows, so it can't expire by itself.
        // Only saving the record can have removed it.
        Data._dicRaceRankUntil[race._id] = uint.MaxValue;
        RequestAndWait(() => Network.SaveRaceRecord(race, race._uTartget[2]), () => record._rank != 0);
        Assert.Empty(Data._dicRaceRankUntil); // the cached ranking is out of date
        record._rank.data++; // as if a rival had been better meanwhile
        RequestAndWait(() => Network.RequestRaceRank(race), () => Data._dicSpecialLevelPlayInfo.ContainsKey(race._id));
        var best = Data._dicSpecialLevelPlayInfo[race._id];
        Assert.Equal(50, best.Count);
        // The answer also corrects the rank that was raised by one above. It must equal the hero's
        // position in the list, counted from 1.
        Assert.Equal(record._rank.data, 1 + (uint)best.FindIndex(one => one._idPlayer == _hero._idPlayer));

        RequestAndWait(Network.CheckRaceReset); // the server doesn't know the hero yet
        Assert.NotEqual(0u, record._curBestRecord.data);
        _now = DateTimeOffset.FromUnixTimeSeconds(Calendar.StartOfWeek(Calendar.WeekOf((uint)_now.ToUnixTimeSeconds()) + 1)); // the game's Monday begins
        // The ranking of the old week has to go, or the wait would end before the new one has
        // come.
        Data._dicSpecialLevelPlayInfo.Clear();
        RequestAndWait(() => Network.RequestRaceRank(race), () => Data._dicSpecialLevelPlayInfo.ContainsKey(race._id));
        Assert.DoesNotContain(Data._dicSpecialLevelPlayInfo[race._id], one => one._idPlayer == _hero._idPlayer);
        // Only now does the check clear the current record, because the server knows the hero and
        // his result belongs to a past week.
        RequestAndWait(Network.CheckRaceReset, () => record._curBestRecord == 0);
        _now -= TimeSpan.FromDays(7); // the clock was ahead
        RequestAndWait(Network.CheckRaceReset);
        // Back in the old week, the server still has the result and returns it to the game, with a
        // rank, although the game had cleared it.
        RequestAndWait(() => Network.RequestRaceRank(race), () => record._curBestRecord == race._uTartget[2] && record._rank > 0);
        _now += TimeSpan.FromDays(7);
        RequestAndWait(() => Network.SaveRaceRecord(race, 7), () => record._curBestRecord == 7); // the race has ended after midnight
        // A further check in the same week must leave the new result alone. The assertion below
        // also shows that the overall best survives the change of week.
        RequestAndWait(Network.CheckRaceReset);
        Assert.Equal((7u, true, race._uTartget[2]), (record._curBestRecord.data, record._rank > 0, record._uBestRecord.data));
        record._curBestRecord.data = 30; // the server doesn't know that race
        // The game sends 9 while its own record says 30. As the record is then set to 0 and comes
        // back as 30, the server must have learned the 30 from this request.
        RequestAndWait(() => Network.SaveRaceRecord(race, 9));
        record._curBestRecord.data = 0;
        RequestAndWait(() => Network.RequestRaceRank(race), () => record._curBestRecord == 30);
        var lost = Data._dicSpecialLevelData.Values.Last(); // the save has no record of this race
        Assert.Null(_hero.GetSpecialRecordInfo(lost._id));
        // For a race without a record the answer has to create one, with best, current result and
        // rank all filled.
        RequestAndWait(() => Network.SaveRaceRecord(lost, 40), () => _hero.GetSpecialRecordInfo(lost._id) is { _uBestRecord.data: 40, _curBestRecord.data: 40, _rank.data: > 0 });

        uint deepest = _hero.GetMaxMapLev();
        // Without a condition this waits for an answer to a later request, so a ranking of this
        // layer would have arrived by then.
        RequestAndWait(() => _hero.OnGatekeeperBeaten(deepest - 1));
        Assert.Empty(Data._dicLevelPlayInfo); // the hero had opened that door before
        // Taken before the rune is added, as the value that the ranking must show.
        uint power = _hero.GetFightVaule();
        _hero.GetRoleStatus().AddStatus(MapLevelConfig.FirstRune, durationOverride: 0, unsaved: false, skillOwner: null);
        _hero.CalaculatePlayerAttr();
        RequestAndWait(() => _hero.OnGatekeeperBeaten(deepest), () => Data._dicLevelPlayInfo.ContainsKey(deepest));
        Assert.Equal((3, _hero.GetName(), deepest + 1), (Data._dicLevelPlayInfo[deepest].Count, Data._dicLevelPlayInfo[deepest][0]._name, _hero.GetMaxMapLev())); // from home the hero can enter the next layer
        Assert.Equal((power, true), (Data._dicLevelPlayInfo[deepest][0]._combat, _hero.GetFightVaule() > power)); // the power from a rune doesn't count, because it ends with the layer

        var ram = _hero._dicRide[1];
        // Raises every attribute to its maximum, so that no rival can stand above the hero in the
        // ranking of this ride.
        for (int i = 0; i < ram._attr.Length; i++)
            ram._attr[i].data = ram._data._nAttrMax[i];
        ram._attrChanged = true;
        RequestAndWait(() => Network.RequestRideRank(1), () => Data._dicRideRank.ContainsKey(1));
        // A rank of 0 means that he isn't listed. The better ride counts only after ReportRides
        // has sent it, which also clears _attrChanged.
        Assert.Equal(0, Data.GetRideRank(1, _hero._idPlayer));
        RequestAndWait(Network.ReportRides, () => !_hero._dicRide.Values.Any(static ride => ride._attrChanged));
        RequestAndWait(() => Network.RequestRideRank(1), () => Data.GetRideRank(1, _hero._idPlayer) == 1); // no rival has a better ride than the best possible
        PlayerInfo? own = null;
        RequestAndWait(() => Network.RequestPlayerInfo(_hero._idPlayer, one => own = one), () => own is not null);
        Assert.Equal(_hero._idPlayer, PlayerInfo.OfBuild(own!._playerdata)._idPlayer); // the id of the hero, not of the ride
        // The hero is first, so index 1 is the best rival. As other starts out as the same object,
        // the wait ends when the callback brings a different one.
        PlayerInfo next = Data._dicRideRank[1][1], other = next;
        RequestAndWait(() => Network.RequestPlayerInfo(next._idPlayer, one => other = one), () => other != next);
        // Allows two percent between the power in the ranking and that computed from the build.
        Assert.InRange(PvpPlayer.Read(other._playerdata)!._dicRide[1].GetFightVal() / (float)next._keyvalue, .98f, 1.02f); // the ranking shows the ride that the rival has
        RequestAndWait(() => Network.RequestRideRank(0), () => Data._dicRideRank.ContainsKey(0));
        Assert.All(Data._dicRideRank.Values, static riders => Assert.True(riders.Count > 50 && riders.Zip(riders.Skip(1)).All(static pair => pair.First._keyvalue >= pair.Second._keyvalue)));
    }

    [Fact]
    public void Nobody_takes_the_name_of_a_neighbour()
    {
        RequestAndWait(() => Network.RequestRankListInfo(eC2SRTPlayerPower), () => Data._arrCombatRank.Count > 0);
        var free = new Dictionary<string, bool>();
        string taken = Data._arrCombatRank[7]._name;
        // Dots around a taken name don't make it a new one, but a digit after it does. The names
        // are asked one by one, so the answers enter the dictionary in the order of the expected
        // values.
        foreach (string name in new[] { taken, $".{taken}.", taken + "2", "Nobody Else" })
            RequestAndWait(() => Network.RequestNameEnable(name, yes => free[name] = yes), () => free.ContainsKey(name));
        Assert.Equal([false, false, true, true], free.Values);
    }

    /// <summary>"Soup" and "bravo" are gift codes. The server repeats a mail until the game has it, but the hero gets its gifts only once.</summary>
    [Fact]
    public void A_gift_code_brings_a_mail_whose_gifts_come_once()
    {
        // An unknown word must bring no mail, so there is nothing to wait for but the answer
        // itself.
        RequestAndWait(() => Network.RequestRedemption("no such word"));
        Assert.Empty(_hero._ListMailData);
        // Spaces around the code and its case don't matter, so this and the capitals further down
        // are the same code.
        RequestAndWait(() => Network.RequestRedemption(" soup "), () => _hero._ListMailData.Count == 2); // the weekly mail comes too
        var mail = _hero._ListMailData.Find(static mail => mail._ListReward.Exists(static gift => gift._uItemID == Resource.Energy))!;
        Assert.True(mail.IsFromServer);
        long gems = _hero.GetItemAmount(Resource.Gems);
        RequestAndWait(() => Network.RequestMailReward([mail], static _ => { }), () => !_hero.IsUnread(mail));
        Assert.Equal(gems + 30, _hero.GetItemAmount(Resource.Gems));
        // Asks again for a mail whose gifts are taken. The gems must stay at 30 more than before,
        // and the mail must stay single.
        RequestAndWait(() => Network.RequestMailReward([mail], static _ => { }));
        Assert.Equal((gems + 30, 2), (_hero.GetItemAmount(Resource.Gems), _hero._ListMailData.Count));
        Assert.NotEqual(0, _hero.GetMailStatus(mail._uID)!.nHaveGet);
        RequestAndWait(() => Network.RequestRedemption("SOUP"));
        Assert.Equal(2, _hero._ListMailData.Count);

        _now += TimeSpan.FromDays(7);
        RequestAndWait(Network.RequestWorldLogin, () => _hero._ListMailData.Count == 3); // the next letter comes with the news

        _hero._ListMailData.Remove(mail); // as if an older copy of the hero had been restored
        // The status goes with the mail. Otherwise the hero would still know its gifts as taken,
        // and the mail could not come back as unread.
        _hero.DelMailStatus(mail._uID);
        RequestAndWait(Network.RequestWorldLogin, () => _hero._ListMailData.Count == 3);
        Assert.True(_hero.IsUnread(_hero.GetMailByID(mail._uID)!));
    }

    /// <summary>A damaged database is replaced by an empty one. The hero must not lose a mail by that, or get one twice.</summary>
    [Fact]
    public void A_server_that_has_lost_its_data_neither_loses_nor_repeats_a_mail()
    {
        RequestAndWait(() => Network.RequestRedemption("soup"), () => _hero._ListMailData.Count == 2);
        // A second server with empty data and the same clock stands for the one whose database was
        // replaced.
        using var other = new GameServer(new(_real.Game.Assets)) { Clock = () => _now };
        _real.Game.Connect(other);
        // Exactly one mail is added. The new server doesn't know that the hero has this week's
        // letter, yet it must not appear again.
        RequestAndWait(() => Network.RequestRedemption("bravo"), () => _hero._ListMailData.Count == 3);
        RequestAndWait(() => Network.RequestRedemption("soup"));
        Assert.Equal(3, _hero._ListMailData.Count);
        // Mails from both servers must give up their gifts, until none is left to take.
        RequestAndWait(() => _hero.TakeMails(_hero.Mailbox), () => !_hero.HasNeverGetItemMail());
    }

    PlayerInfo RequestRival(PlayerInfo one)
    {
        PlayerInfo? found = null;
        RequestAndWait(() => Network.RequestWorldPlayerInfo(one._idPlayer, one._serverid, player => found = player), () => found is not null);
        return found!;
    }

    void ReportDuel(PlayerInfo foe, bool won)
    {
        // The answer to a result brings new targets. Emptying the list first makes their arrival
        // the sign that the server has dealt with the duel.
        Data._arrCurrentPvpTargetList.Clear();
        _hero.AddPVPRecord(foe, won);
        RequestAndWait(() => Network.RequestPVPResult(foe, won), () => Data._arrCurrentPvpTargetList.Count > 0);
    }

    /// <summary>Sends a request, and plays until a condition is true, or without one until the answer has come.</summary>
    void RequestAndWait(Action ask, Func<bool>? done = null)
    {
        // The request goes out before the marker below. The other way round, the marker's answer
        // could end the wait too early.
        ask();
        bool isAnswered = false;
        if (done is null)
            Network.RequestCheckStatus("test", _ => isAnswered = true); // answers come in the order of the requests
        Patience.Until(done ?? (() => isAnswered), () =>
        {
            // The scene has to move on in small steps between the answers, because some conditions
            // depend on what the game does with them.
            _real.Game.Scene.Step(.01f);
            Network.WaitForAnswers();
        });
    }
}
