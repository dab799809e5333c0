namespace Gloamhold.Tests;

/// <summary>The tower, which the hero climbs anew each day.</summary>
[Collection("game")]
public class TowerTests : GameTests
{
    readonly Player _hero;

    public TowerTests()
    {
        _game.BeginAtOnce();
        _hero = SampleHero.Enter(_game);
    }

    /// <summary>The hero keeps the health that he has left, and finds three different prizes. The first is free, and all stay the same after a restart.</summary>
    [Fact]
    public void A_floor_costs_health_and_gives_three_prizes()
    {
        var window = _game.Windows.Show<uiTowerPve>();
        Assert.Equal((1u, _hero.GetTowerMaxHp()), (_hero.GetTowerPveLev(), _hero._uTowerPVEHP.data));
        Assert.Contains(window.Root.AllParts().OfType<ProgressBar>(), bar => bar.Text == $"{_hero.GetTowerMaxHp()} / {_hero.GetTowerMaxHp()}");
        _hero.SetTowerPveLev(2);
        _hero._uTowerPVEHP.data /= 3;
        long wounded = _hero._uTowerPVEHP.data;
        Assert.True(_game.ClimbTower());
        Assert.False(_game.Windows.HasDialog());
        while (_game.GetGamePvp().Duel is not null)
            _game.Frame(Frame);
        Assert.True(window.Root.Active);
        Assert.Equal(3u, _hero.GetTowerPveLev());
        Assert.NotEqual(wounded, _hero._uTowerPVEHP.data);
        Assert.InRange(_hero._uTowerPVEHP.data, 1, _hero.GetTowerMaxHp() / 2);

        long gems = _hero.GetGem();
        _hero.OpenTowerChest(2);
        var again = new Player();
        again.Create(_hero.PackToJsonData(bSynch: false));
        var chests = again.TowerChests!;
        Assert.Equal((1, _hero.TowerChests![2]), (chests.OpenedCount, chests[2]));
        long second = chests.PriceFor(again);
        var withFilm = new TowerChests(_hero.Tower!, 2);
        withFilm.Open(0, 50);
        withFilm.Open(1, 50, film: true);
        Assert.Equal(second, withFilm.PriceFor(again)); // a chest that a film has opened doesn't raise the price
        chests.Open(0, 50);
        Assert.InRange(chests.PriceFor(again), second + 1, long.MaxValue);
        chests.Open(1, 50);
        Assert.Equal([0, 1, 2], Enumerable.Range(0, 3).Select(chest => chests[chest]).Order());
        Assert.InRange(_hero.GetGem(), gems, long.MaxValue);
    }

    [Fact]
    public void A_floor_counts_as_soon_as_its_monster_has_left_its_loot()
    {
        string? saved = null; // as if the game ended right after the last blow
        _hero.OpenTowerPVE();
        _hero.Killed += _ => _game.Scene.Post(() => saved = _hero.PackToJsonData(bSynch: false));
        Assert.True(_game.ClimbTower());
        while (saved is null)
            _game.Frame(Frame);
        Assert.NotNull(_game.GetGamePvp().Duel); // the hero is still dancing
        var again = new Player();
        again.Create(saved);
        Assert.Equal((2u, 0), (again.GetTowerPveLev(), again.TowerChests?.OpenedCount));
    }

    /// <summary>On each floor a film can open a chest. The player must not pay gems for that one, even if he no longer wants to be asked.</summary>
    [Fact]
    public void Nobody_pays_for_a_chest_that_a_film_would_open()
    {
        _hero.AddGem(1000);
        _hero.OpenTowerPVE();
        for (uint floor = 1; floor <= 2; floor++)
        {
            _hero.WinTowerFloor(_hero.Tower!, floor);
            Assert.Equal(0, PayForChest(0, agrees: false));
            Assert.Equal(0, PayForChest(1, agrees: false));
            _hero.OpenTowerChest(1, film: true);
            Assert.NotEqual(0, PayForChest(2, agrees: floor == 1));
        }
    }

    /// <summary>Clicks a chest, and returns the gems that it has cost.</summary>
    long PayForChest(int chest, bool agrees)
    {
        long gems = _hero.GetGem();
        var question = _game.Windows.Of<uiTip>();
        _game.Windows.Show<uiTowerChests>().Root.Buttons().Where(static button => button.Find("closed") is not null).ElementAt(chest).Click();
        if (agrees)
        {
            Wait(.5f); // a new question ignores clicks for a moment
            question.Root.AllParts().OfType<CheckBox>().Single().On = true;
            question.Root.Buttons().First(static button => button.Skin == "green").Click();
        }
        else if (_game.Windows.IsOpen<uiTip>())
            question.Close();
        return gems - _hero.GetGem();
    }

    [Fact]
    public void A_floor_beaten_over_midnight_gives_its_own_prizes_and_the_new_climb_begins_below()
    {
        const uint Floor = 8;
        _game.SetServerTime(Calendar.StartOf(20_700) - 2); // midnight comes during the fight
        Wait(1);
        _hero.OpenTowerPVE();
        _hero.SetTowerPveLev(Floor);
        Assert.True(_game.ClimbTower());
        while (_game.GetGamePvp().Duel is not null)
            _game.Frame(Frame);
        Assert.Equal((1u, Floor + 1, _hero.GetTowerMaxHp()), (_hero.GetTowerPveLev(), _hero._uTowerPVELevMax.data, _hero._uTowerPVEHP.data));
        Assert.Equal(Floor, _hero.TowerChests!.PackJsonData()[1].As(0u)); // the floor that the chests belong to
        Assert.NotNull(_hero.OpenTowerChest(0));
    }

    [Fact]
    public void After_the_last_floor_the_day_is_done()
    {
        _hero.SetTowerPveLev(TowerPveData.TOWERPVE_MAX);
        _hero.WinTowerFloor(_hero.Tower!, TowerPveData.TOWERPVE_MAX);
        Assert.True(_hero.HasClearedTower);
        Assert.False(_game.ClimbTower());
        Assert.Equal(TowerPveData.TOWERPVE_MAX, _hero.TowerChests!.PackJsonData()[1].As(0));
    }
}
