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
    readonly MoodyServer _moody;
    readonly Player _hero;
    DateTimeOffset _now = new(2026, 12, 21, 1, 0, 0, TimeSpan.Zero); // a Monday morning
    MineWar _war;

    public MineWarTests()
    {
        _game.BeginAtOnce();
        _server = new(new(_game.Assets)) { Clock = () => _now };
        _moody = new(new(_game.Assets), _server);
        _hero = SampleHero.Enter(_game);
        _game.Connect(_moody);
        _hero.SetMaxMapLev(200);
        _hero._mineChallenge.data = 5;
        _war = _hero._mineWar;
        Wait(TimeSpan.Zero);
    }

    uint Now => (uint)_now.ToUnixTimeSeconds();

    public override void Dispose()
    {
        base.Dispose();
        _moody.Dispose();
    }

    [Theory]
    [InlineData(false, 10, 25)]
    [InlineData(true, 18, 29)]
    public void Others_hold_most_places_and_nobody_two(bool world, int least, int most)
    {
        Choose(world);
        var held = _war.Mines.Select(static mine => mine.Holder).OfType<PlayerInfo>().ToArray();
        Assert.InRange(held.Length, least, most);
        Assert.Equal(held.Length, held.DistinctBy(static holder => holder._idPlayer).Count());
        Assert.All(held, holder => Assert.InRange(holder._combat / (float)_hero.GetFightVaule(), .6f, 1.2f));
        Assert.Equal(world, held.Select(static holder => holder._serverid).Distinct().Count() > 2);
    }

    /// <summary>The hero is away for a day, again and again. He gets what he has dug exactly once, less the loot of an attacker.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_is_away_keeps_most_of_what_his_place_has_brought(bool world)
    {
        Choose(world);
        int lost = 0;
        const int Days = 24;
        for (int day = 0; day < Days; day++)
        {
            var mine = _war.Mines.First(static mine => mine is { Size: _MineType.Medium, Holder: null });
            Take(mine);
            Assert.Equal(mine.Number, _war.Own?.Number);
            Wait(TimeSpan.FromHours(24));
            Assert.Null(_war.Own);
            while (world && _war.Untold is { _event: defence_success } held) // the war of all towns also reports the attacks that were repelled
                _war.Collect(held);
            var owed = _war.Untold!;
            long whole = owed.mineRemain + (owed._event == defence_fail ? owed.mineTake : 0), had = _hero.GetItemAmount(MetalOf(mine.Kind));
            Assert.InRange(owed.mineRemain, (long)(whole * (1 - MineWarRules.PlunderRate)), MineWarRules.MaxOccupyTime / 60 * mine.Output);
            Assert.True(owed._event == defence_fail || whole == MineWarRules.MaxOccupyTime / 60 * mine.Output, $"{owed._event}: {whole}");
            _war.Collect(owed);
            _war.Collect(owed);
            Wait(TimeSpan.Zero);
            Assert.Equal(had + owed.mineRemain, _hero.GetItemAmount(MetalOf(mine.Kind)));
            Assert.Null(_war.Untold);
            lost += owed._event == defence_fail ? 1 : 0;
        }
        Assert.InRange(lost, 1, Days * 2 / 3);
    }

    /// <summary>A fight counts once, however often it is reported. The hero can hold mines for eight hours a day.</summary>
    [Fact]
    public void He_moves_on_with_all_that_he_has_dug_until_his_time_is_up()
    {
        var (small, held) = (_war.Mines[^1], _war.Mines.First(static mine => mine is { Size: _MineType.Large, Holder: not null }));
        Take(_war.Mines.First(static mine => mine is { Size: _MineType.Medium, Holder: null }));
        Take(small); // at once, so the first mine has yielded nothing to report
        Assert.DoesNotContain(_war.Log, static entry => entry._event == finish);
        Wait(TimeSpan.FromHours(1));
        long gold = _hero.GetMoney(), prize = held.Prize(Now), metal = _hero.GetItemAmount(MetalOf(held.Kind));
        Take(held, times: 2);
        Assert.Equal((held.Number, gold + 60 * small.Output, metal + prize), (_war.Own?.Number, _hero.GetMoney(), _hero.GetItemAmount(MetalOf(held.Kind))));
        Assert.Equal(3600u, _war.GetTodayOccupyTime(Now));
        Wait(TimeSpan.FromHours(9));
        Assert.Null(_war.Own);
        Assert.InRange(_war.GetTodayOccupyTime(Now), 3600u, MineWarRules.MaxOccupyTime);

        uint used = _war.GetTodayOccupyTime(Now);
        Wait(TimeSpan.FromDays(1));
        Take(_war.Mines[^1]);
        Wait(TimeSpan.FromHours(10));
        Wait(TimeSpan.FromHours(-34)); // setting the clock back gives the hero no more time
        Assert.Equal(used, _war.GetTodayOccupyTime(Now));
    }

    [Fact]
    public void Whoever_would_leave_a_place_that_is_no_longer_his_hears_so()
    {
        Take(_war.Mines[^1]);
        _now += TimeSpan.FromHours(9); // the hero's time is over, but the game doesn't know that yet
        string? refused = null;
        _game.Network!.RequestMineWarRetreat(_war, static () => Assert.Fail("It is his no more."), why => refused = why);
        Until(() => refused is not null);
        Assert.Equal(("90086", finish), (refused, _war.Untold?._event));
    }

    [Fact]
    public void The_attacks_that_he_has_held_off_count_until_he_takes_another_place()
    {
        Assert.Equal(2, Hear(occupy, defence_success, defence_success, finish));
        Assert.Equal(0, Hear(challenge_success));
        Assert.Equal(1, Hear(defence_success, challenge_fail));

        int Hear(params MineWarLog._logEvent[] news)
        {
            _war.UnpackLog([.. news.Select((what, i) => new MineWarLog { _event = what, time = _war.LastKnown + (uint)i, occupie = what is occupy or challenge_success }.Write(_war.LastKnown + (uint)i + 1))]);
            return _war.GetDefenceSuccessTimes();
        }
    }

    [Fact]
    public void Each_day_counts_its_own_hours()
    {
        Wait(TimeSpan.FromSeconds((double)Calendar.StartOf(Calendar.DayOf(Now) + 1) - Calendar.Hour - Now));
        Take(_war.Mines[^1]);
        Wait(TimeSpan.FromHours(2)); // past midnight, but too soon for an attack
        Take(_war.Mines[^2]);
        Assert.Equal(Calendar.Hour, _war.GetTodayOccupyTime(Now));
    }

    /// <summary>In the war of all towns, the small mines of rivals can be robbed, but not taken. After that they are safe for a while.</summary>
    [Fact]
    public void Robbing_a_small_mine_costs_him_nothing_and_counts_for_the_week()
    {
        Choose(world: true);
        var (own, small) = (_war.Mines.First(static mine => mine.Holder is null), _war.Mines[^1]);
        Take(own);
        long metal = _hero.GetItemAmount(MetalOf(small.Kind)), prize = small.Prize(Now);
        Assert.True(prize > 0);
        AskWhoIsBest();
        Take(small);
        Assert.Equal((own.Number, metal + prize, small.Holder!._idPlayer), (_war.Own?.Number, _hero.GetItemAmount(MetalOf(small.Kind)), _war.Mines[^1].Holder!._idPlayer));
        Assert.Equal(0, _war.Mines[^1].Dug(Now));
        string? refused = null;
        _game.Network!.RequestMineWarFight(_war, _war.Mines[^1], static _ => { }, why => refused = why);
        Until(() => refused is not null);
        Assert.Equal("90087", refused);
        AskWhoIsBest(); // the last victory counts at once
        Assert.Contains(_game.Data._arrWorldMineWarRank, one => one._idPlayer == _hero._idPlayer);

        Wait(TimeSpan.FromDays(9));
        Wait(TimeSpan.FromDays(-9)); // the clock was ahead
        AskWhoIsBest();
        var rank = _game.Data._arrWorldMineWarRank;
        Assert.Equal(rank.Select(static one => one._keyvalue).OrderDescending(), rank.Select(static one => one._keyvalue));
        Assert.Equal((uint)prize, rank.Single(one => one._idPlayer == _hero._idPlayer)._keyvalue);
    }

    /// <summary>The hero's own small mine is protected after a robbery too.</summary>
    [Fact]
    public void Whose_small_mine_was_robbed_is_left_alone_for_a_while()
    {
        Choose(world: true);
        while (!_war.Log.Exists(static entry => entry._event == defence_fail))
        {
            if (_war.Own is null)
                Take(_war.Mines.First(static mine => mine is { Size: _MineType.Small, Holder: null }));
            Wait(TimeSpan.FromMinutes(20));
        }
        Assert.True(_war.Own?.ProtectedUntil > Now);
    }

    [Fact]
    public void The_war_of_all_towns_forgets_only_what_is_days_old_and_only_once_there_is_much()
    {
        Choose(world: true);
        Hear(50);
        Wait(TimeSpan.FromDays(4));
        Assert.Equal(50, _war.Log.Count);
        Hear(60);
        Assert.Equal(60, _war.Log.Count);
        Hear(1);
        Assert.Equal(61, _war.Log.Count);

        void Hear(int count)
        {
            _war.UnpackLog([.. Enumerable.Range(1, count).Select(i => new MineWarLog { _event = challenge_fail, time = Now }.Write(_war.LastKnown + (uint)i))]);
            _war.Log.ForEach(_war.Collect);
        }
    }

    /// <summary>The hero loses two fights. The server never hears of the second one, so he gets that challenge back.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_fight_that_the_world_never_hears_of_costs_no_challenge(bool world)
    {
        Choose(world);
        Lose();
        Assert.Equal((4, challenge_fail), (_war.Challenges, _war.Log[^1]._event));
        _game.Windows.Show<uiNotify>();
        Lose(() => _moody.Mood = static _ => Task.FromResult(new HttpResponseMessage(HttpStatusCode.InternalServerError)));
        Until(() => _game.Windows.Of<uiNotify>().Root.Seen().Any(line => line.Text == _game.Texts["@mountainUnheard"])); // tells the player that the fight doesn't count
        Assert.Equal((4, 0), (_war.Challenges, _hero._worldMineChallengeExCount.data)); // the challenge was a free one of this day, not a bought one

        void Lose(Action? before = null)
        {
            int entries = _war.Log.Count, left = _war.Challenges;
            var window = (uiMineWar)_game.Windows.ShowDialog(_war.Rules.Window)!;
            _game.Frame(1 / 60f);
            Click(window, part => part.Text.Length > 0 && part.Text == _war.Mines[0].Holder?._name);
            Click(window, part => part.Text == _game.Texts["@towerFight"]);
            Until(() => _game.Fight is not null);
            Assert.Equal(left - 1, _war.Challenges);
            before?.Invoke();
            _game.Fight!.Flee();
            Until(() => _war.Log.Count > entries || _war.Challenges == left);
            _game.Frame(1 / 60f);
            if (before is null)
                Click(window, part => part.Text == _game.Texts["@goOn"]);
        }
    }

    /// <summary>The holder of a mine doesn't change while the hero fights for it, even if it is only a monster.</summary>
    [Fact]
    public void Nobody_takes_a_place_for_which_he_fights()
    {
        for (int fight = 0; fight < 40; fight++)
        {
            int place = _war.Mines.First(static mine => mine is { Size: _MineType.Medium, Holder: null }).Number;
            bool begun = false;
            _game.Network!.RequestMineWarFight(_war, _war.Mines[place], holder => begun = holder is null, Assert.Fail);
            Until(() => begun);
            Wait(TimeSpan.FromMinutes(14));
            Assert.Null(_war.Mines[place].Holder);
        }
    }

    [Fact]
    public void A_clock_that_was_ahead_for_a_moment_stops_no_war()
    {
        var mine = _war.Mines.First(static mine => mine is { Size: _MineType.Medium, Holder: null });
        Wait(TimeSpan.FromDays(30));
        Take(_war.Mines[mine.Number]);
        Wait(TimeSpan.FromDays(-30));
        var held = _war.Mines.Select(static place => place.Holder?._idPlayer).ToArray();
        Wait(TimeSpan.FromHours(12));
        Assert.Equal(MineWarRules.MaxOccupyTime / 60 * mine.Output, _war.Untold!.mineRemain + (_war.Untold._event == defence_fail ? _war.Untold.mineTake : 0));
        Assert.True(_war.Mines.Zip(held).Count(static place => place.First.Holder?._idPlayer != place.Second) > held.Length / 2);
    }

    /// <summary>The second time, the ranking is shown without another request.</summary>
    [Fact]
    public void Whoever_looks_up_the_best_while_the_world_is_silent_reads_so_each_time()
    {
        _moody.Mood = static _ => MoodyServer.Say([]);
        var window = _game.Windows.Show<uiWorldMineWarRank>();
        Until(Reads);
        window.Close();
        _game.Windows.Show(window);
        _game.Windows.Changed(); // as after a click
        _game.Frame(1 / 60f);
        Assert.True(Reads());

        bool Reads() => window.Root.Seen().Any(line => line.Text == _game.Texts["@ranksNobody"]);
    }

    void Click(uiGameWnd window, Func<Widget, bool> part)
    {
        window.Root.All().OfType<Button>().First(button => button.Shown && button.Children.OfType<Widget>().Any(part)).Click();
        _game.Frame(1 / 60f);
    }

    void Choose(bool world)
    {
        _war = world ? _hero._worldMineWar : _hero._mineWar;
        Wait(TimeSpan.Zero);
    }

    /// <summary>Moves the clock, and requests the state of the war.</summary>
    void Wait(TimeSpan time)
    {
        _now += time;
        _game.SetServerTime(Now);
        var before = _war.Mines;
        _game.Network!.RequestMineWar(_war);
        Until(() => _war.Mines != before);
    }

    void AskWhoIsBest()
    {
        _game.Data._arrWorldMineWarRank.Clear();
        _game.Network!.RequestWorldMineWarRank();
        Until(() => _game.Data._arrWorldMineWarRank.Count > 0);
    }

    /// <summary>Reports a won fight for a mine, and reads the log entries about it.</summary>
    void Take(MinePlace mine, int times = 1)
    {
        uint fight = Now + (uint)mine.Number; // differs for each fight, even within a second
        for (int i = 0; i < times; i++)
        {
            bool told = false;
            _game.Network!.RequestMineWarFightResult(_war, mine, fight, true, () => told = true, Refuse, Refuse);
            Until(() => told);
        }
        while (_war.Untold is { } news)
            _war.Collect(news);

        static void Refuse() => Assert.Fail("The fight does not count.");
    }
}
