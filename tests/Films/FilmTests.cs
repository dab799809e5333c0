/*
 * Tests what a player gets for watching a film, in the whole game with time advanced frame by
 * frame. The constructor enters a sample hero for whom the question about skipping counts as asked
 * and the skips as used, so films start without it; the first test undoes this. WatchFrom clicks
 * the film button of a window and waits past the end. The tests then compare the reward, the gems
 * and the films left.
 */
namespace Gloamhold.Tests;

/// <summary>
/// xUnit runs the classes of one collection one after another, which matters because they share
/// static state such as DataFolder.Path and GameSwitch.
/// </summary>
[Collection("game")]
public sealed class FilmTests : GameTests
{
    const float FilmSeconds = 8;

    readonly Player _hero;

    public FilmTests()
    {
        _game.BeginAtOnce();
        _hero = SampleHero.Enter(_game);
        _game.SetServerTime(1_800_000_000);
        (_game.Data._hideSkipADUI, _hero._curSkipAdTimes.data) = (_game.GetTodayTime(), GameSwitch._skipADTimes); // the player was asked today, and can't skip a film any more
    }

    [Fact]
    public void Closing_the_question_about_a_film_brings_nothing_and_one_film_a_day_can_be_skipped()
    {
        (_game.Data._hideSkipADUI, _hero._curSkipAdTimes.data) = (0, 0);
        int paid = 0;
        Ask().Close();
        Assert.Equal(0, paid);

        Click(Ask(), "Watch"); // although the film could be skipped
        Wait(FilmSeconds + 1);
        // The full number of skips is left, so watching used none up.
        Assert.Equal((1, GameSwitch._skipADTimes), (paid, _hero.VideoSkips));

        Click(Ask(), "Get it without the film"); // the player is asked as long as he can skip a film
        Assert.Equal((2, false), (paid, _game.Windows.IsOpen<uiVideo>()));
        Ask().Close();
        // All skips are available again, so only the question already asked today can keep its
        // window away.
        _hero._curSkipAdTimes.data = 0;
        _game.Windows.Of<uiVideo>().Watch(() => paid++);
        Assert.Equal((2, true, false), (paid, _game.Windows.IsOpen<uiVideo>(), _game.Windows.IsOpen<uiSkipAd>())); // the player isn't asked twice a day, and no film is skipped without asking
        Wait(FilmSeconds + 1);
        Assert.Equal((3, GameSwitch._skipADTimes), (paid, _hero.VideoSkips));

        Assert.True(_game.SwitchHero(new() { Hero = SampleHero.Make(_game.Data) }, "another"));
        Ask();
        Assert.Equal((3, true), (paid, _game.Windows.IsOpen<uiSkipAd>())); // the answer was only for the other hero

        uiSkipAd Ask()
        {
            _game.Windows.Of<uiVideo>().Watch(() => paid++);
            return _game.Windows.Of<uiSkipAd>();
        }
    }

    [Fact]
    public void Only_a_film_that_was_seen_to_its_end_brings_energy()
    {
        // Emptied, so that the energy at the end is the reward and nothing else.
        _hero.AddEnergy(-_hero.GetEnergy());
        uint films = _hero.VideosForEnergy;
        var window = _game.Windows.Show<uiEnergy>();
        var watch = window.Root.Buttons().First(static button => button.Children.Any(static child => (child as Widget)?.Icon == "film"));

        watch.Click();
        // One second short of the end. The 8 seconds after Back would let a film that ran on
        // unseen finish and pay.
        Wait(FilmSeconds - 1);
        _game.Input.Press(Key.Back);
        Wait(FilmSeconds);
        Assert.Equal((0, films, true), (_hero.GetEnergy(), _hero.VideosForEnergy, _game.Windows.IsOpen<uiEnergy>()));

        watch.Click();
        Wait(FilmSeconds + 1);
        Assert.Equal((_game.Data.GetGameConfig()._uVideoADRewardEnergy.data, films - 1, false), (_hero.GetEnergy(), _hero.VideosForEnergy, _game.Windows.IsOpen<uiVideo>()));
    }

    [Fact]
    public void A_fallen_hero_gets_up_for_a_film_and_pays_no_more_the_next_time()
    {
        _hero._nDeadReviveVideoNum.data = 1;
        _game.EnterGame(61);
        Wait(.5f);
        // At most 60 tries, or 30 seconds of game time, so a hero who never falls fails the test
        // instead of hanging it.
        for (int i = 0; i < 60 && !_game.Windows.IsOpen<uiTip>(); i++) // something that the hero wears saves him once
        {
            _hero.AddHp(-_hero.GetMaxHp());
            Wait(.5f);
        }
        // Read after the fall: the film must leave the gems, the count of risings and the price of
        // the next one as they are here.
        long price = Expedition.PriceOfRising(_hero), gems = _hero.GetGem();
        uint times = (uint)_hero.GetReliveTimes();
        WatchFrom<uiTip>();
        Assert.Equal((true, false, gems, times, 0), (_hero.GetHp() > 0, _game.Windows.IsOpen<uiTip>(), _hero.GetGem(), (uint)_hero.GetReliveTimes(), _hero.VideosForRising));
        Assert.Equal(price, Expedition.PriceOfRising(_hero));
    }

    [Fact]
    public void A_second_chest_of_the_tower_and_a_piece_of_a_card_come_for_a_film()
    {
        _hero.OpenTowerPVE();
        _hero.WinTowerFloor(_hero.Tower!, _hero.GetTowerPveLev());
        _hero.OpenTowerChest(0);
        long gems = _hero.GetGem();
        var chests = _game.Windows.Show<uiTowerChests>();
        // A button that shows a price leads to the question in which the film is offered instead
        // of gems.
        chests.Root.Buttons().First(static button => (button.Child("price") as Widget)?.Shown == true).Click();
        WatchFrom<uiTip>();
        Assert.Equal((2, gems, 0), (_hero.TowerChests!.OpenedCount, _hero.GetGem(), _hero.TowerChests.FilmsLeft));
        _game.Windows.Hide(chests);

        _hero._nMonstCardVideoNum.data = 1;
        _game.Windows.Show<uiMonsterCard>();
        // The piece may go to any card, hence the sum over all of them.
        int before = _hero._ListMansterCardStatus.Sum(static card => card._nChipNum);
        WatchFrom<uiMonsterCard>();
        Assert.Equal((before + 1, 0), (_hero._ListMansterCardStatus.Sum(static card => card._nChipNum), _hero.VideosForCards));
    }

    [Fact]
    public void Films_that_are_switched_off_end_at_once_not_only_on_the_next_day()
    {
        _hero.SetMaxMapLev(GameSwitch._raidLayer);
        Assert.True(_hero.Sweep.Begin(GameSwitch._raidLayer, 1));
        (_hero._nMonstCardVideoNum.data, _hero._nRaidTimeVideoNum.data) = (1, 1);
        Assert.Equal((1, 1), (_hero.VideosForCards, _hero.Sweep.FilmsLeft));
        GameSwitch.Apply(new() { ["monstercardvideonum"] = "0", ["raidtimenum"] = "0" }, today: 0);
        // Read before Init but checked after it, so that a failed check doesn't leave the changed
        // switches to other tests.
        var left = (_hero.VideosForCards, _hero.Sweep.FilmsLeft);
        GameSwitch.Init();
        Assert.Equal((0, 0), left);
    }

    [Fact]
    public void The_server_says_how_many_films_a_day_bring_energy_and_gems()
    {
        Assert.Equal((true, true), (_hero.VideosForEnergy > 0, _hero.HasFilmOnLayer(20)));
        GameSwitch.Apply(new() { ["addfoodnum"] = "7", ["addgemnum"] = "0" }, today: 0);
        var told = (_hero.VideosForEnergy, _hero.HasFilmOnLayer(20));
        GameSwitch.Init();
        Assert.Equal((7u, false), told);
    }

    [Fact]
    public void Films_bring_a_ware_of_the_merchant_and_pet_shards()
    {
        _hero._nShopGetItemNum.data = 1;
        _game.Windows.Of<uiShop>().Samples.Single(static sample => sample.Name == "gems").Show(); // the window prepares this state itself
        var ware = _hero.WareForVideo!;
        // Two pieces are chosen now, and the film brings both, hence left - 2 and has + 2 below.
        ware.ChangeCount(1);
        var (left, has, gems) = (ware.Left, _hero.GetItemAmount(ware.Item._idData), _hero.GetGem() - Player.RestockPrice);
        Wait();
        Assert.Equal(5, Prices()); // one of the six isn't sold while a film brings it
        // ware is the object from before the restock. The film has to bring that one, and only the
        // restock may cost gems.
        WatchFrom<uiShop>(_hero.BuyRestock); // new goods come during the film
        Assert.Equal((left - 2, has + 2, gems, null), (ware.Left, _hero.GetItemAmount(ware.Item._idData), _hero.GetGem(), _hero.WareForVideo));
        Assert.Equal(6, Prices());

        _game.Windows.Show<uiPet>();
        long shards = _hero.GetPetChip();
        WatchFrom<uiPet>();
        Assert.Equal((shards + 1, 1), (_hero.GetPetChip(), _hero.VideosForShards.Seen));
        Assert.False(_hero.HasDenGift); // the player has seen that more films pay shards
        _hero.HasSeenDen = false; // as after a restart
        Assert.True(_hero.HasDenGift);
        // This field counts the films seen, unlike _nMonstCardVideoNum, which holds those left; at
        // All there is nothing more to offer.
        _hero._nPetChipVideoNum.data = _hero.VideosForShards.All;
        Assert.False(_hero.HasDenGift);

        int Prices() => _game.Windows.Of<uiShop>().Root.Buttons().Count(static button => button.Name == "buy");
    }

    /// <summary>
    /// Clicks the film button of an open window and plays past the end of the film. The short wait
    /// gives the window frames to prepare its buttons, and Single fails on none or several.
    /// meanwhile runs right after the click, while the film plays.
    /// </summary>
    void WatchFrom<T>(Action? meanwhile = null) where T : uiGameWnd
    {
        Wait(.1f);
        _game.Windows.Of<T>().Root.Buttons().Single(static button => button.Children.Any(static child => (child as Widget)?.Icon == "film")).Click();
        meanwhile?.Invoke();
        Wait(FilmSeconds + 1);
    }

    static void Click(uiGameWnd window, string label) => window.Root.Buttons().Single(button => button.Children.Any(child => (child as Widget)?.Text == label)).Click();
}
