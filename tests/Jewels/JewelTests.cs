/*
 * Works on the hero's gear at home: sets, moves, merges and fuses jewels, recasts properties,
 * brews new gear and opens chests. The constructor takes a fully equipped hero and gives his
 * helmet two open, empty sockets and two unlocked properties, the state that the tests on the
 * helmet build on. Give hands out materials as rewards, and FillBags takes away the room for them.
 * Refused actions are tested next to successful ones, since they must leave jewels, stones and
 * keys where they were.
 */
using System.Text.Json.Nodes;

namespace Gloamhold.Tests;

/// <summary>Jewels, recasts, alchemy and chests, with the game's own tables.</summary>
[Collection("game")]
public sealed class JewelTests : IDisposable
{
    const uint Ruby = 301001, BetterRuby = 301002, Sapphire = 301016, RoyalRuby = 301063, RoyalSapphire = 301066, TwinJewel = 301073, SocketStone = 201035, GoldEye = 201034, ChestKey = 404001;

    readonly RealGame _real = new();
    readonly Player _hero;
    readonly Item _helmet;

    public JewelTests()
    {
        _real.Data.Hero = _hero = _real.CreateFullHero();
        // The hero is at home, so the storage is open and rewards go there.
        _hero.ResetPackageOpenFlag(bInGame: false);
        _helmet = _hero.GetEquipPackage().GetItemByIdx(0)!;
        // Properties 0 and 1 are opened and 2 is not; the recast tests need a locked one to be
        // refused.
        _helmet.UnlockEquipmentRandomProperty(0);
        _helmet.UnlockEquipmentRandomProperty(1);
        (_helmet._uGemSlotCnt, _helmet._arrGem[0], _helmet._arrGem[1], _helmet._arrGem[2]) = (2, 0, 0, 0);
    }

    public void Dispose() => _real.Dispose();

    [Fact]
    public void Jewels_change_places_and_none_is_lost_even_if_all_is_full()
    {
        Give(Ruby, 2);
        Give(Sapphire, 1);
        // The hero has only two rubies for three wishes. The wish for the closed socket is passed
        // over and doesn't make the call fail.
        Assert.True(_hero.SetJewels(_helmet, [Ruby, Ruby, Ruby])); // the third socket is closed
        Assert.Equal((Ruby, Ruby, 0u, 0L), (_helmet._arrGem[0], _helmet._arrGem[1], _helmet._arrGem[2], _hero.GetItemAmount(Ruby)));
        Assert.Equal(1u, _hero.GetArchievement().GetCurrentValue(eAchievementType.eATEquipmentEmbedTimes)); // two jewels set at once count as one time
        // The storage is full from here on and the overflow bag has a single free slot, so the
        // jewels that come out of the helmet have hardly any room.
        FillBags(freeSlots: 1);
        // A 0 leaves its socket as it is: the second ruby stays in until TakeOutJewel removes it.
        Assert.True(_hero.SetJewels(_helmet, [Sapphire, 0, 0]));
        Assert.False(_hero.SetJewels(_helmet, [Sapphire, 0, 0])); // no other sapphire is left
        Assert.True(_hero.TakeOutJewel(_helmet, 1));
        // CountEverywhere also looks into the overflow bag, so a ruby that found no place in the
        // storage is not taken for lost.
        Assert.Equal((Sapphire, 0u, 2u), (_helmet._arrGem[0], _helmet._arrGem[1], CountEverywhere(Ruby)));
    }

    [Fact]
    public void Better_jewels_of_the_same_kind_take_the_place_of_lesser_ones()
    {
        _helmet._arrGem[0] = _helmet._arrGem[1] = Ruby;
        Give(Sapphire, 1);
        // A sapphire is of another kind than the rubies in the helmet, so it is no better jewel
        // for them.
        Assert.False(_hero.HasBetterJewels);
        _helmet._arrGem[0] = TwinJewel; // less magic than a royal jewel, but more power in total
        Give(RoyalSapphire, 1);
        Assert.False(_hero.HasBetterJewels);
        _helmet._arrGem[0] = Ruby;
        Give(BetterRuby, 1);
        Give(RoyalRuby, 1);
        Assert.True(_hero.HasBetterJewels);
        _hero.SetBetterJewels();
        // The best ruby goes into the first socket and the next best into the second. Both plain
        // rubies come back, and nothing better is left to set.
        Assert.Equal((RoyalRuby, BetterRuby, 2L, false), (_helmet._arrGem[0], _helmet._arrGem[1], _hero.GetItemAmount(Ruby), _hero.HasBetterJewels));
    }

    [Theory]
    [InlineData(1, 1, new uint[] { Ruby, 0, RoyalRuby }, new uint[] { Sapphire, 0, 0 }, 1, 1, false)] // two sockets are missing, but there is only one stone
    [InlineData(2, 1, new uint[] { Sapphire, 0, 0 }, new uint[] { Ruby, RoyalRuby, 0 }, 3, 0, true)]
    [InlineData(2, 3, new uint[] { Sapphire, 0, 0 }, new uint[] { Ruby, RoyalRuby, 0 }, 3, 2, true)]
    public void Jewels_move_into_better_gear_if_it_can_get_enough_sockets(int stones, uint sockets, uint[] old, uint[] better, uint opened, long left, bool moved)
    {
        Give(SocketStone, stones);
        var hat = _hero.GetItemPackage().CreateNewItem(_helmet._idData, 1, out _)!;
        (_helmet._uGemSlotCnt, hat._uGemSlotCnt) = (3, sockets);
        (_helmet._arrGem[0], _helmet._arrGem[2], hat._arrGem[0]) = (Ruby, RoyalRuby, Sapphire);
        // The hat must first get as many sockets as the helmet, which has 3, even though only two
        // jewels move. From 1 socket that takes two stones; with 3 sockets both stones are left.
        // The jewels close up, so the royal ruby goes from the third socket to the second, and the
        // hat's sapphire goes into the helmet in exchange. With too few stones nothing changes,
        // and the one stone is kept.
        Assert.Equal(moved, _hero.MoveJewels(_helmet, hat));
        Assert.Equal((opened, left), (hat._uGemSlotCnt, _hero.GetItemAmount(SocketStone)));
        Assert.Equal(old, new uint[] { _helmet._arrGem[0], _helmet._arrGem[1], _helmet._arrGem[2] });
        Assert.Equal(better, new uint[] { hat._arrGem[0], hat._arrGem[1], hat._arrGem[2] });
    }

    [Fact]
    public void A_socket_costs_a_stone_and_there_are_three()
    {
        Assert.False(_hero.OpenSocket(_helmet));
        Give(SocketStone, 5);
        Assert.True(_hero.OpenSocket(_helmet));
        // Four stones are left, so it is the limit of three sockets that refuses here.
        Assert.False(_hero.OpenSocket(_helmet));
        Assert.Equal((3u, 4L), (_helmet._uGemSlotCnt, _hero.GetItemAmount(SocketStone)));
    }

    [Fact]
    public void Lesser_jewels_become_better_ones_once_or_all_at_once()
    {
        var ruby = _real.Data.GetItemData(Ruby)!;
        Give(Ruby, 11);
        // Three rubies make one better ruby. The first call leaves 8 of 11, the second merges
        // twice and leaves 2, and these are too few for the third. The calls run from left to
        // right, so their order matters.
        Assert.Equal((1L, 2L, 0L), (_hero.MergeJewels(ruby, 1), _hero.MergeJewels(ruby, long.MaxValue), _hero.MergeJewels(ruby, 1)));
        Assert.Equal((2L, 3L), (_hero.GetItemAmount(Ruby), _hero.GetItemAmount(BetterRuby)));

        var royal = _real.Data.GetItemData(RoyalRuby)!;
        Give(RoyalRuby, 1);
        // The recipe also needs a royal sapphire, which the hero doesn't have yet.
        Assert.False(_hero.FuseJewels(royal, Fusion.Of(royal)[0]));
        Give(RoyalSapphire, 1);
        Assert.True(_hero.FuseJewels(royal, Fusion.Of(royal)[0]));
        Assert.Equal((0L, 0L, 1L), (_hero.GetItemAmount(RoyalRuby), _hero.GetItemAmount(RoyalSapphire), _hero.GetItemAmount(TwinJewel)));
        Give(RoyalRuby, 1);
        Assert.False(_hero.CanFuse(royal, new(1, RoyalRuby, 1, TwinJewel))); // two of the same kind would be needed
    }

    [Fact]
    public void Jewels_found_below_go_to_the_storage_and_serve_at_home_even_if_that_is_full()
    {
        var ruby = _real.Data.GetItemData(Ruby)!;
        foreach (bool full in (ReadOnlySpan<bool>)[false, true])
        {
            // The rubies are found in the dungeon, so they land in the bag, which is closed again
            // at home.
            _hero.ResetPackageOpenFlag(bInGame: true);
            Give(Ruby, 4);
            _hero.ResetPackageOpenFlag(bInGame: false);
            if (full)
                FillBags(freeSlots: 0);
            _hero.CleanupToStorepackage();
            // With a full storage the rubies can't move in, and no open slot has them. The steps
            // below must find them all the same.
            Assert.Equal(full ? 0 : 4, _hero.GetItemAmount(Ruby, onlyOpen: true));
            // Of the 4 rubies a merge takes 3, and the last one goes into the helmet, so each
            // round ends with none.
            Assert.Equal((1L, 1L), (_hero.CountMerges(ruby), _hero.MergeJewels(ruby, 1)));
            // The first round has filled socket 0, so the second uses socket 1.
            Assert.True(_hero.SetJewels(_helmet, [full ? 0 : Ruby, full ? Ruby : 0, 0]));
            Assert.Equal(0, _hero.GetItemAmount(Ruby));
        }
    }

    [Fact]
    public void A_recast_waits_for_the_decision_through_a_closed_game_and_keeps_off_closed_properties()
    {
        Assert.False(_hero.DrawRecast(_helmet, 0, out _));
        Give(GoldEye, 3);
        Assert.False(_hero.DrawRecast(_helmet, 2, out _)); // the property is locked
        var old = FirstProperty(_helmet);
        Assert.True(_hero.DrawRecast(_helmet, 0, out _));
        Assert.False(_hero.DrawRecast(_helmet, 0, out _)); // the first draw still waits for a decision
        // The draw has cost one Gold Eye, but the helmet keeps its old property until the hero
        // decides. The refused second draw cost nothing.
        Assert.Equal((2L, old), (_hero.GetItemAmount(GoldEye), FirstProperty(_helmet)));

        var data = new JsonObject();
        _hero.ToJson(data, false);
        var again = new Player();
        // The save goes through its text form, so the new player knows only what was really
        // written.
        again.FromJson(JsonNode.Parse(data.ToJsonString())!);
        var (gear, drawn) = again.PendingRecast!.Value;
        Assert.NotNull(again.GetNeededBy(gear)); // the game warns before this gear is sold
        Assert.Equal((_hero.PendingRecast!.Value.Drawn, old), (drawn, FirstProperty(gear)));
        again.DecideRecast(takesNew: true);
        // Once the decision is made, the gear has the drawn property, nothing is pending, and the
        // gear is no longer needed for the recast.
        Assert.Equal(((drawn.Kind, drawn.Value, drawn.Percent), null, null), (FirstProperty(gear), again.PendingRecast, again.GetNeededBy(gear)));
        again.KeepSnapshot(0);
        Assert.True(again.DrawRecast(gear, 0, out _));
        again.DecideRecast(takesNew: true);
        Assert.False(again.HasChangedSince(0)); // properties don't belong to a build

        // The first hero still has his own pending draw, whatever the loaded one decided, and by
        // refusing it he keeps the old property.
        _hero.DecideRecast(takesNew: false);
        Assert.Equal((old, null), (FirstProperty(_helmet), _hero.PendingRecast));
    }

    [Fact]
    public void An_automatic_recast_goes_on_until_it_finds_a_marked_kind_or_the_Gold_Eyes_run_out()
    {
        const uint WantedAttribute = (uint)eRoleAttr.eRADodgeRating;
        _real.Data._arrAutoRecastSettings = [WantedAttribute];
        Give(GoldEye, 2000);
        var old = FirstProperty(_helmet);
        int steps = 0;
        while (_hero.StepAutoRecast(_helmet, 0) != Player.RecastFoundText)
            Assert.True(++steps < 2000);
        // The loop counts the calls before the one that reports the find, and exactly as many Gold
        // Eyes are gone. The find is only pending, so the helmet itself is unchanged.
        Assert.Equal((WantedAttribute, old, 2000L - steps), (_hero.PendingRecast!.Value.Drawn.Kind, FirstProperty(_helmet), _hero.GetItemAmount(GoldEye)));

        // The pending draw has to be settled first, since it would block the steps that follow.
        _hero.DecideRecast(takesNew: false);
        var plain = _hero.GetItemPackage().CreateNewItem(111003, 1, out _)!; // this kind of gear can't have fire damage
        plain.GenerateRandomAttr(0, _hero);
        // The property is opened so that the refusal can come only from the marked kind, not from
        // a lock. It must come before a Gold Eye is spent on a search without an end.
        plain.UnlockEquipmentRandomProperty(0);
        _real.Data._arrAutoRecastSettings = [(uint)eRoleAttr.eRAFireDamage];
        Assert.Equal((Player.NoMarkedKindText, 2000L - steps), (_hero.StepAutoRecast(plain, 0), _hero.GetItemAmount(GoldEye)));

        _real.Data._arrAutoRecastSettings = [WantedAttribute];
        _hero.GetItemPackage().TakeIfEnough(GoldEye, _hero.GetItemAmount(GoldEye));
        Assert.Equal((Player.NoGoldEyeText, old), (_hero.StepAutoRecast(_helmet, 0), FirstProperty(_helmet)));
        // The hero has no Gold Eyes left either, so this also shows that the lock is reported
        // first.
        Assert.Equal(Player.PropertyLockedText, _hero.StepAutoRecast(_helmet, 2));
    }

    [Fact]
    public void Alchemy_has_the_chance_and_the_price_that_it_shows()
    {
        const uint Tier = 12, SuitPiece = 104;
        var blade = AddRedBlade(Tier);
        Assert.Contains(blade, _hero.GetAlchemyGear());
        Assert.False(_hero.Brew(blade, 2, out _)); // the hero has no dust
        var bowl = _hero.GetBowl(Tier, 0)!.Value;
        // Bowl 2 always works, which makes the single tries here certain. Bowl 0 works in 35 of
        // 100 cases and is used for the statistics below.
        Assert.Equal((1f, .35f), (_hero.GetBowl(Tier, 2)!.Value.Chance, bowl.Chance));
        _hero.AddSoulOfDust(Tier, 100_000);
        blade._arrGem[0] = Ruby;
        // Gear with a jewel in it is refused, so the jewel can't vanish with the gear.
        Assert.False(_hero.Brew(blade, 2, out _));
        blade._arrGem[0] = 0;
        Assert.True(_hero.Brew(blade, 2, out var made));
        Assert.Equal(9u, made!._itemData!._subType);
        Assert.False(_hero.Brew(AddRedBlade(SuitPiece), 2, out _)); // a piece of a suit could only become itself

        const int Tries = 400;
        long dust = _hero.GetItemAmount(Resource.DustOf(Tier));
        int worked = 0;
        for (int i = 0; i < Tries; i++)
        {
            // Brew returns true whenever the try took place. Whether it worked shows only in made,
            // which is null after a failure.
            Assert.True(_hero.Brew(AddRedBlade(Tier), 0, out made));
            worked += made is null ? 0 : 1;
            // What was made is removed at once, or the storage would fill up during the 400 tries.
            made?.Clear();
        }
        // The price is the same for failures and successes.
        Assert.Equal(Tries * bowl.Dust, dust - _hero.GetItemAmount(Resource.DustOf(Tier)));
        // With a chance of 0.35 and 400 tries the standard deviation is about 0.024, so the range
        // leaves some four of them on each side and chance alone hardly ever breaks the test.
        Assert.InRange(worked / (float)Tries, .25f, .45f);
    }

    [Fact]
    public void Gear_that_is_marked_as_better_makes_the_hero_stronger_even_if_it_breaks_a_suit()
    {
        const uint Suit = 4;
        foreach (uint piece in _real.Data.GetSuits(Suit))
        {
            var made = AddGear(piece);
            _hero.SpawnItem(bSrcEquipmentPackage: false, _hero.GetItemPackage().SlotOf(made), bTagEquipmentPackage: true, (int)made._itemData!._subType);
        }
        Assert.Equal(10, _hero.GetSuitCount(Suit));
        // The sockets are emptied so that old jewels have no part in the comparison of power.
        foreach (var worn in _hero.GetEquipPackage().Items)
            for (int socket = 0; socket < Item.MaxSockets; socket++)
                worn._arrGem[socket] = 0;
        int markedCount = 0, others = 0;
        for (int i = 0; i < 200; i++)
        {
            // The id runs through nine groups and fifteen steps: i = 0 gives 101013 and i = 20
            // gives 103018. The ids repeat after 45 rounds, but each piece gets new random
            // properties.
            var find = AddGear((uint)(101000 + 1000 * (i % 9) + 13 + i % 15));
            int slot = (int)find._itemData!._subType;
            // The mark has to be read before the piece is put on, while it is still compared with
            // the suit piece in that slot.
            bool better = ItemSlots.IsBetter(find);
            long before = Power();
            _hero.SpawnItem(bSrcEquipmentPackage: false, _hero.GetItemPackage().SlotOf(find), bTagEquipmentPackage: true, slot);
            Assert.Equal(better, Power() > before);
            (markedCount, others) = (markedCount + (better ? 1 : 0), others + (better ? 0 : 1));
            // The exchanged suit piece lies in the storage now. It is put on again, so that every
            // round starts with the whole suit.
            int back = Array.FindIndex([.. _hero.GetItemPackage().Items], item => item._itemData?._idSuit == Suit);
            _hero.SpawnItem(bSrcEquipmentPackage: false, back, bTagEquipmentPackage: true, slot);
            find.Clear();
        }
        // Had all finds been better, or none, the comparison above would have proved only one
        // side.
        Assert.True(markedCount > 0 && others > 0);

        Item AddGear(uint id)
        {
            var made = _hero.GetItemPackage().CreateNewItem(id, 1, out _)!;
            made.GenerateRandomAttr(Item.MaxProperties, _hero);
            return made;
        }

        // The attributes are computed again first, so that the value belongs to what the hero
        // wears at this moment.
        long Power()
        {
            _hero.CalaculatePlayerAttr();
            return _hero.GetFightVaule();
        }
    }

    [Fact]
    public void A_chest_gives_what_was_chosen_or_stays_shut()
    {
        var chest = _real.Data.GetItemData(ChestKey)!;
        Give(ChestKey, 3);
        // The prizes are looked up by what they are, so their order in the table doesn't matter.
        int stones = Array.FindIndex(ChestPrize.Of(chest), static prize => prize.Reward == SocketStone), deep = Array.FindIndex(ChestPrize.Of(chest), static prize => prize.Layer > 60);
        // Four chests would need four keys, and there are three.
        Assert.False(_hero.OpenChests(chest, Choice((stones, 4)), out _));
        Assert.False(_hero.OpenChests(chest, Choice((deep, 1)), out _));
        long gems = _hero.GetGem();
        Assert.True(_hero.OpenChests(chest, Choice((0, 1), (stones, 2)), out var got));
        // One choice of the first prize brings 60 gems and two of the stones 20 each. Equal prizes
        // are put together, so got has 2 entries for three keys.
        Assert.Equal((2, 60L, 40L, 0L), (got.Count, _hero.GetGem() - gems, _hero.GetItemAmount(SocketStone), _hero.GetItemAmount(ChestKey)));

        Give(ChestKey, 1);
        _hero.Pay(SocketStone, 40, "test"); // new stones must not join this stack
        FillBags(freeSlots: 0);
        // There is neither a stack to join nor a free slot for the stones, so the chest stays shut
        // and the key is kept.
        Assert.False(_hero.OpenChests(chest, Choice((stones, 1)), out _));
        Assert.Equal(1L, _hero.GetItemAmount(ChestKey));
        // Builds one number for each prize in table order, with 0 for those not chosen: OpenChests
        // expects the whole row.
        int[] Choice(params (int Prize, int Times)[] chosen) => [.. ChestPrize.Of(chest).Select((_, prize) => chosen.Where(one => one.Prize == prize).Sum(static one => one.Times))];
    }

    /// <summary>
    /// Copies the values into a tuple, so an earlier result stays the same when the gear changes
    /// and can be compared with it.
    /// </summary>
    static (uint, float, float) FirstProperty(Item gear) => (gear._arrRandomType[0], gear._arrRandomVal[0], gear._arrRandomPercent[0]);

    void Give(uint id, long count) => _hero.GetReward(id, count, "test");

    /// <summary>Fills the storage, and the overflow bag except for some free slots.</summary>
    void FillBags(uint freeSlots)
    {
        // The storage is filled first, until CreateNewItem finds no slot and returns null. If the
        // overflow bag already has no more than freeSlots free, nothing is added to it.
        while (_hero.GetItemPackage().CreateNewItem(101001, 1, out _) is not null) { }
        while (_hero.GetTempPackage().GetEmptySlotAmount() > freeSlots)
            _hero.GetTempPackage().CreateNewItem(101001, 1, out _);
    }

    uint CountEverywhere(uint id) => _hero.GetItemPackage().GetItemOverlayAmount(id, onlyOpen: false) + _hero.GetTempPackage().GetItemOverlayAmount(id, onlyOpen: false);

    Item AddRedBlade(uint tier)
    {
        // The tier is the end of the id: 12 gives 111012. Five properties give the blade its
        // colour.
        var blade = _hero.GetItemPackage().CreateNewItem(111000 + tier, 1, out _)!;
        for (int property = 0; property < 5; property++)
            (blade._arrRandomType[property], blade._arrRandomVal[property]) = ((uint)eRoleAttr.eRAHpVal, 10);
        return blade;
    }
}
