/*
 * Plays the wars for mines through the game's own requests against a GameServer, with a
 * FaultyServer between them that can spoil or delay answers. The server reads its time from _now,
 * and AdvanceClock moves that time, tells the game and waits for a fresh state of the war. _war is
 * the war under test: the town's from the constructor on, or the one of all towns after ChooseWar.
 * WinMine skips the fight, reports a victory and collects the rewards, so that a test starts with
 * no untold log entries. Each state from the server brings a new Mines collection, so a MinePlace
 * kept from before shows how the mine was then.
 */
using System.Net;
using Gloamhold.Server;
using static Gloamhold.MineWar;
using static Gloamhold.MineWarLog._logEvent;

namespace Gloamhold.Tests;

/// <summary>The two wars for mines, in the hero's town and between all towns, with the real server.</summary>
[Collection("game")]
public sealed class MineWarTests : GameTests
{
    readonly GameServer _server;
    readonly FaultyServer _faultyServer;
    readonly Player _hero;
    /// <summary>
    /// Changing this field alone moves only the server's time. The game learns of it through
    /// AdvanceClock.
    /// </summary>
    DateTimeOffset _now = new(2026, 12, 21, 1, 0, 0, TimeSpan.Zero); // a Monday morning
    MineWar _war;

    public MineWarTests()
    {
        _game.BeginAtOnce();
        // The lambda reads the field at each call, so the server follows every later change of
        // _now.
        _server = new(new(_game.Assets)) { Clock = () => _now };
        _faultyServer = new(new(_game.Assets), _server);
        _hero = SampleHero.Enter(_game);
        // The game talks to the wrapper, not to _server itself. That is why a test can set
        // AlterAnswer in the middle of a fight.
        _game.Connect(_faultyServer);
        _hero.SetMaxMapLev(200);
        // After one lost fight 4 are left, which the test about unheard fights expects.
        _hero._mineChallenge.data = 5;
        _war = _hero._mineWar;
        // Moves no time, but fetches the first state, so that tests can read _war.Mines at once.
        AdvanceClock(TimeSpan.Zero);
    }

    /// <summary>
    /// Unix time in whole seconds, the unit of the log entries and of GetTodayOccupyTime.
    /// </summary>
    uint Now => (uint)_now.ToUnixTimeSeconds();

    public override void Dispose()
    {
        // The base class ends first, while the server to which the game is connected still exists.
        base.Dispose();
        _faultyServer.Dispose();
    }

    [Theory]
    [InlineData(false, 10, 25)]
    [InlineData(true, 18, 29)]
    public void Rivals_hold_most_of_the_mines_and_none_of_them_holds_two(bool betweenTowns, int least, int most)
    {
        ChooseWar(betweenTowns);
        // Free mines have a null holder, which OfType drops.
        var held = _war.Mines.Select(static mine => mine.Holder).OfType<PlayerInfo>().ToArray();
        Assert.InRange(held.Length, least, most);
        Assert.Equal(held.Length, held.DistinctBy(static holder => holder._idPlayer).Count());
        // The cast keeps the fraction: a rival must have 60 to 120 percent of the hero's strength,
        // and an integer division would cut .6 down to 0.
        Assert.All(held, holder => Assert.InRange(holder._combat / (float)_hero.GetFightVaule(), .6f, 1.2f));
        // The check works both ways: the war of all towns must show holders from three servers or
        // more, the town's war from two at most.
        Assert.Equal(betweenTowns, held.Select(static holder => holder._serverid).Distinct().Count() > 2);
    }

    /// <summary>The hero is away for a day, again and again. He gets what he has dug exactly once, less the loot of an attacker.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_hero_who_was_away_gets_most_of_what_his_mine_has_yielded(bool betweenTowns)
    {
        ChooseWar(betweenTowns);
        int lost = 0;
        const int Days = 24;
        for (int day = 0; day < Days; day++)
        {
            var mine = _war.Mines.First(static mine => mine is { Size: _MineType.Medium, Holder: null });
            WinMine(mine);
            Assert.Equal(mine.Number, _war.HeldMine?.Number);
            // A full day is longer than the hero can hold a mine, so by then his time has run out
            // or an attacker has won.
            AdvanceClock(TimeSpan.FromHours(24));
            Assert.Null(_war.HeldMine);
            while (betweenTowns && _war.FirstUntoldEntry is { _event: defence_success } held) // the war of all towns also reports the attacks that were repelled
                _war.CollectReward(held);
            var owed = _war.FirstUntoldEntry!;
            // An attacker's share is in mineTake, so after a lost defence both amounts together
            // are what the mine had yielded.
            long whole = owed.mineRemain + (owed._event == defence_fail ? owed.mineTake : 0), had = _hero.GetItemAmount(MetalOf(mine.Kind));
            // Output counts per minute and MaxOccupyTime in seconds, hence the division by 60.
            // Eight hours make 480 times the output, the most that one entry can owe.
            Assert.InRange(owed.mineRemain, (long)(whole * (1 - MineWarRules.PlunderRate)), MineWarRules.MaxOccupyTime / 60 * mine.Output);
            // Only a lost defence may end the yield early. Without one the hero must get the full
            // time's worth.
            Assert.True(owed._event == defence_fail || whole == MineWarRules.MaxOccupyTime / 60 * mine.Output, $"{owed._event}: {whole}");
            _war.CollectReward(owed);
            // The second call must pay nothing, or the amount below would be too high.
            _war.CollectReward(owed);
            // No time passes, but a fresh state arrives, which must not bring the collected entry
            // back.
            AdvanceClock(TimeSpan.Zero);
            Assert.Equal(had + owed.mineRemain, _hero.GetItemAmount(MetalOf(mine.Kind)));
            Assert.Null(_war.FirstUntoldEntry);
            lost += owed._event == defence_fail ? 1 : 0;
        }
        // Attacks are left to chance, so only a range is sure: of 24 days, 1 to 16 may end with a
        // lost mine.
        Assert.InRange(lost, 1, Days * 2 / 3);
    }

    /// <summary>A fight counts once, however often it is reported. The hero can hold mines for eight hours a day.</summary>
    [Fact]
    public void Changing_mines_keeps_the_heros_yield_but_gives_him_no_extra_time()
    {
        var (small, held) = (_war.Mines[^1], _war.Mines.First(static mine => mine is { Size: _MineType.Large, Holder: not null }));
        WinMine(_war.Mines.First(static mine => mine is { Size: _MineType.Medium, Holder: null }));
        WinMine(small); // at once, so the first mine has yielded nothing to report
        Assert.DoesNotContain(_war.Log, static entry => entry._event == finish);
        AdvanceClock(TimeSpan.FromHours(1));
        // The loot is read before the fight, because the victory empties the mine.
        long gold = _hero.GetMoney(), prize = held.LootAt(Now), metal = _hero.GetItemAmount(MetalOf(held.Kind));
        // Both reports carry the same fight number, so the prize may be paid only once.
        WinMine(held, times: 2);
        // The small mine pays in gold. Its hour is settled when the hero moves on: 60 minutes
        // times its output.
        Assert.Equal((held.Number, gold + 60 * small.Output, metal + prize), (_war.HeldMine?.Number, _hero.GetMoney(), _hero.GetItemAmount(MetalOf(held.Kind))));
        // The first mine was held for no time and the new one has only just been won, so the hour
        // in the small mine is all that counts.
        Assert.Equal(3600u, _war.GetTodayOccupyTime(Now));
        // One of the eight hours is used, so seven are left, and nine hours are surely enough to
        // end the hold.
        AdvanceClock(TimeSpan.FromHours(9));
        Assert.Null(_war.HeldMine);
        // An attacker may have ended it sooner, so the total lies between the first hour and the
        // full time.
        Assert.InRange(_war.GetTodayOccupyTime(Now), 3600u, MineWarRules.MaxOccupyTime);

        uint used = _war.GetTodayOccupyTime(Now);
        AdvanceClock(TimeSpan.FromDays(1));
        WinMine(_war.Mines[^1]);
        AdvanceClock(TimeSpan.FromHours(10));
        // 24 + 10 - 34 = 0, so the clock is back at the moment when used was read. The hours of
        // the later day must not show up here.
        AdvanceClock(TimeSpan.FromHours(-34)); // setting the clock back gives the hero no more time
        Assert.Equal(used, _war.GetTodayOccupyTime(Now));
    }

    [Fact]
    public void Leaving_a_mine_that_the_hero_no_longer_holds_fails_with_that_reason()
    {
        WinMine(_war.Mines[^1]);
        // AdvanceClock would fetch the new state and spoil the case, so the field is changed
        // directly.
        _now += TimeSpan.FromHours(9); // the hero's time is over, but the game doesn't know that yet
        string? refused = null;
        _game.Network!.RequestMineWarRetreat(_war, why => refused = why);
        PlayUntil(() => refused is not null);
        // The refusal alone would leave the game with a wrong picture, so the log entry that ends
        // the hold must have arrived with it.
        Assert.Equal(("90086", finish), (refused, _war.FirstUntoldEntry?._event));
    }

    [Fact]
    public void Repelled_attacks_are_counted_until_the_hero_takes_another_mine()
    {
        // The end of a hold doesn't reset the count: both repelled attacks still show after
        // finish.
        Assert.Equal(2, AddLogEntries(occupy, defence_success, defence_success, finish));
        // Taking a mine does reset it, and a lost challenge, as in the next line, does not.
        Assert.Equal(0, AddLogEntries(challenge_success));
        Assert.Equal(1, AddLogEntries(defence_success, challenge_fail));

        int AddLogEntries(params MineWarLog._logEvent[] news)
        {
            // The whole list is built before UnpackLog runs, so all entries count from the same
            // LastKnown. With 100 known, three entries get the times 100, 101 and 102, and Write
            // gets 101, 102 and 103.
            _war.UnpackLog([.. news.Select((what, i) => new MineWarLog { _event = what, time = _war.LastKnown + (uint)i, occupie = what is occupy or challenge_success }.Write(_war.LastKnown + (uint)i + 1))]);
            return _war.GetDefenceSuccessTimes();
        }
    }

    [Fact]
    public void Each_day_counts_its_own_hours()
    {
        // Sets the clock to one hour before midnight. The cast comes first, so that the
        // subtractions are done in double and can't wrap as unsigned numbers.
        AdvanceClock(TimeSpan.FromSeconds((double)Calendar.StartOf(Calendar.DayOf(Now) + 1) - Calendar.Hour - Now));
        WinMine(_war.Mines[^1]);
        AdvanceClock(TimeSpan.FromHours(2)); // past midnight, but too soon for an attack
        WinMine(_war.Mines[^2]);
        // Of the two hours in the first mine, one fell before midnight and belongs to the day
        // before.
        Assert.Equal(Calendar.Hour, _war.GetTodayOccupyTime(Now));
    }

    /// <summary>In the war of all towns, the small mines of rivals can be robbed, but not taken. After that they are safe for a while.</summary>
    [Fact]
    public void Robbing_a_small_mine_counts_for_the_weekly_ranking_and_the_hero_keeps_his_own_mine()
    {
        ChooseWar(betweenTowns: true);
        var (own, small) = (_war.Mines.First(static mine => mine.Holder is null), _war.Mines[^1]);
        WinMine(own);
        long metal = _hero.GetItemAmount(MetalOf(small.Kind)), prize = small.LootAt(Now);
        // With an empty mine the comparison of the metal below would prove nothing.
        Assert.True(prize > 0);
        // The ranking is requested before the robbery too, so that the later request shows whether
        // an answer given moments ago hides the new victory.
        RequestRanking();
        WinMine(small);
        // small still shows the mine before the robbery, while _war.Mines[^1] is its present
        // state. Both must name the same holder.
        Assert.Equal((own.Number, metal + prize, small.Holder!._idPlayer), (_war.HeldMine?.Number, _hero.GetItemAmount(MetalOf(small.Kind)), _war.Mines[^1].Holder!._idPlayer));
        Assert.Equal(0, _war.Mines[^1].YieldAt(Now));
        string? refused = null;
        _game.Network!.RequestMineWarFight(_war, _war.Mines[^1], static _ => { }, why => refused = why);
        PlayUntil(() => refused is not null);
        Assert.Equal("90087", refused);
        RequestRanking(); // the last victory counts at once
        Assert.Contains(_game.Data._arrWorldMineWarRank, one => one._idPlayer == _hero._idPlayer);

        AdvanceClock(TimeSpan.FromDays(9));
        // Nine days reach into another week. Coming back, the hero must still have the score of
        // this one.
        AdvanceClock(TimeSpan.FromDays(-9)); // the clock was ahead
        RequestRanking();
        var rank = _game.Data._arrWorldMineWarRank;
        Assert.Equal(rank.Select(static one => one._keyvalue).OrderDescending(), rank.Select(static one => one._keyvalue));
        // The score is the amount robbed, and Single also makes sure that the hero is listed only
        // once.
        Assert.Equal((uint)prize, rank.Single(one => one._idPlayer == _hero._idPlayer)._keyvalue);
    }

    [Fact]
    public void A_small_mine_of_the_hero_is_safe_for_a_while_after_a_robbery()
    {
        ChooseWar(betweenTowns: true);
        // Attacks come by chance, so the hero takes a new small mine whenever his time is over,
        // until one has been robbed.
        while (!_war.Log.Exists(static entry => entry._event == defence_fail))
        {
            if (_war.HeldMine is null)
                WinMine(_war.Mines.First(static mine => mine is { Size: _MineType.Small, Holder: null }));
            // The steps are short, so that the robbery is noticed while the protection still
            // lasts.
            AdvanceClock(TimeSpan.FromMinutes(20));
        }
        // If the hero had lost the mine, the comparison with null would be false, so this also
        // proves that he still holds it.
        Assert.True(_war.HeldMine?.ProtectedUntil > Now);
    }

    [Fact]
    public void The_log_of_all_towns_drops_only_old_entries_and_only_if_there_are_many()
    {
        ChooseWar(betweenTowns: true);
        AddLogEntries(50);
        AdvanceClock(TimeSpan.FromDays(4));
        // These entries are four days old, but 50 are not many enough to drop any.
        Assert.Equal(50, _war.Log.Count);
        AddLogEntries(60);
        // 50 old and 60 new entries are too many, so the 50 old ones go.
        Assert.Equal(60, _war.Log.Count);
        AddLogEntries(1);
        // 61 are more than the 50 from before, but all are fresh, so none goes.
        Assert.Equal(61, _war.Log.Count);

        void AddLogEntries(int count)
        {
            _war.UnpackLog([.. Enumerable.Range(1, count).Select(i => new MineWarLog { _event = challenge_fail, time = Now }.Write(_war.LastKnown + (uint)i))]);
            _war.Log.ForEach(_war.CollectReward);
        }
    }

    /// <summary>The hero loses two fights. The server never hears of the second one, so he gets that challenge back.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_fight_of_which_the_server_never_hears_costs_no_challenge(bool betweenTowns)
    {
        ChooseWar(betweenTowns);
        LoseFight();
        Assert.Equal((4, challenge_fail), (_war.ChallengesLeft, _war.Log[^1]._event));
        // The message about the unheard fight appears in this window, so it must be open before.
        _game.Windows.Show<uiNotify>();
        // The error answers begin only when the fight is on, because its start needs a proper
        // answer.
        LoseFight(() => _faultyServer.AlterAnswer = static _ => Task.FromResult(new HttpResponseMessage(HttpStatusCode.InternalServerError)));
        PlayUntil(() => _game.Windows.Of<uiNotify>().Root.VisibleParts().Any(line => line.Text == _game.Texts["@mountainUnheard"])); // tells the player that the fight doesn't count
        Assert.Equal((4, 0), (_war.ChallengesLeft, _hero._worldMineChallengeExCount.data)); // the challenge was a free one of this day, not a bought one

        // Loses a fight the way a player would, through the war's window, and runs before while
        // the fight is on. It returns when the loss is in the log or the challenge has been given
        // back.
        void LoseFight(Action? before = null)
        {
            int entries = _war.Log.Count, left = _war.ChallengesLeft;
            var window = (uiMineWar)_game.Windows.ShowDialog(_war.Rules.Window)!;
            _game.Frame(1 / 60f);
            // The test for the length keeps a part without text from matching a holder without a
            // name.
            Click(window, part => part.Text.Length > 0 && part.Text == _war.Mines[0].Holder?._name);
            Click(window, part => part.Text == _game.Texts["@towerFight"]);
            PlayUntil(() => _game.Fight is not null);
            // The challenge is spent when the fight begins, not when it ends.
            Assert.Equal(left - 1, _war.ChallengesLeft);
            before?.Invoke();
            _game.Fight!.Flee();
            // The first loss goes from 5 to 4 and adds an entry. The second goes from 4 to 3 and,
            // unheard, back to 4.
            PlayUntil(() => _game.Fight is null && (_war.Log.Count > entries || _war.ChallengesLeft == left));
            _game.Frame(1 / 60f);
            if (before is null)
                Click(window, part => part.Text == _game.Texts["@goOn"]);
        }
    }

    [Fact]
    public void The_player_waits_for_a_slow_server_only_after_the_victory_dance()
    {
        var mine = _war.Mines.First(static mine => mine.Holder is null);
        _game.FightForMine(_war, mine);
        PlayUntil(() => _game.Fight is not null);
        // Holds back every answer from here on. It is set after the start of the fight, which
        // itself needs an answer.
        var gate = new TaskCompletionSource();
        _faultyServer.AlterAnswer = async answer =>
        {
            await gate.Task;
            return await answer;
        };
        // The duel outlasts the foe's death by the victory dance, and in none of its frames may
        // the player be made to wait.
        while (_game.GetGamePvp().Duel is { } duel)
        {
            Assert.False(_game.Windows.IsWaiting);
            // Kills the foe as soon as the start delay is over, and only once.
            if (duel.StartDelay <= 0 && duel.Foe.GetHp() > 0)
                duel.Foe.AddHp(-duel.Foe.GetHp());
            _game.Frame(Frame);
        }
        Assert.True(_game.Windows.IsWaiting);
        gate.SetResult();
        PlayUntil(() => !_game.Windows.IsWaiting);
        Assert.Equal(mine.Number, _war.HeldMine?.Number);
    }

    [Fact]
    public void Nobody_takes_a_mine_for_which_the_hero_fights()
    {
        for (int fight = 0; fight < 40; fight++)
        {
            // Only the number is kept, because AdvanceClock replaces the mines.
            int place = _war.Mines.First(static mine => mine is { Size: _MineType.Medium, Holder: null }).Number;
            bool begun = false;
            // The callback gets the present holder, and null means that the mine is still free and
            // the fight can begin.
            _game.Network!.RequestMineWarFight(_war, _war.Mines[place], holder => begun = holder is null, Assert.Fail);
            PlayUntil(() => begun);
            // No result is reported, so the mine stays fought for. Forty rounds of 14 minutes give
            // rivals more than nine hours to try.
            AdvanceClock(TimeSpan.FromMinutes(14));
            Assert.Null(_war.Mines[place].Holder);
        }
    }

    [Fact]
    public void A_clock_that_was_ahead_for_a_moment_stops_no_war()
    {
        var mine = _war.Mines.First(static mine => mine is { Size: _MineType.Medium, Holder: null });
        AdvanceClock(TimeSpan.FromDays(30));
        // This victory lies 30 days in the future once the clock is set back.
        WinMine(_war.Mines[mine.Number]);
        AdvanceClock(TimeSpan.FromDays(-30));
        var held = _war.Mines.Select(static place => place.Holder?._idPlayer).ToArray();
        AdvanceClock(TimeSpan.FromHours(12));
        // Twelve hours are enough for the full hold, so what is left and what was robbed must add
        // up to all eight hours.
        Assert.Equal(MineWarRules.MaxOccupyTime / 60 * mine.Output, _war.FirstUntoldEntry!.mineRemain + (_war.FirstUntoldEntry._event == defence_fail ? _war.FirstUntoldEntry.mineTake : 0));
        // Rivals must go on as well: more than half of the places need another holder than twelve
        // hours before.
        Assert.True(_war.Mines.Zip(held).Count(static place => place.First.Holder?._idPlayer != place.Second) > held.Length / 2);
    }

    /// <summary>The second time, the ranking is shown without another request.</summary>
    [Fact]
    public void The_ranking_says_each_time_that_the_server_does_not_answer()
    {
        _faultyServer.AlterAnswer = static _ => FaultyServer.AnswerWith([]);
        var window = _game.Windows.Show<uiWorldMineWarRank>();
        PlayUntil(ShowsNoAnswer);
        window.Close();
        _game.Windows.Show(window);
        _game.Windows.Changed(); // as after a click
        // A single frame has to do, since no new answer is awaited.
        _game.Frame(1 / 60f);
        Assert.True(ShowsNoAnswer());

        bool ShowsNoAnswer() => window.Root.VisibleParts().Any(line => line.Text == _game.Texts["@ranksNobody"]);
    }

    void Click(uiGameWnd window, Func<Widget, bool> part)
    {
        // Looks only at the direct children of shown buttons. First throws if no button fits,
        // which ends the test.
        window.Root.AllParts().OfType<Button>().First(button => button.Shown && button.Children.OfType<Widget>().Any(part)).Click();
        _game.Frame(1 / 60f);
    }

    void ChooseWar(bool betweenTowns)
    {
        // The war must be chosen before the request, because AdvanceClock asks for the state of
        // _war.
        _war = betweenTowns ? _hero._worldMineWar : _hero._mineWar;
        AdvanceClock(TimeSpan.Zero);
    }

    /// <summary>Moves the clock, and requests the state of the war.</summary>
    void AdvanceClock(TimeSpan time)
    {
        _now += time;
        _game.SetServerTime(Now);
        // The answer replaces the collection, so another reference shows that it has arrived, even
        // if no mine has changed.
        var before = _war.Mines;
        _game.Network!.RequestMineWar(_war);
        PlayUntil(() => _war.Mines != before);
    }

    void RequestRanking()
    {
        // Emptied first, so that any row must come from the new answer. At least one player has to
        // be ranked, or the wait can't succeed.
        _game.Data._arrWorldMineWarRank.Clear();
        _game.Network!.RequestWorldMineWarRank();
        PlayUntil(() => _game.Data._arrWorldMineWarRank.Count > 0);
    }

    /// <summary>Reports a won fight for a mine, and reads the log entries about it.</summary>
    void WinMine(MinePlace mine, int times = 1)
    {
        uint fight = Now + (uint)mine.Number; // differs for each fight, even within a second
        for (int i = 0; i < times; i++)
        {
            bool told = false;
            _game.Network!.RequestMineWarFightResult(_war, mine, fight, won: true, () => told = true, Refuse, Refuse);
            PlayUntil(() => told);
        }
        // Leaves nothing untold, so that the next FirstUntoldEntry is about something newer.
        while (_war.FirstUntoldEntry is { } news)
            _war.CollectReward(news);

        static void Refuse() => Assert.Fail("The fight does not count.");
    }
}
