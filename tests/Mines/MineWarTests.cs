using System.Net;
using Gloamhold.Server;
using static Gloamhold.MineWar;
using static Gloamhold.MineWarLog._logEvent;

namespace Gloamhold.Tests;

/// <summary>The war for the mines, with the world that answers.</summary>
[Collection("game")]
public sealed class MineWarTests : GameTests
{
    readonly GameServer _server;
    readonly MoodyServer _moody;
    readonly Player _hero;
    DateTimeOffset _now = new(2026, 12, 21, 6, 0, 0, TimeSpan.Zero);

    public MineWarTests()
    {
        _game.BeginAtOnce();
        _server = new(new(_game.Assets)) { Clock = () => _now };
        _moody = new(new(_game.Assets), _server);
        _hero = SampleHero.Enter(_game);
        _game.Connect(_moody);
        _hero.SetMaxMapLev(100);
        _hero._mineChallenge.data = 5;
        Wait(TimeSpan.Zero);
    }

    MineWar War => _game.Data._mineWar!;

    public override void Dispose()
    {
        base.Dispose();
        _moody.Dispose();
    }

    [Fact]
    public void Others_hold_most_places_and_nobody_two()
    {
        var held = War.Mines.Where(static mine => mine.Owner != 0).ToArray();
        Assert.InRange(held.Length, 10, 25);
        Assert.Equal(held.Length, held.DistinctBy(static mine => mine.Owner).Count());
        Assert.All(held, mine => Assert.InRange(War._dicPlayers[mine.Owner]._combat / (float)_hero.GetFightVaule(), .6f, 1.2f));
    }

    /// <summary>He is away for a day, again and again: what he has won is his, less a share of it if somebody came, and it is paid once.</summary>
    [Fact]
    public void Whoever_is_away_keeps_most_of_what_his_place_has_brought()
    {
        int lost = 0;
        const int Days = 24;
        for (int day = 0; day < Days; day++)
        {
            var mine = War.Mines.First(static mine => mine.Size == _MineType.Medium && mine.Owner == 0);
            Take(mine);
            Assert.Equal(mine.Place, War.Own?.Place);
            Wait(TimeSpan.FromHours(24));
            Assert.Null(War.Own);
            var owed = _hero.OwedByMineWar!;
            long whole = owed.mineRemain + (owed._event == defence_fail ? owed.mineTake : 0), had = _hero.GetItemAmount(Player.WarMetal(mine.Kind));
            Assert.InRange(owed.mineRemain, (long)(whole * (1 - _plunderRate)), _maxOccupyTime / 60 * mine.Output);
            Assert.True(owed._event == defence_fail || whole == _maxOccupyTime / 60 * mine.Output, $"{owed._event}: {whole}");
            _hero.Collect(owed);
            _hero.Collect(owed);
            Wait(TimeSpan.Zero);
            Assert.Equal(had + owed.mineRemain, _hero.GetItemAmount(Player.WarMetal(mine.Kind)));
            Assert.Null(_hero.OwedByMineWar);
            lost += owed._event == defence_fail ? 1 : 0;
        }
        Assert.InRange(lost, 1, Days * 2 / 3);
    }

    /// <summary>The world hears of a fight once, however often it is told; and a day has only eight hours for him.</summary>
    [Fact]
    public void He_moves_on_with_all_that_he_has_dug_until_his_time_is_up()
    {
        var (small, held) = (War.Mines[SmallMine], War.Mines.First(static mine => mine is { Size: _MineType.Large, Owner: not 0 }));
        Take(small);
        Wait(TimeSpan.FromHours(1));
        long gold = _hero.GetMoney(), prize = held.Prize((uint)_now.ToUnixTimeSeconds()), metal = _hero.GetItemAmount(Player.WarMetal(held.Kind));
        Take(held, times: 2);
        Assert.Equal((held.Place, gold + 60 * small.Output, metal + prize), (War.Own?.Place, _hero.GetMoney(), _hero.GetItemAmount(Player.WarMetal(held.Kind))));
        Assert.Equal(3600u, War.GetTodayOccupyTime((uint)_now.ToUnixTimeSeconds()));
        Wait(TimeSpan.FromHours(9));
        Assert.Null(War.Own);
        Assert.InRange(War.GetTodayOccupyTime((uint)_now.ToUnixTimeSeconds()), 3600u, _maxOccupyTime);
    }

    [Fact]
    public void A_fight_that_the_world_never_hears_of_costs_no_challenge()
    {
        Lose();
        Assert.Equal((4, challenge_fail), (_hero._mineChallenge.data, _hero._minewarlog[^1]._event));
        Lose(() => _moody.Mood = static _ => Task.FromResult(new HttpResponseMessage(HttpStatusCode.InternalServerError)));
        Assert.Equal(4, _hero._mineChallenge.data);

        void Lose(Action? before = null)
        {
            int entries = _hero._minewarlog.Count, left = _hero._mineChallenge.data;
            var window = _game.Windows.Show<uiMineWar>();
            Click(static part => part.Name == "metal"); // the huge one comes first
            Click(part => part.Text == _game.Texts["@towerFight"]);
            Until(() => _game.Fight is not null);
            Assert.Equal(left - 1, _hero._mineChallenge.data);
            before?.Invoke();
            _game.Fight!.Flee();
            Until(() => _hero._minewarlog.Count > entries || _hero._mineChallenge.data == left);

            void Click(Func<Widget, bool> part)
            {
                All(window.Root).OfType<Button>().First(button => button.Shown && button.Children.OfType<Widget>().Any(part)).Click();
                _game.Frame(1 / 60f);
            }
        }

        static IEnumerable<Widget> All(Widget widget) => widget.Children.OfType<Widget>().SelectMany(All).Prepend(widget);
    }

    /// <summary>Time passes, and he looks how it stands.</summary>
    void Wait(TimeSpan time)
    {
        _now += time;
        _game.SetServerTime((uint)_now.ToUnixTimeSeconds());
        _game.Data._mineWar = null;
        _game.Network!.RequestMineWar();
        Until(() => _game.Data._mineWar is not null);
    }

    /// <summary>He has won a fight for a place.</summary>
    void Take(MineWar.Mine mine, int times = 1)
    {
        for (int i = 0; i < times; i++)
        {
            bool told = false;
            _game.Network!.RequestMineWarFightResult(mine, (uint)_now.ToUnixTimeSeconds(), true, answer =>
            {
                if (i == 0)
                    _hero.EndMineFight(mine, null, answer);
                told = true;
            }, static () => Assert.Fail("The world refuses."));
            Until(() => told);
        }
    }
}
