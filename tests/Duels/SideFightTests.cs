/*
 * Starts fights from the town through GetGamePvp, against monsters with StartPve and against other
 * heroes with StartPvp, and checks how they end. The tests play the scene of the shared _game with
 * Wait or PlayUntil, while AddResult collects what a fight reports. Afterwards the hero must be
 * back at home, with full health and without anything that belonged to the fight. Some tests also
 * watch what the town may show, sound or pay out while he is away.
 */
using static Gloamhold.GamePvp._PVPType;

namespace Gloamhold.Tests;

/// <summary>Fights outside the dungeon, from the town and back.</summary>
[Collection("game")]
public class SideFightTests : GameTests
{
    const uint WeakMonster = 110, Dummy = 90001, Potion = 401001, Burning = 31002;

    readonly Player _hero;
    /// <summary>
    /// Filled by AddResult. As the tests read it with Assert.Single, a fight that reports twice
    /// fails as surely as one that doesn't report.
    /// </summary>
    readonly List<TownFightResult> _results = [];

    public SideFightTests()
    {
        _game.BeginAtOnce();
        _hero = SampleHero.Enter(_game);
    }

    [Fact]
    public void After_a_fight_the_hero_is_at_home_with_full_health_and_the_result_is_reported()
    {
        // Ready runs as the fight is set up. Starting with 500 health makes the full health at the
        // end a real change.
        Assert.True(StartFight(WeakMonster, new(PVETower, AddResult) { Ready = () => _hero.ResetHp(500) }));
        Assert.False(StartFight(WeakMonster, new(PVEBook, AddResult))); // only one fight at a time
        Assert.Equal((FightMode.Tower, 500, true), (_game.Mode, _hero.GetHp(), _game.IsHeroAway)); // while he fights, no other hero can take his place
        // A window of the town must not open while the hero is away.
        Assert.False(_game.Windows.Show<uiPlayerInfo>().Root.Active);
        Wait(30);
        var result = Assert.Single(_results);
        Assert.True(result is { Won: true, FoeHp: 0, Damage.Sum: > 0 }, $"{result}");
        AssertHome();
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_victory_counts_with_the_last_blow_and_is_shown_at_home(bool burns)
    {
        // Notes the loot, the result and the window as they happen, because their order is what
        // this test is about.
        var order = new List<string>();
        _hero.Killed += _ => order.Add("loot");
        StartFight(WeakMonster, new(PVETower, result =>
        {
            order.Add($"{result.Result}");
            // ShowAtHome holds the action back until the fight is gone. The list must therefore
            // have two entries after the blow and the third only at home.
            _game.GetGamePvp().ShowAtHome(() => order.Add("window"));
        }));
        if (burns) // the monster dies by a status, and not by the hero's hand
        {
            var foe = _game.GetGamePvp().GetPVPTarget()!;
            // A frozen hero can't strike, so the foe with its single point of health is left to
            // the burning.
            _hero.OnFreeze(true);
            PlayUntil(_hero.IsFighting);
            foe.GetRoleStatus().AddStatus(Burning, durationOverride: 0, unsaved: true, skillOwner: null);
            foe.ResetHp(1);
        }
        PlayUntil(() => order.Count > 0);
        Assert.Equal(["loot", "Won"], order);
        PlayUntil(() => _game.Fight is null);
        Assert.Equal(["loot", "Won", "window"], order);
    }

    /// <summary>A fallen foe stays for a moment before the fight ends.</summary>
    [Fact]
    public void A_hero_who_flees_from_a_dead_foe_has_won()
    {
        StartFight(WeakMonster, new(PVETower, AddResult));
        // Waits for the moment between the foe's death and the end of the fight, when Flee must no
        // longer turn the victory into a flight.
        PlayUntil(() => _game.GetGamePvp().GetPVPTarget()!.GetHp() == 0);
        _game.Fight!.Flee();
        Wait(4);
        Assert.True(Assert.Single(_results).Won);
    }

    /// <summary>
    /// A limit of 0 means none, so in that case the test itself makes the hero flee. With 2 seconds
    /// the time runs out and the fight is lost.
    /// </summary>
    [Theory]
    [InlineData(0, FightResult.Fled)]
    [InlineData(2, FightResult.Lost)]
    public void A_fight_ends_when_the_hero_flees_or_his_time_is_up(float seconds, FightResult expected)
    {
        // The foe starts wounded, with less health than its maximum. Both numbers are near the
        // limit of an int, about 2.147 billion, so adding them as ints would overflow.
        StartFight(Dummy, new(PVESealedLand, AddResult) { TimeLimit = seconds, MaxHp = 2_000_000_000, Hp = 1_500_000_000 });
        Wait(2);
        Assert.Equal(2_000_000_000, _game.GetGamePvp().GetPVPTarget()!.GetMaxHp());
        if (seconds == 0)
            _game.Fight!.Flee();
        Wait(4);
        var result = Assert.Single(_results);
        Assert.Equal(expected, result.Result);
        // The damage is counted from the health at the start, not from the maximum. If
        // 1,499,990,000 is left, the sum must be 10,000.
        Assert.Equal(1_500_000_000 - result.FoeHp, result.Damage.Sum);
        AssertHome();
    }

    [Fact]
    public void Gold_from_the_heros_miners_does_not_fly_through_his_fight()
    {
        _hero.OwnMine(9, (uint)eMineType.eMineGold);
        _hero.BuyMineWorker(bOnekey: true);
        _hero.AssignMineWorker((uint)eMineType.eMineGold);
        _game.SetServerTime(5 * Calendar.Day);
        StartFight(Dummy, new(PVETower, AddResult));
        Wait(1);
        long gold = _hero.GetMoney();
        _game.SetServerTime(_game.GetServerTime() + Calendar.Hour);
        Wait(.1f);
        // Shows that the miners did pay during the fight. Without this, the missing coins below
        // would prove nothing.
        Assert.True(_hero.GetMoney() > gold);
        Assert.DoesNotContain(_game.Windows.Of<uiGame>().Root.AllParts(), static part => part is { Name: "thing", Active: true });
    }

    [Fact]
    public void Gains_from_the_town_are_not_shown_over_a_fight()
    {
        _game.Windows.Show<uiNotify>();
        foreach (uint metal in (ReadOnlySpan<uint>)[Resource.Iron, Resource.Copper, Resource.Silver])
            _hero.GetReward(metal, 5, "test");
        Wait();
        // The texts must rise at home first, or their absence during the fight could have another
        // cause.
        Assert.True(Rises());
        StartFight(Dummy, new(PVETower, AddResult));
        Wait();
        Assert.False(Rises());

        bool Rises() => _game.Windows.Of<uiNotify>().Root.AllParts().Any(static part => part is FloatingText { Active: true });
    }

    [Fact]
    public void A_duel_has_its_countdown_even_after_one_that_the_hero_left_at_once()
    {
        var calls = new List<string>();
        _game.Sound.Played += (_, sound) => calls.Add(sound);
        // The foe is a copy of the hero's own build, so the duel needs no server.
        var foe = new PlayerInfo { _name = "Ada", _playerdata = _hero.PackToJsonData(bSynch: true) };
        _game.GetGamePvp().StartPvp(foe, new(PVPRank, AddResult));
        Wait(.5f);
        _game.Fight!.Flee();
        Wait(2);
        // Drops the sounds of the first duel, so that the countdown below can come only from the
        // second.
        calls.Clear();
        _game.GetGamePvp().StartPvp(foe, new(PVPRank, AddResult));
        Wait(3.5f);
        Assert.Equal(["racecount", "racecount", "racecount", "racego"], calls.Where(static call => call.StartsWith("race", StringComparison.Ordinal)));
    }

    /// <summary>Practice must bring nothing, or the hero could grow without ever exploring a layer.</summary>
    [Fact]
    public void Practice_brings_nothing()
    {
        var (gold, xp, level) = (_hero.GetMoney(), _hero.GetExp(), _hero.GetLevel());
        StartFight(WeakMonster, new(PVEBook, AddResult));
        Wait(30);
        Assert.True(Assert.Single(_results).Won);
        Assert.Equal((gold, xp, level), (_hero.GetMoney(), _hero.GetExp(), _hero.GetLevel()));
    }

    /// <summary>The copies of a status have a limit, even if the server asks for millions, and all end with the duel.</summary>
    [Fact]
    public void The_statuses_of_a_duel_end_with_it()
    {
        (GameSwitch._PVPFightOffset, GameSwitch._PVPFightStatus) = (1, 20005); // the stronger hero gets this status once for each point of his lead
        // The two switches are static and would stay set for the tests that follow, so they are
        // reset in the finally block even after a failure.
        try
        {
            // A newly created hero is far weaker than the sample hero, so the lead, and with it
            // the status, goes to the latter.
            var other = new Player();
            other.Create(null);
            int before = _hero.GetRoleStatus().GetStatusAmount();
            long usual = _hero.GetMaxHp(), rankingPower = _hero.GetRankingPower();
            uint power = _hero.GetArchievement().GetCurrentValue(eAchievementType.eATPlayerAttrFightValue);
            Assert.True(_game.GetGamePvp().StartPvp(new() { _name = "Ada", _playerdata = other.PackToJsonData(bSynch: true) }, new(PVPRank, AddResult)));
            // At least 2 copies show that the lead counts by points, and at most 50 that there is
            // a limit.
            Assert.InRange(_hero.GetRoleStatus().GetStatusAmount(), before + 2, before + 50);
            // The statuses raise the maximum, and the hero must begin with his health filled up to
            // the new one.
            Assert.True(_hero.GetHp() > usual && _hero.GetHp() == _hero.GetMaxHp());
            Assert.Equal(rankingPower, _hero.GetRankingPower()); // the server hears of a victory before the statuses end
            // Takes one point of health, so that the potion isn't refused merely because he is
            // unhurt.
            _hero.AddHp(-1);
            Assert.Equal("@noPotionsInDuels", _hero.UseReachable(Potion));
            Wait(40);
            Assert.True(Assert.Single(_results).Won);
            Assert.Equal((before, 1f), (_hero.GetRoleStatus().GetStatusAmount(), _hero._fDamageRate));
            Assert.Equal(power, _hero.GetArchievement().GetCurrentValue(eAchievementType.eATPlayerAttrFightValue)); // the power that the duel has lent him is no achievement
            // A build that can't be read must be refused, and the hero must stay at home.
            Assert.False(_game.GetGamePvp().StartPvp(new() { _playerdata = "{" }, new(PVPRank, AddResult)));
            AssertHome();
        }
        finally
        {
            (GameSwitch._PVPFightOffset, GameSwitch._PVPFightStatus) = (0, 0);
        }
    }

    [Fact]
    public void A_hero_whose_fight_the_player_closed_is_healthy_at_the_next_start()
    {
        StartFight(Dummy, new(PVETower, AddResult));
        // Leaves him without health and skips the check, so the game closes in the middle of the
        // fight with the worst possible value.
        _hero.ResetHp(0, dontcheck: true);
        _game.Dispose();
        OpenGame();
        _game.BeginAtOnce();
        // A new object, read from the save. The old _hero remains only for comparison.
        var again = _game.GetPlayer()!;
        Assert.Equal((_hero.GetLevel(), again.GetMaxHp()), (again.GetLevel(), again.GetHp()));
    }

    bool StartFight(uint monster, TownFightSettings fight) => _game.GetGamePvp().StartPve(_game.Data.GetMonsterData(monster)!, fight);

    void AddResult(TownFightResult result) => _results.Add(result);

    void AssertHome()
    {
        // Home means no mode, no fight, full health and the home window in place of the game
        // window.
        Assert.Equal((FightMode.None, _hero.GetMaxHp()), (_game.Mode, _hero.GetHp()));
        Assert.True(_game.Fight is null && !_hero.IsOut && _game.Windows.IsOpen<uiHome>() && !_game.Windows.IsOpen<uiGame>());
    }
}
