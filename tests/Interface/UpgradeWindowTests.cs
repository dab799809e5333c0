/*
 * Tests the windows for jewels, recasts, wings, pets, rides and chests by giving the sample hero
 * what he needs, pressing buttons, and comparing his data or the visible texts. The constructor
 * prepares a helmet with one empty jewel slot and one unlocked random property, from which many of
 * the tests start. Find looks up a button by its name or text id, Click presses it and waits, and
 * PressFor holds it down while frames run. GetReward serves in both directions: a negative amount
 * takes things away, which is how tests make a material run out.
 */
namespace Gloamhold.Tests;

/// <summary>Plays the windows in which the hero improves his gear, pets and rides, click by click.</summary>
[Collection("game")]
public sealed class UpgradeWindowTests : GameTests
{
    /// <summary>
    /// Ids of items. Ruby + 1 is used as a second kind of jewel, and blades fill a bag because they
    /// take up its slots one after another.
    /// </summary>
    const uint Ruby = 301004, Eye = 201034, Soup = 402011, Blade = 111001;

    readonly Player _hero;
    readonly Item _helmet;

    public UpgradeWindowTests()
    {
        _game.BeginAtOnce();
        _hero = SampleHero.Enter(_game);
        // Place 0 is the helmet's. Tests that strengthen or take off gear at place 0 mean this
        // piece.
        _helmet = _hero.GetEquipPackage().GetItemByIdx(0)!;
        (_helmet._uGemSlotCnt, _helmet._arrGem[0]) = (1, 0);
        // The recasts below redraw this property, so it must be unlocked before a recast can be
        // tried.
        _helmet.UnlockEquipmentRandomProperty(0);
    }

    [Fact]
    public void A_jewel_is_tried_on_set_and_taken_out()
    {
        _hero.GetReward(Ruby, 1, "test");
        var window = _game.Windows.Show<uiEquipmentEmbed>();
        window.Choose(_helmet);
        Wait();
        Click(window, "slot", button => button is Slot { Count: "1" });
        // The first click only tries the jewel on: the helmet is still empty and the Ruby still in
        // the bag. From here on the jewel must be in exactly one of the two.
        Assert.Equal((0u, 1L), (_helmet._arrGem[0], _hero.GetItemAmount(Ruby)));
        Click(window, "@setThem");
        Assert.Equal((Ruby, 0L), (_helmet._arrGem[0], _hero.GetItemAmount(Ruby)));
        Click(window, "@takeOut");
        Assert.Equal((0u, 1L), (_helmet._arrGem[0], _hero.GetItemAmount(Ruby)));
    }

    [Fact]
    public void The_old_jewel_stays_with_a_message_if_there_is_no_room_for_it()
    {
        _helmet._arrGem[0] = Ruby + 1;
        // Two Rubies, because setting one then leaves the other in its slot. With a single Ruby
        // its slot would become free, and the old jewel would fit there.
        _hero.GetReward(Ruby, 2, "test");
        // Fills the bag first and the temporary package after it, until both refuse with null.
        while ((_hero.GetItemPackage().CreateNewItem(Blade, 1, out _) ?? _hero.GetTempPackage().CreateNewItem(Blade, 1, out _)) is not null)
        {
        }
        // Open from the start, so that the message has a place to appear in.
        _game.Windows.Show<uiNotify>();
        var window = _game.Windows.Show<uiEquipmentEmbed>();
        window.Choose(_helmet);
        Wait();
        Click(window, "slot", button => button is Slot { Count: "2" });
        Click(window, "@setThem");
        Assert.Equal(Ruby + 1, _helmet._arrGem[0]);
        Assert.Contains(_game.Windows.Of<uiNotify>().Root.VisibleParts(), widget => widget.Text == _game.Texts["1064"]);
    }

    [Fact]
    public void A_tap_too_many_combines_no_other_jewels()
    {
        const uint Sapphire = 301019;
        // Three jewels are used up by one combination, so each kind is enough for a single press.
        _hero.GetReward(Ruby, 3, "test");
        _hero.GetReward(Sapphire, 3, "test");
        var window = _game.Windows.Of<uiGemFuse>();
        window.SetGem(_game.Data.GetItemData(Ruby)!);
        Wait();
        var make = Find(window, "1221009"); // "Combine"
        PressFor(make, seconds: 0);
        // The tap too many: the Rubies are gone, and the window must not turn to the Sapphires by
        // itself.
        PressFor(make, seconds: 0);
        Assert.Equal((0L, 3L), (_hero.GetItemAmount(Ruby), _hero.GetItemAmount(Sapphire)));
        window.Close();
        _game.Windows.Show(window);
        Wait();
        PressFor(make, seconds: 0); // the reopened window offers the sapphires
        Assert.Equal(0, _hero.GetItemAmount(Sapphire));
    }

    [Fact]
    public void The_player_chooses_each_pair_of_royal_jewels_before_it_is_fused()
    {
        const uint RoyalRuby = 301063, RoyalSapphire = 301066;
        _hero.GetReward(RoyalSapphire, 2, "test");
        _game.Windows.ShowItemDescInfo(_hero.GetReward(RoyalRuby, 2, "test")!);
        Wait();
        Click(_game.Windows.Of<uiItemDescInfo>(), "@fuse");
        var window = _game.Windows.Of<uiGemFuse>();
        var fuse = window.Root.VisibleParts().OfType<Button>().First(static button => button.Skin == "green");
        // No partner has been chosen yet, so this press must change nothing.
        PressFor(fuse, seconds: 0);
        Assert.Equal(2, _hero.GetItemAmount(RoyalRuby));
        window.Root.VisibleParts().OfType<Slot>().Last(static slot => slot.Alpha == 1).Click();
        Wait();
        // The pair takes one of the two Rubies. The press after it must not begin another pair
        // without a new choice.
        PressFor(fuse, seconds: 0);
        PressFor(fuse, seconds: 0);
        Assert.Equal(1, _hero.GetItemAmount(RoyalRuby));
    }

    [Fact]
    public void A_window_does_not_offer_gear_that_the_hero_has_just_sold()
    {
        var sold = _hero.GetReward(Blade, 1, "test")!;
        var window = _game.Windows.Show<uiEquipmentEmbed>();
        window.Choose(sold);
        Wait();
        // Sells the piece without the window's doing, so the bench still has it chosen until
        // Changed makes it look again.
        _hero.Sell(_hero.GetItemPackage().SlotOf(sold));
        _game.Windows.Changed();
        Wait();
        Assert.DoesNotContain(window.Root.VisibleParts(), widget => widget.Text == _game.Texts["1099"]); // "Put gear in"; the bench has chosen other gear
    }

    [Fact]
    public void A_recast_goes_on_by_itself_until_the_player_has_something_to_decide()
    {
        const uint WantedAttribute = (uint)eRoleAttr.eRAHpVal;
        (_game.Data._bAutoRecast, _game.Data._arrAutoRecastSettings) = (true, [WantedAttribute]);
        _hero.GetReward(Eye, 900, "test");
        var window = _game.Windows.Show<uiEquipmentRecast>();
        window.Choose(_helmet);
        Wait();
        // The same text may also stand on a toggle, which would only change a setting, so toggles
        // are left out.
        Click(window, "1664", button => button is not Toggle); // "Auto"
        // The draws are random, so this waits for the wanted kind, at most 900 times .2 s. Without
        // a pending recast the comparison is with null, and the loop goes on.
        for (int i = 0; i < 900 && _hero.PendingRecast?.Drawn.Kind != WantedAttribute; i++)
            Wait(.2f);
        Wait(1); // the automatic recast stops only at its next step
        Click(window, "@takeNew");
        // Taking the new property writes its kind to the helmet and leaves nothing to decide.
        Assert.Equal((WantedAttribute, null), (_helmet._arrRandomType[0], _hero.PendingRecast));
    }

    [Fact]
    public void An_automatic_recast_goes_on_with_other_gear_that_the_player_chooses()
    {
        var coat = _hero.GetEquipPackage().GetItemByIdx((int)UIEquipmentType.eEquipClothes)!;
        // The constructor has unlocked a property for the helmet only, and the coat needs one too
        // before it can be recast.
        coat.UnlockEquipmentRandomProperty(0);
        (_game.Data._bAutoRecast, _game.Data._arrAutoRecastSettings) = (true, [(uint)eRoleAttr.eRAHpVal]);
        _hero.GetReward(Eye, 900, "test");
        var window = _game.Windows.Show<uiEquipmentRecast>();
        window.Choose(_helmet);
        Wait();
        Click(window, "1664", button => button is not Toggle);
        // Chooses the coat while the automatic recast of the helmet is running.
        window.Root.VisibleParts().OfType<Slot>().First(slot => slot.Picture == coat._itemData!._icon).Click();
        for (int i = 0; i < 900 && window.Root.VisibleParts().All(widget => widget.Text != _game.Texts["@takeNew"]); i++)
            Wait(.2f);
        // The decision that has come up belongs to the coat, so the recast has moved on to it and
        // hasn't stayed with the helmet.
        Assert.Same(coat, _hero.PendingRecast!.Value.Gear);
    }

    [Fact]
    public void The_message_that_no_Gold_Eye_is_left_goes_when_the_hero_gets_one()
    {
        // Takes exactly as many as the hero has, which leaves none.
        _hero.GetItemPackage().TakeIfEnough(Eye, _hero.GetItemAmount(Eye));
        var window = _game.Windows.Show<uiEquipmentRecast>();
        window.Choose(_helmet);
        Wait();
        Click(window, "1151000"); // "Recast"
        // The recast without an Eye has opened a question. It is closed so that the message in the
        // window itself can be read.
        _game.Windows.Of<uiTip>().Close();
        Wait();
        Assert.True(IsTold());
        _hero.GetReward(Eye, 1, "test");
        _game.Windows.Changed();
        Wait();
        Assert.False(IsTold());

        bool IsTold() => window.Root.VisibleParts().Any(widget => widget.Text == _game.Texts[Player.NoGoldEyeText]);
    }

    [Fact]
    public void The_card_of_a_rivals_gear_counts_his_own_suit_and_strengthening()
    {
        _hero.SetEquipmentStrengthen(0, 34);
        // Packing and reading gives the rival a hero of his own with +34. Afterwards the player's
        // hero loses his strengthening and his gear, so that the numbers on the card can't come
        // from him.
        var rival = PvpPlayer.Read(_hero.PackToJsonData(bSynch: true))!;
        _hero.SetEquipmentStrengthen(0, 0);
        // Sets the rival's level well apart from the hero's, so that the line about the required
        // level shows whose level the card has used.
        rival._uLevel.data = 200;
        for (int place = 0; place < IPlayer.GearSlots; place++)
            Assert.True(_hero.TakeOffGear(place));
        var piece = rival.GetEquipPackage().GetItemByIdx(0)!;
        _game.Windows.ShowItemDescInfo(piece, rival);
        Wait();
        var seen = _game.Windows.Of<uiItemDescInfo>().Root.VisibleParts().OfType<Engine.Widget>().ToArray();
        Assert.Contains(seen, static widget => widget.Text.EndsWith("10/10", StringComparison.Ordinal));
        Assert.Contains(seen, static widget => widget.Text.StartsWith("+34  <icon=", StringComparison.Ordinal));
        Assert.Contains(seen, widget => widget.Text == $"{_game.Texts["1221001"]} {piece._itemData!._uUseLimitLevel}"); // the hero's level is too low for this piece
        // A known property has one bar, and the piece has as many properties as its colour level.
        Assert.Equal((int)piece.GetItemColorLev(), seen.OfType<Engine.ProgressBar>().Count());
    }

    [Fact]
    public void The_properties_of_gear_are_hidden_until_the_hero_owns_it()
    {
        const uint GiftBoxId = 42;
        for (int place = 0; place < IPlayer.GearSlots; place++)
        {
            _hero.SetEquipmentStrengthen((uint)place, 34);
            Assert.True(_hero.TakeOffGear(place));
        }
        ShopWare? ware = null;
        // Refreshes the shelf until it offers gear with at least one property, since there would
        // be nothing to hide otherwise. The search runs after each refresh, never before the
        // first.
        for (var shelf = _hero.GetMoneyShop(); ware is null; ware = shelf.Wares.FirstOrDefault(static ware => ware.Item._itemData!.isEquipment() && ware.Item.GetItemColorLev() > 0))
            shelf.RefreshShop(_hero.GetMaxMapLev());
        _game.Windows.Show<uiShop>();
        LookAt(_game.Windows.Of<uiShop>(), ware.Item);
        _game.Windows.Of<uiOffsale>().ShowGiftBox(GiftBoxId);
        LookAt(_game.Windows.Of<uiOffsale>(), _game.Data.GetGiftBox(GiftBoxId)!.GetItem(0)!);

        _hero.AddMoney(100_000);
        Assert.True(_hero.Buy(ware));
        _game.Windows.ShowItemDescInfo(_hero.GetItemPackage().Items.Last(item => item._idData == ware.Item._idData));
        // Buying turns the card around: for gear of colour level 3 it changes from (3, 0, false)
        // to (0, 3, true).
        Assert.Equal((0, (int)ware.Item.GetItemColorLev(), true), ReadCard());

        // Opens the card by a click on the slot, which is recognised by picture and level, and
        // expects each property to be hidden. The card is closed again for the next look.
        void LookAt(uiGameWnd window, Item gear)
        {
            Wait();
            window.Root.Buttons().OfType<Slot>().First(slot => slot.Picture == gear._itemData!._icon && slot.Level == gear.GetItemColorLev()).Click();
            Assert.Equal(((int)gear.GetItemColorLev(), 0, false), ReadCard());
            _game.Windows.Of<uiItemDescInfo>().Close();
        }

        (int Unknown, int Known, bool Power) ReadCard()
        {
            // A hidden property shows a placeholder text and a known one a bar, so the two counts
            // tell them apart. The power would give hidden values away, so it is read too.
            Wait();
            var seen = _game.Windows.Of<uiItemDescInfo>().Root.VisibleParts().ToArray();
            return (seen.Count(widget => widget.Text == _game.Texts["1617"]), seen.OfType<Engine.ProgressBar>().Count(), seen.Any(static widget => widget.Name == "power"));
        }
    }

    [Fact]
    public void After_a_brew_the_alchemy_window_looks_as_before()
    {
        _hero._uMaxMapLevel.data = 240;
        _hero.AddSoulOfDust(13, 77); // the dust of the best gear at this depth
        var window = _game.Windows.Of<uiEquipmentAlchemy>();
        window.Samples.Single(static sample => sample.Name == "ready").Show(); // the window prepares this state itself
        Wait();
        var slot = window.Root.VisibleParts().OfType<Slot>().First();
        Click(window, "@brew");
        // The first click only asks; this one, in the question, starts the brew.
        Click(_game.Windows.Of<uiTip>(), "@brew");
        Wait(.5f);
        Assert.True(slot.Scale.X < .8f); // the gear shrinks into the pot
        // 1.5 s after the click the show is over, and the slot must have its full size again for
        // the next piece.
        Wait(1);
        Assert.Equal(1, slot.Scale.X);
        Assert.Contains(window.Root.VisibleParts(), static widget => widget.Text == "77");
    }

    [Fact]
    public void The_player_can_filter_gear_by_its_slot()
    {
        SampleHero.FillBag(_hero, _game.Data);
        Item[] gear = [.. _hero.ReachableItems.Where(static item => item._itemData!.isEquipment())];
        var window = _game.Windows.Of<uiSlotSelectFilter>();
        // The list gets a function and not a finished selection, so it can ask again after a
        // change. A sold piece becomes empty and drops out, although the array keeps its length.
        window.ShowChoice(new("1099", "@nothingFits", () => gear.Where(static item => !item.IsEmpty), static _ => { }));
        Wait();
        // Clicks the last filter twice: first only gear of sub type 9 remains, then everything is
        // back. The button changes its skin when it is on, so both skins are accepted.
        foreach (int shown in (ReadOnlySpan<int>)[gear.Count(static item => item._itemData!._subType == 9), gear.Length]) // the second click removes the filter
        {
            window.Root.VisibleParts().OfType<Button>().Last(static button => button.Skin is "sq-slate" or "sq-gold").Click();
            Wait();
            Assert.Equal(shown, window.Root.VisibleParts().OfType<ListView>().Single().Count);
        }
        Assert.True(_hero.Sell(_hero.GetItemPackage().SlotOf(gear[0]))); // sold while the list is open
        _game.Windows.Changed();
        Wait();
        Assert.Equal(gear.Length - 1, window.Root.VisibleParts().OfType<ListView>().Single().Count);
    }

    [Fact]
    public void The_card_of_gear_in_a_selection_list_only_offers_to_select_it()
    {
        string[] actions = ["1221003", "1221004", "1221006", "1221007", "1221008"]; // "Take off", "Swap", "Sell", "Equip" and "Select"
        var coat = _hero.GetEquipPackage().GetItemByIdx((int)UIEquipmentType.eEquipClothes)!;
        var bench = _game.Windows.Show<uiEquipmentEmbed>();
        Wait();
        bench.Root.VisibleParts().OfType<Slot>().First(static slot => slot.Width == 132).Click();
        Wait();
        var (list, card) = (_game.Windows.Of<uiSlotSelectFilter>(), _game.Windows.Of<uiItemDescInfo>());
        list.Root.VisibleParts().OfType<Slot>().First(slot => slot.Picture == coat._itemData!._icon).Click();
        Wait();
        // Of the five actions only "Select" may be left; the others would change the gear while
        // the bench waits for an answer.
        Assert.Equal(["1221008"], actions.Where(action => card.Root.VisibleParts().Any(part => part.Text == _game.Texts[action])));
        Click(card, "1221008");
        // Selecting closes the list and hands the coat to the bench.
        Assert.False(list.Root.Active);
        Assert.Contains(bench.Root.VisibleParts(), part => part.Text == coat._itemData!.getPreTitleAndName());
    }

    [Fact]
    public void A_held_button_feeds_the_wings_but_spends_no_stones()
    {
        _hero._uMaxMapLevel.data = WingData._WING_OPEN_MAPLEVEL_;
        (_hero._uWingLevel, _hero._uWingStars, _hero._uCornerLevel) = (1, 1, 0);
        _hero.GetReward(DataManager.GoldEye, 900, "test");
        _hero.GetReward(DataManager.ArtisanStone, 90, "test");
        long stones = _hero.GetItemAmount(DataManager.ArtisanStone);
        var window = _game.Windows.Show<uiWing>();
        Wait();
        // Only a button with a repeat interval goes on while it is held, so this finds the one
        // that feeds.
        var grow = window.Root.VisibleParts().OfType<Button>().First(static button => button.RepeatInterval > 0);
        PressFor(grow, seconds: 20);
        // The hold lasts 20 s, yet it ends at corner level 5: the next step would cost stones, and
        // the count of them is unchanged.
        Assert.Equal((1u, 5u, stones), (_hero._uWingStars, _hero._uCornerLevel, _hero.GetItemAmount(DataManager.ArtisanStone)));
        // A press of its own takes that step: the wings gain a star, and the corners begin again
        // at 0.
        PressFor(grow, seconds: 0);
        Assert.Equal((2u, 0u), (_hero._uWingStars, _hero._uCornerLevel));
    }

    /// <summary>
    /// Three cases: at layer 199 the hero is too early for wings, at 200 he can make his first, and
    /// with wings of tier 1 he is only told that they grow at home.
    /// </summary>
    [Theory, InlineData(199, 0, false), InlineData(200, 0, true), InlineData(200, 1, false)]
    public void On_a_layer_the_hero_can_make_wings_but_not_feed_them(uint deepest, uint tier, bool can)
    {
        (_hero._uMaxMapLevel.data, _hero._uWingLevel, _hero._uWingStars, _hero._uCornerLevel) = (deepest, tier, tier, 0);
        _game.AsOnLayer(() =>
        {
            var window = _game.Windows.Show<uiWing>();
            Assert.Equal(can, window.Root.VisibleParts().Any(static button => button.Skin == "gold"));
            Assert.Equal(tier > 0, window.Root.VisibleParts().Any(static label => label.Text == "Your wings grow at home."));
        });
    }

    [Fact]
    public void A_held_button_stops_where_gems_would_begin()
    {
        (_hero._uMaxMapLevel.data, _hero._uCornerLevel) = (WingData._WING_OPEN_MAPLEVEL_, 0);
        _hero.SetEquipmentStrengthen((uint)UIEquipmentType.eEquipWeapon, 0);
        _hero.GetReward(Resource.Gems, 9000, "test");
        Hold(_game.Windows.Show<uiWing>(), "@feed", [DataManager.GoldEye]);
        Hold(_game.Windows.Show<uiEquipmentAddon>(), "@strengthenIt", [Resource.Iron, Resource.Copper, Resource.Silver, Resource.Gold]);

        // Runs in two halves. Without materials the player agrees to pay with gems and is not to
        // be asked again; then a few materials arrive, and holding the button must stop when they
        // run out, although no question would protect the gems any more.
        void Hold(uiGameWnd window, string label, uint[] materials)
        {
            // A negative reward of the whole amount leaves none of the material.
            foreach (uint material in materials)
                _hero.GetReward(material, -_hero.GetItemAmount(material), "test");
            Wait();
            var button = Find(window, label);
            long gems = _hero.GetGem();
            PressFor(button, seconds: 0);
            var question = _game.Windows.Of<uiTip>();
            question.Root.VisibleParts().OfType<CheckBox>().First().On = true; // "Don't ask again"
            Wait(1);
            question.Root.VisibleParts().OfType<Button>().First(static button => button.Skin == "green").Click();
            Wait(1);
            Assert.True(_hero.GetGem() < gems);

            foreach (uint material in materials)
                _hero.GetReward(material, material == Resource.Gold ? 5000 : 20, "test");
            Wait();
            // Read again after the rewards, because the first half has spent gems.
            gems = _hero.GetGem();
            PressFor(button, seconds: 6);
            Assert.Equal(gems, _hero.GetGem());
        }
    }

    [Theory]
    [InlineData(4, 0, "1321013", "1191099")]
    [InlineData(5, 0, "1321014", "1191101")]
    [InlineData(4, 1000, "1321013", "1191109")]
    [InlineData(24, 1000, "@openSlot", "40090011")]
    public void The_question_before_a_pet_rises_says_what_it_costs_or_brings(int grade, int pearls, string button, string question)
    {
        var pet = _hero._listPet[0];
        pet.Reset();
        // DoUpgradeStar is repeated until the pet has the grade of the case, starting from a pet
        // that has just been reset.
        while (pet.Grade < grade)
            pet.DoUpgradeStar();
        _hero.AddPetChip(1);
        for (int slot = 0; slot < PetData.TRAIN_MAX_SLOT; slot++)
            pet.SetTrain(slot, (uint)eRoleAttr.eRAAttackVal, 1_000_000);
        // Adds the difference to what the hero has, so that he ends with exactly the amount of the
        // case: with 30 in the bag and 0 wanted this adds -30.
        _hero.GetReward(Resource.PetBalls, pearls - _hero.GetItemAmount(Resource.PetBalls), "test");
        var window = _game.Windows.Of<uiPetTraining>();
        window.Train(pet);
        Wait();
        Click(window, button);
        Assert.Contains(_game.Windows.Of<uiTip>().Root.VisibleParts(), part => part.Text == _game.Texts.Format(question, pet.NextSlotPrice));
    }

    [Fact]
    public void The_goals_of_automatic_training_are_saved()
    {
        var window = _game.Windows.Of<uiPetAuto>();
        window.Ask(_hero._listPet[0]);
        Wait();
        Click(window, "@autoBest");
        window.Close();
        // Writes at once and reads the data back into another DataManager, so the goal must have
        // reached the saved data and not just the memory.
        _game.Data.Write(atOnce: true);
        Assert.True(DataManager.Restore()._oneKeyMaxAttr);
    }

    [Fact]
    public void Automatic_training_that_ran_out_of_food_can_go_on_to_the_same_grade()
    {
        const int GoalGrade = 9;
        var pet = _hero._listPet[0];
        pet.Reset();
        // Without food the training can't take a step, so it stops with its goal unreached.
        _hero.GetReward(Resource.PetFood, -_hero.GetItemAmount(Resource.PetFood), "test");
        var window = _game.Windows.Of<uiPetTraining>();
        window.Train(pet);
        window.StartAutoTraining(PetTraining.AutoGoal.Grade, GoalGrade);
        Wait();
        Click(window, "@autoTraining");
        var auto = _game.Windows.Of<uiPetAuto>();
        Click(auto, "@autoGrade");
        // A grade is shown as a tier and its stars. The division counts the full tiers, 1 is added
        // because the first tier is shown as 1, and the remainder gives the stars. With five stars
        // to a tier, grade 9 would be tier 2 with 4 stars.
        Assert.Contains(auto.Root.VisibleParts(), part => part.Text == _game.Texts.Format("8028", GoalGrade / Pet.StarsPerTier + 1));
        Assert.Contains(auto.Root.VisibleParts(), part => part.Text == _game.Texts.Format("8083", GoalGrade % Pet.StarsPerTier));
    }

    [Fact]
    public void A_grade_that_a_pet_reaches_in_automatic_training_is_heard()
    {
        int climbed = 0;
        _game.Sound.Played += (_, sound) => climbed += sound == "levelupgrade" ? 1 : 0;
        Array.Fill(_game.Data._oneKeyPetAttr, true);
        Array.Fill(_game.Data._oneKeyAttrVaule, true);
        var pet = _hero._listPet[0];
        pet.Reset();
        // Enough food and balls that the training can't end before grade 2 for lack of them.
        _hero.GetReward(Resource.PetFood, 1_000_000, "test");
        _hero.GetReward(Resource.PetBalls, 1000, "test");
        var window = _game.Windows.Of<uiPetTraining>();
        window.Train(pet);
        window.StartAutoTraining(PetTraining.AutoGoal.Grade, 2);
        PlayUntil(() => pet.Grade == 2);
        Assert.Equal(1, climbed); // a single sound, because the second grade comes while it still plays
    }

    [Fact]
    public void Automatic_training_for_one_value_uses_the_slot_that_the_player_taps()
    {
        const int TappedSlot = 3, StartGrade = 20;
        _game.Data._oneKeyPetAttr[0] = _game.Data._oneKeyMaxAttr = true; // only a perfect value ends the training, and the first one hardly ever is
        var pet = _hero._listPet[0];
        pet.Reset();
        while (pet.Grade < StartGrade)
            pet.DoUpgradeStar();
        // Each slot gets the same poor value, so nothing but the tap can lead the training to one
        // of them.
        for (int slot = 0; slot < PetData.TRAIN_MAX_SLOT; slot++)
            pet.SetTrain(slot, (uint)eRoleAttr.eRAMpVal, 1);
        _hero.GetReward(Resource.PetFood, 10_000, "test");
        var window = _game.Windows.Of<uiPetTraining>();
        window.Train(pet);
        window.StartAutoTraining(PetTraining.AutoGoal.One, 1);
        Wait();
        // The cards are counted from 0 like the slots, so index 3 is the fourth card.
        window.Root.VisibleParts().OfType<Button>().Where(static button => button.Skin == "card").ElementAt(TappedSlot).Click();
        Wait(2);
        Assert.True(pet._arrTrainTimes[TappedSlot] > 0);
    }

    [Fact]
    public void A_quick_tap_does_not_answer_a_choice_that_has_just_come_up()
    {
        var pet = _hero._listPet[0];
        pet.Reset();
        pet.SetTrain(0, (uint)eRoleAttr.eRAHpVal, 1);
        // The sample hero may have no ride yet, and the second half of the test needs one.
        if (_hero._dicRide.Count == 0)
            _hero.OnGetRide(_game.Data._dicRideData.Keys.First());
        var ride = _hero._dicRide.Values.First();
        _hero.GetReward(Resource.PetFood, 1000, "test");
        _hero.GetReward(Resource.RideCoins, 1_000_000, "test");
        _game.Windows.Of<uiPetTraining>().Train(pet);
        Choose(_game.Windows.Of<uiPetTraining>(), "@feed", () => pet.PendingValue is not null);
        _game.Windows.Of<uiRideCare>().Care(ride);
        Choose(_game.Windows.Of<uiRideCare>(), "@temper", () => ride.PendingChanges is not null);

        // Draws until a choice comes up, then taps twice at the same place: at once, which must
        // not answer, and after half a second, which must. The state is passed as a function
        // because it has to be read anew after each tap.
        void Choose(uiGameWnd window, string drawButton, Func<bool> isUndecided)
        {
            Wait(.5f);
            // Not each draw leaves something to decide, so it is repeated up to 100 times. The
            // button is looked up again each time.
            for (int i = 0; i < 100 && !isUndecided(); i++)
                Tap(Find(window, drawButton));
            Tap();
            Assert.True(isUndecided());
            Wait(.5f);
            Tap();
            Assert.False(isUndecided());
        }
    }

    [Fact]
    public void A_fully_grown_ride_becomes_the_next_one_only_after_the_player_has_agreed()
    {
        var ride = _hero._dicRide.Values.First(static ride => ride._data._uStepUpID != 0);
        // If the hero already had the next ride, its arrival couldn't be seen.
        _hero._dicRide.Remove(ride._data._uStepUpID);
        // Index pairs each maximum with its position, and each attribute is raised to it, so the
        // ride is fully grown.
        foreach (var (i, most) in ride._data._nAttrMax.Index())
            ride._attr[i].data = most;
        _hero.GetReward(ride._data._uStepItem, ride._data._nStepItemCount, "test");
        var window = _game.Windows.Of<uiRideCare>();
        window.Care(ride);
        Wait();
        Click(window, "@become");
        // The click has only asked; nothing may have changed before the answer.
        Assert.DoesNotContain(ride._data._uStepUpID, _hero._dicRide.Keys);
        Wait(1);
        Click(_game.Windows.Of<uiTip>(), "@yes");
        Assert.Contains(ride._data._uStepUpID, _hero._dicRide.Keys);
    }

    [Fact]
    public void A_held_button_is_refused_only_once()
    {
        int refused = 0;
        _game.Sound.Played += (_, sound) => refused += sound == "uirefuse" ? 1 : 0;
        _game.Windows.Show<uiNotify>();
        if (_hero._dicRide.Count == 0)
            _hero.OnGetRide(_game.Data._dicRideData.Keys.First());
        // Without coins each attempt to temper fails.
        _hero.GetReward(Resource.RideCoins, -_hero.GetItemAmount(Resource.RideCoins), "test");
        var window = _game.Windows.Of<uiRideCare>();
        window.Care(_hero._dicRide.Values.First());
        Wait();
        // Four seconds are 120 frames, in which a held button could try many times. The player
        // must hear the refusal once and not at each attempt.
        PressFor(Find(window, "@temper"), seconds: 4);
        Assert.Equal(1, refused);
    }

    [Fact]
    public void The_player_reads_the_price_before_gems_are_spent_on_a_ride()
    {
        const int Price = 40;
        if (_hero._dicRide.Count == 0)
            _hero.OnGetRide(_game.Data._dicRideData.Keys.First());
        var ride = _hero._dicRide.Values.First();
        // One range from 0 to the greatest float covers whatever values the ride has, so the price
        // is 40 gems in any case.
        Array.Fill(ride._data._CostPro, new(0, float.MaxValue, (int)Resource.Gems, Price));
        var window = _game.Windows.Of<uiRideCare>();
        window.Care(ride);
        Wait();
        Click(window, "@temperWell");
        Assert.Contains(_game.Windows.Of<uiTip>().Root.VisibleParts(), static part => part.Text == $"{Price}");
    }

    [Fact]
    public void Windows_that_an_items_card_opens_lie_above_it()
    {
        const uint Key = 404001;
        _game.Windows.Show<uiNotify>();
        _hero.GetReward(Key, 2, "test");
        _game.Windows.ShowItemDescInfo(_hero.GetItemPackage().Items.First(static item => item._idData == Key));
        Wait();
        Click(_game.Windows.Of<uiItemDescInfo>(), "1221010"); // "Use"
        Assert.IsType<uiChest>(Top());
        _game.Windows.Of<uiChest>().Close();

        _hero.KeepSnapshot(0);
        int place = _hero.GetItemPackage().GetEmptySlotIdx();
        // Moves the helmet from its place on the hero to the free slot in the bag, so that its
        // card offers to sell it.
        _hero.SpawnItem(bSrcEquipmentPackage: true, 0, bTagEquipmentPackage: false, place);
        _game.Windows.ShowItemDescInfo(_helmet);
        Wait();
        Click(_game.Windows.Of<uiItemDescInfo>(), "1221006"); // "Sell"
        Assert.IsType<uiTip>(Top());
        // The question has a button with the same text, and only this second click sells.
        Click(Top(), "1221006");
        // A sold item leaves an empty Item in its slot and not null.
        Assert.True(_hero.GetItemPackage().GetItemByIdx(place)!.IsEmpty);

        // Open lists windows from the bottom up, so its last dialog is the one that the player
        // sees on top.
        uiGameWnd Top() => _game.Windows.Open.Last(static window => window.IsDialog);
    }

    [Fact]
    public void A_player_without_room_for_a_prize_is_not_asked_whether_to_open_its_chest()
    {
        const uint Key = 404001;
        _hero.GetReward(Key, 1, "test");
        // Runs after the key has been given, because the key needs a slot itself.
        while (_hero.GetItemPackage().CreateNewItem(Blade, 1, out _) is not null)
        {
        }
        var window = _game.Windows.Of<uiChest>();
        window.SetChest(Key);
        Wait();
        window.Root.VisibleParts().OfType<Button>().Where(static button => button.Name == "add").ElementAt(1).Click(); // the second prize is an item, which needs a free slot; the first one is gems
        Wait();
        Click(window, "@openThem");
        // The question would cost the player a click for a chest that he can't empty, so the
        // refusal has to come before it.
        Assert.False(_game.Windows.IsOpen<uiTip>());
    }

    [Fact]
    public void The_player_can_save_his_changes_before_he_switches_to_another_build()
    {
        // Build 0 is kept with the helmet and the points, build 1 without the points. Taking off
        // the helmet afterwards is a change that build 1 doesn't have yet.
        _hero.KeepSnapshot(0);
        _hero.ResetAttrPoint();
        _hero.KeepSnapshot(1);
        Assert.True(_hero.TakeOffGear(0));
        var window = _game.Windows.Show<uiSnapshot>();
        Wait();
        Click(window, "@wearBuild");
        Click(_game.Windows.Of<uiTip>(), "@yes");
        // Build 0 brings the helmet back, while build 1 has been saved without it: the answer has
        // kept the change before the switch.
        Assert.Same(_helmet, _hero.GetEquipPackage().GetItemByIdx(0));
        Assert.DoesNotContain(_helmet, _hero._arrSnapshot[1].GetEquipment(_hero));
    }

    [Fact]
    public void Every_item_has_an_effect_at_home_or_says_why_not()
    {
        uint opened = 0;
        // Notes which chest an item opens, because opening one counts as an effect although the
        // item isn't used up yet.
        _game.ChestOpened = chest => opened = chest;
        var itemsWithoutEffect = new List<string>();
        foreach (var thing in _game.Data._arrItemData.Where(static data => data is { _type: eItemType.eItemTypeConsume, _effectType: not eItemEffectType.eItemEffectTypeNone }))
        {
            // Each item is tried in an otherwise empty bag and without double experience, so that
            // neither an earlier item nor its effect can change the result.
            foreach (var item in _hero.GetItemPackage().Items)
                item.Clear();
            (_hero._uDoubleEXPTime.data, opened) = (0, 0);
            _hero.GetItemPackage().Items[3].Create(thing._id, _hero);
            // An item fails only if three things come together: no reason was given, no chest has
            // opened, and the item is still in the bag. The order matters, because the first part
            // is what uses the item.
            if (_hero.UseReachable(thing._id) is null && opened == 0 && _hero.GetItemPackage().GetItemOverlayAmount(thing._id, onlyOpen: false) > 0)
                itemsWithoutEffect.Add($"{thing._id} {thing.getName()}");
        }
        Assert.Empty(itemsWithoutEffect);
        _hero.GetReward(Soup, 1, "test");
        // The refusal gives its reason and leaves the soup in the bag.
        Assert.Equal(("@onlyBelow", 1L), (_hero.UseReachable(Soup), _hero.GetItemAmount(Soup))); // the effect of a soup would end before the next run
    }

    /// <summary>
    /// Sends the events of a press in the order of a real one, with 30 frames for each second in
    /// between: 20 s are 600 frames. With 0 s no frame runs before the release, which makes it a
    /// plain click.
    /// </summary>
    void PressFor(Button button, int seconds)
    {
        button.OnPressed(default);
        for (int frame = 0; frame < seconds * 30; frame++)
            _game.Frame(Frame);
        button.OnReleased(default);
        button.OnClicked(default);
        Wait();
    }

    /// <summary>Clicks the first enabled button with this name or text id.</summary>
    void Click(uiGameWnd window, string label, Func<Button, bool>? which = null)
    {
        Find(window, label, which).Click();
        Wait();
    }

    /// <summary>
    /// Returns the first visible, enabled button whose name is the label, or which has a direct
    /// child with the text for that id. Without a filter the last condition compares null with
    /// false and passes. A missing or disabled button throws, so the test fails at this point.
    /// </summary>
    Button Find(uiGameWnd window, string label, Func<Button, bool>? which = null)
    {
        string text = _game.Texts[label];
        return window.Root.VisibleParts().OfType<Button>().First(button => button.Enabled && (button.Name == label || button.Children.OfType<Widget>().Any(child => child.Text == text)) && which?.Invoke(button) != false);
    }
}
