/*
 * Checks sweeps by moving the server clock by hand. Begin starts the rounds, SetTime moves the
 * clock, and CollectDoneRounds works out from the clock, tickets or films which rounds are done
 * and hands over their finds. Nothing is collected by SetTime itself, so a test must call
 * CollectDoneRounds after it before reading results. Two tests skip the clock and sweep a GameMap
 * directly. The constructor gives each test a fresh hero with access to the layer, extra energy
 * and a large bag.
 */
using Gloamhold.Server;

namespace Gloamhold.Tests;

/// <summary>Sweeps, which clear layers while the hero stays at home.</summary>
[Collection("game")]
public sealed class SweepTests : IDisposable
{
    const uint Noon = 1_800_000_000, Layer = 120;

    readonly RealGame _real = new();
    readonly Player _hero = new();

    public SweepTests()
    {
        _real.Data.Hero = _hero;
        _hero.Create(null);
        _hero.SetMaxMapLev(Layer);
        _hero.AddEnergy(_hero.GetEnergyMax()); // more than the hero's usual limit
        // Without the larger bag, a sweep could end early for lack of room in tests that are about
        // something else.
        _hero.ExtendItempackage(bItempackage: true, CommonDefine._packageSize);
        SetTime(Noon);
    }

    static GameApplication Game => GameApplication.Instance;

    public void Dispose() => _real.Dispose();

    [Fact]
    public void Each_round_takes_its_time_also_while_the_game_is_closed_and_what_is_left_is_paid_back()
    {
        long energy = _hero.GetEnergy(), gold = _hero.GetMoney();
        // The save has the RAID entry after Begin but not before it.
        Assert.DoesNotContain("\"RAID\"", _hero.PackToJsonData(bSynch: false));
        Assert.True(_hero.Sweep.Begin(Layer, 5));
        Assert.Contains("\"RAID\"", _hero.PackToJsonData(bSynch: false));
        Assert.False(_hero.Sweep.Begin(Layer, 5));
        _hero.Sweep.CollectDoneRounds();
        Assert.Equal((0u, gold), (_hero.Sweep.DoneRounds, _hero.GetMoney()));
        // Ending at once still counts the round just begun: of five rounds, one energy is spent
        // and the other four are paid back. No time has passed, so there is no gold.
        _hero.Sweep.CollectDoneRounds(ends: true);
        Assert.Equal((1u, energy - 1, gold), (_hero.Sweep.DoneRounds, _hero.GetEnergy(), _hero.GetMoney()));
        Assert.True(_hero.Sweep.Begin(Layer, 5));

        // Two and a half rounds pass. If a round took 60 seconds, that would be 150 seconds: 2
        // rounds done and 30 seconds to the next. The halves match only if _raidTime is even.
        SetTime(Noon + 2 * GameSwitch._raidTime + GameSwitch._raidTime / 2);
        _hero.Sweep.CollectDoneRounds();
        Assert.Equal((2u, GameSwitch._raidTime / 2), (_hero.Sweep.DoneRounds, _hero.Sweep.SecondsToNextRound));
        long found = _hero.GetMoney() - gold;
        Assert.InRange(found, 1, long.MaxValue);
        Assert.Equal((uint)found, _hero.Sweep.Gains.First(static gain => gain.Id == Resource.Gold).Amount);

        // Unlike the round ended at once above, this one has run for half its time, so it counts
        // as the third and also brings some gold.
        _hero.Sweep.CollectDoneRounds(ends: true); // half of the third round is done
        Assert.Equal((true, 3u), (_hero.Sweep.IsOver, _hero.Sweep.DoneRounds));
        Assert.InRange(_hero.GetMoney(), gold + found + 1, long.MaxValue);
        Assert.False(Game.IsInGame);
    }

    [Fact]
    public void A_ticket_does_a_round_at_once_and_a_full_bag_ends_it()
    {
        // Two tickets for three rounds: the first two are done with the clock unmoved, and the
        // third has its full time ahead.
        _hero.GetReward(Resource.RaidTickets, 2, "test");
        _hero.Sweep.Begin(Layer, 3);
        _hero.Sweep.CollectDoneRounds();
        Assert.Equal((2u, 0L, GameSwitch._raidTime), (_hero.Sweep.DoneRounds, _hero.GetItemAmount(Resource.RaidTickets), _hero.Sweep.SecondsToNextRound));

        _hero.ResetPackageOpenFlag(bInGame: true);
        while (_hero.GetItemPackage().GetEmptySlotAmount() > 0)
            _hero.GetItemPackage().CreateNewItem(102001, 1, out _);
        _hero.ResetPackageOpenFlag(bInGame: false);
        // Read after the bag is filled and before the third round is due. That round finds no free
        // slot, so the sweep ends at 2 of 3 and gives back the energy of the third.
        long energy = _hero.GetEnergy();
        SetTime(Noon + GameSwitch._raidTime);
        _hero.Sweep.CollectDoneRounds();
        Assert.Equal((true, 2u, energy + 1), (_hero.Sweep.IsOver, _hero.Sweep.DoneRounds, _hero.GetEnergy())); // a round without loot costs no energy
        Assert.Contains(Game.Windows.Show<uiSweep>().Root.VisibleParts(), static label => label.Text == Game.Texts.Format("@sweepCutShort", 2, 3)); // the player may have been away when the sweep stopped
    }

    [Fact]
    public void A_gatekeeper_beaten_in_a_sweep_counts_for_the_daily_task_to_beat_a_boss()
    {
        // Sweeps the map directly, one layer above the one the hero has reached, so neither Begin
        // nor the clock plays a part.
        new GameMap(Layer + 1, earlierEntries: 0).Sweep(_hero, 1);
        Assert.True(_hero.GetDialyTask().CanFinishTask(2)); // the daily task to beat a boss
    }

    [Fact]
    public void All_chests_count_even_if_one_is_cursed()
    {
        GameMap map;
        // Maps made with the same arguments differ, so new ones are drawn until one has a chest
        // with a rune, which is the cursed case.
        do
            map = new(Layer, earlierEntries: 0);
        while (!map.Blocks.Any(static block => block.Chest != eChestType.eChestNone && block.Rune != 0));
        // Counted before the sweep, because the sweep may change the blocks.
        int chests = map.Blocks.Count(static block => block.Chest != eChestType.eChestNone), opened = 0;
        _hero.DeedDone += (deed, _, _) => opened += deed == Deed.OpenedChest ? 1 : 0;
        map.Sweep(_hero, 1);
        Assert.Equal(chests, opened);
    }

    [Fact]
    public void A_small_bag_ends_a_sweep_early_and_no_gear_is_sold_unasked()
    {
        _hero.ResetPackageOpenFlag(bInGame: true);
        for (uint slot = 0; slot < (uint)UIEquipmentType.eEquipMax; slot++)
            _hero._equipPackage.Items[(int)slot].Create(RivalBuild.GearId(slot, tier: 28), _hero);
        _hero.CalaculatePlayerAttr();
        // Leaves 24 free slots: room for at least one round, but not for the finds of all of them.
        while (_hero.GetItemPackage().GetEmptySlotAmount() > 24)
            _hero.GetItemPackage().CreateNewItem(102001, 1, out _);
        _hero.Sweep.Begin(Layer, Sweep.MaxRounds);
        // Enough time for all the rounds, so the clock can't be what stops the sweep early.
        SetTime(Noon + Sweep.MaxRounds * GameSwitch._raidTime);
        _hero.Sweep.CollectDoneRounds();
        _hero.ResetPackageOpenFlag(bInGame: true);
        Assert.InRange(_hero.Sweep.DoneRounds, 1u, Sweep.MaxRounds - 1u);
        // A full bag shows that the finds were kept, since selling them would have freed slots.
        Assert.Equal(0u, _hero.GetItemPackage().GetEmptySlotAmount());
    }

    [Fact]
    public void Films_shorten_a_sweep_and_raise_its_gold_once()
    {
        Game._mulCoinAdCfg.Initialize("5;1;1000;0;1000;1"); // a film doubles the gold
        _hero._nRaidTimeVideoNum.data = 1;
        _hero.Sweep.Begin(Layer, 1);
        // The film finishes the only round without any change of the clock, so the collection
        // below already ends the sweep.
        Assert.True(_hero.Sweep.ShortenByFilm());
        Assert.False(_hero.Sweep.ShortenByFilm()); // only one film was available
        _hero.Sweep.CollectDoneRounds();
        Assert.Equal((true, 0), (_hero.Sweep.IsOver, _hero.Sweep.FilmsLeft));

        // Both are read after the collection, so the purse already holds the found gold. With 300
        // found and 1000 in the purse, the bonus makes 1300, and the second call must not make it
        // 1600.
        long found = _hero.Sweep.Gains.First(static gain => gain.Id == Resource.Gold).Amount, gold = _hero.GetMoney();
        _hero.Sweep.TakeBonus();
        _hero.Sweep.TakeBonus();
        Assert.Equal(gold + found, _hero.GetMoney());
    }

    [Fact]
    public void A_hero_with_a_film_pass_gets_the_bonus_of_a_sweep_without_a_film()
    {
        Game._mulCoinAdCfg.Initialize("5;1;1000;0;1000;1");
        _hero.Buy(Game.Data.GetGiftBoxByProductID(Player.FilmPass)!);
        _hero.Sweep.Begin(Layer, 1);
        SetTime(Noon + GameSwitch._raidTime);
        _hero.Sweep.CollectDoneRounds();
        long found = _hero.Sweep.Gains.First(static gain => gain.Id == Resource.Gold).Amount, gold = _hero.GetMoney();
        // With the pass, closing the sweep pays the bonus by itself, without TakeBonus. The check
        // that found is above zero keeps the comparison from passing on an empty sweep.
        _hero.Sweep.Reset();
        Assert.Equal((true, gold + found), (found > 0, _hero.GetMoney()));
    }

    [Fact]
    public void The_finds_of_a_sweep_stay_in_the_bag_until_the_player_has_seen_them()
    {
        _hero.Sweep.Begin(Layer, 1);
        SetTime(Noon + GameSwitch._raidTime);
        _hero.Sweep.CollectDoneRounds();
        uint found = _hero.GetItemPackage().GetFillItemSlotAmount(bItemPackage: true, bIncludeConsumeType: false);
        // Tidying must leave the finds alone until Reset closes the sweep. After that the same
        // call empties the bag of them.
        _hero.TidyStorage();
        Assert.Equal((true, found), (found > 0, _hero.GetItemPackage().GetFillItemSlotAmount(bItemPackage: true, bIncludeConsumeType: false)));

        _hero.Sweep.Reset();
        _hero.TidyStorage();
        Assert.Equal(0u, _hero.GetItemPackage().GetFillItemSlotAmount(bItemPackage: true, bIncludeConsumeType: false));
    }

    [Theory]
    [InlineData(9600, 0)]
    [InlineData(5, 1)]
    public void A_clock_that_was_ahead_does_not_stop_a_sweep_for_long(uint hours, uint doneRounds)
    {
        SetTime(Noon + hours * Calendar.Hour);
        // Two rounds are left for the end. In the second case three rounds begin five hours ahead,
        // one is done there, and the clock then returns to Noon.
        _hero.Sweep.Begin(Layer, (int)doneRounds + 2);
        SetTime(Game.GetServerTime() + doneRounds * GameSwitch._raidTime);
        _hero.Sweep.CollectDoneRounds();
        SetTime(Noon);
        // Going back in time must neither add rounds nor take away finished ones. The remaining
        // two then need just two round times from Noon, not the hours the clock was ahead.
        _hero.Sweep.CollectDoneRounds();
        Assert.Equal(doneRounds, _hero.Sweep.DoneRounds);
        SetTime(Noon + 2 * GameSwitch._raidTime);
        _hero.Sweep.CollectDoneRounds();
        Assert.True(_hero.Sweep.IsOver);
    }

    /// <summary>A new level would heal the hero, and so decide the fight.</summary>
    [Fact]
    public void The_finds_of_a_sweep_wait_while_the_hero_fights_elsewhere()
    {
        _hero.Sweep.Begin(Layer, 1);
        SetTime(Noon + GameSwitch._raidTime);
        // The round is due, but a fight in another mode holds it back. Nothing is lost: once the
        // mode is None, the same call delivers it.
        Game.Mode = FightMode.Tower;
        _hero.Sweep.CollectDoneRounds();
        Assert.Equal(0u, _hero.Sweep.DoneRounds);
        Game.Mode = FightMode.None;
        _hero.Sweep.CollectDoneRounds();
        Assert.True(_hero.Sweep.IsOver);
    }

    [Fact]
    public void A_sweep_sells_found_gear_of_the_chosen_colours_but_no_piece_of_a_suit()
    {
        _hero.ResetPackageOpenFlag(bInGame: true);
        // The same kind of item as a find could be, but owned before the sweep, so it must survive
        // although all colours are chosen for sale.
        var own = _hero.GetItemPackage().CreateNewItem(102001, 1, out _)!;
        Array.Fill(_hero._oneKeyRaidAutoSell, true);
        _hero.Sweep.Begin(Layer, 4);
        SetTime(Noon + 4 * GameSwitch._raidTime);
        _hero.Sweep.CollectDoneRounds();
        // Single demands that just one plain piece below the colour limit is left, and Same that
        // it is the hero's own. Suit pieces are filtered out because the sweep keeps them, and the
        // pattern also passes over slots without item data.
        Assert.Same(own, Assert.Single(_hero.GetItemPackage().Items, static item => item._itemData is { _idSuit: 0 } data && data.isEquipment() && item.GetItemColorLev() < CommonDefine._OneKeySellMaxColorLevel));
    }

    static void SetTime(uint time) => Game.SetServerTime(time);
}
