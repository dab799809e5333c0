/*
 * Checks the screen of a running game around the hero: quick bar, offers of gear, foe cards,
 * messages, sounds and keys. The constructor enters a sample hero, and most tests then enter a
 * layer, change the hero or start a fight, let time pass and look at the visible parts of a
 * window. Waiting matters throughout, because clicks are ignored for a moment after something has
 * changed, and effects appear only as frames pass. Tests about a newcomer put a fresh hero into
 * the game's data before they enter a layer.
 */
using System.Numerics;

namespace Gloamhold.Tests;

/// <summary>What the screen shows around the hero on a layer and in a fight.</summary>
[Collection("game")]
public sealed class HudTests : GameTests
{
    readonly Player _hero;

    /// <summary>
    /// The game has to begin before the sample hero can enter it. He is the one that the tests use,
    /// not the hero that BeginAtOnce returns.
    /// </summary>
    public HudTests()
    {
        _game.BeginAtOnce();
        _hero = SampleHero.Enter(_game);
    }

    [Fact]
    public void The_quick_bar_has_the_chosen_items_and_potions_in_the_rest()
    {
        _game.EnterGame(1);
        var bag = _hero.GetItemPackage();
        // Two potions for health come first, then one for mana. The expectations below refer to
        // them by these indices.
        uint[] potions = [.. ItemsWith(eItemEffectType.eItemEffectTypeAddHPPercent).Take(2), .. ItemsWith(eItemEffectType.eItemEffectTypeAddMPPercent).Take(1)];
        foreach (var item in bag.Items)
            item.Clear();
        foreach (uint potion in potions)
            bag.CreateNewItem(potion, 3, out _);
        // Only this slot is chosen by hand. FillQuickBar keeps it and puts the other two potions
        // into the free slots from the left, so they land in 0 and 1, and 3 and 4 stay empty.
        _hero._arrShortcutBar[2] = potions[0];
        Span<uint> places = stackalloc uint[Player.QuickSlots];
        _hero.FillQuickBar(places);
        Assert.Equal([potions[1], potions[2], potions[0], 0, 0], places.ToArray());

        Assert.Equal("1755", _hero.UseReachable(potions[0])); // the hero has full health
        // Adding 1 minus the present health leaves exactly 1, whatever the hero had before.
        _hero.AddHp(1 - _hero.GetHp());
        // UseReachable returns null if there is nothing to tell the player, otherwise the ID of
        // the text that says why not. Null alone doesn't prove that an item was used: the second
        // call returns it too, yet only one of the three potions is gone.
        Assert.Null(_hero.UseReachable(potions[0]));
        Assert.Null(_hero.UseReachable(potions[0])); // the potion is cooling down
        Assert.Equal(2, _hero.CountReachable(potions[0]));

        Wait();
        var slot = _game.Windows.Of<uiGame>().Root.AllParts().Single(static part => part.Name == "quick2");
        var place = slot.Box;
        // Both potions to the left disappear. A bar that closed its gaps would now move the chosen
        // potion away from its place.
        Assert.True(bag.DelItem(potions[1], 3) && bag.DelItem(potions[2], 3));
        _game.Windows.Changed();
        Wait();
        Assert.Equal((true, place), (slot.Shown, slot.Box)); // the slot stays under the player's finger

        IEnumerable<uint> ItemsWith(eItemEffectType effect) => _game.Data._arrItemData.Where(item => item._type == eItemType.eItemTypeConsume && item._effectType == effect).Select(static item => item._id);
    }

    /// <summary>When a potion runs out, another item may take its slot. The second click of a double-click must not use that.</summary>
    [Fact]
    public void A_second_quick_tap_drinks_nothing_that_has_just_come_into_the_slot()
    {
        const uint Health = 401001, Mana = 401011;
        _game.EnterGame(1);
        foreach (var item in _hero.GetItemPackage().Items)
            item.Clear();
        // The potion for health comes into the bag first and so takes the first slot. There is
        // only one of each, so the first click already empties that slot and the mana potion moves
        // in.
        foreach (uint potion in (ReadOnlySpan<uint>)[Health, Mana])
            _hero.GetItemPackage().CreateNewItem(potion, 1, out _);
        // With 1 health and no mana both potions would be useful. If the second click were let
        // through, the mana potion would really be drunk.
        _hero.AddHp(1 - _hero.GetHp());
        _hero.AddMp(-_hero.GetMp());
        _game.Windows.Changed();
        Wait(1);
        var place = _game.Windows.Of<uiGame>().Root.AllParts().OfType<Slot>().Single(static part => part.Name == "quick0");
        place.Click();
        Wait(.1f);
        place.Click();
        Assert.Equal((0, 1), (_hero.CountReachable(Health), _hero.CountReachable(Mana)));
        // After a second the click counts as a new decision, so the slot is not blocked for good.
        Wait(1);
        place.Click();
        Assert.Equal(0, _hero.CountReachable(Mana));
    }

    [Fact]
    public void A_study_potion_that_would_be_wasted_is_kept_and_says_why()
    {
        const uint StudyPotion = 402005;
        _hero.GetReward(StudyPotion, 3, "test");
        Assert.Null(_hero.UseReachable(StudyPotion));
        Assert.Equal("1129", _hero.UseReachable(StudyPotion)); // the first potion still works
        // So much experience leaves the hero nothing to gain from a study potion.
        _hero.AddExp(long.MaxValue);
        // Ends the effect of the first potion. Otherwise the refusal could still be "1129", the
        // reason from above, and not the one tested here.
        _hero._uDoubleEXPTime.data = 0;
        long potions = _hero.GetItemAmount(StudyPotion);
        Assert.Equal(("1755", potions), (_hero.UseReachable(StudyPotion), _hero.GetItemAmount(StudyPotion)));
    }

    [Fact]
    public void The_quick_bar_stays_the_same_when_the_hero_finds_something()
    {
        // The higher ID comes first on purpose. If finding something sorted the items, the potions
        // would change places and the two bars would differ.
        foreach (uint potion in (ReadOnlySpan<uint>)[401003, 401002])
            _hero.GetItemPackage().CreateNewItem(potion, 2, out _); // into the storage, in this order
        _game.EnterGame(1);
        foreach (uint soup in (ReadOnlySpan<uint>)[402012, 402011])
            _hero.GetReward(soup, 2, "test");
        uint[] before = new uint[Player.QuickSlots], after = new uint[Player.QuickSlots];
        _hero.FillQuickBar(before);
        _hero.OnDropTable(_game.Run!.Map.Config.MoneyBagDrop, "moneybag");
        _hero.FillQuickBar(after);
        Assert.Equal(before, after);
    }

    [Fact]
    public void The_card_of_a_foe_shows_all_of_its_strengths()
    {
        const uint FieryLayer = 190; // all foes on this layer do fire damage, and some have further strengths
        _hero.SetMaxMapLev(FieryLayer);
        _game.EnterGame(FieryLayer);
        // The card has no name to search for, so it is found as the parent of its part "leaves".
        var card = _game.Windows.Of<uiGame>().Root.AllParts().First(static widget => widget.Name == "leaves").Parent!;
        foreach (var foe in _game.Run!.Map.Blocks.Where(static block => block.IsGuarded))
        {
            // Every foe is shown on the same widget. Lines that a foe with more strengths has left
            // behind must therefore be switched off for the next one.
            new FoeCard((Widget)card).Show(foe, 0);
            var kinds = AttributeLines.KindsOf(_game.Data.GetMonsterData(foe.Monster)!._attr, null);
            // Mana is among the kinds but gets no line on the card, so it is left out of the
            // expected number.
            Assert.Equal(kinds.Count(static kind => kind != eRoleAttr.eRAMpVal), card["strengths"].Children.Count(static line => line.Active));
        }
    }

    [Fact]
    public void The_card_of_a_foe_says_what_a_fight_would_cost_the_hero_now()
    {
        // The new hero has to be in the data before the layer is entered, so that the game on this
        // layer is his.
        var hero = _game.Data.Hero = new();
        hero.Create(null);
        _game.EnterGame(1);
        var root = _game.Windows.Of<uiGame>().Root.AllParts().First(static widget => widget.Name == "leaves").ParentWidget!;
        var (card, foe) = (new FoeCard(root), _game.Run!.Map.Blocks.First(static block => block.IsGuarded));
        card.Show(foe, 0);
        Assert.NotEqual("@foeDeadly", root["verdict"].TextId);
        hero.AddHp(1 - hero.GetHp());
        card.Refresh();
        // The foe is the same as before and only the hero has changed. The verdict must follow his
        // health and not just be kept for each foe.
        card.Show(foe, 0);
        Assert.Equal("@foeDeadly", root["verdict"].TextId);
    }

    [Fact]
    public void After_a_change_of_language_nothing_on_a_layer_is_left_in_the_old_one()
    {
        // The other language is set before the layer opens, so that its texts are first made in
        // Chinese.
        _game.Texts.Language = Language.Traditional;
        _game.SetServerTime((uint)new DateTimeOffset(2026, 12, 24, 12, 0, 0, TimeSpan.Zero).ToUnixTimeSeconds()); // a feast of several days
        // A name isn't translated, so one in Latin letters can't be mistaken for a text left in
        // the old language.
        _hero.SetName("Ada");
        _hero.AddDoubleExpTime(2 * Calendar.Day);
        _game.EnterGame(1);
        Wait(3);
        // Without this check the test would also pass on a screen that had never shown any
        // Chinese.
        Assert.NotEmpty(Chinese());
        _game.Texts.Language = Language.English;
        Wait();
        Assert.Empty(Chinese());

        // Looks for characters from the Unicode block of the common Chinese ideographs, U+4E00 to
        // U+9FFF. One such letter is enough to list a text, and a failure then names the texts.
        string[] Chinese() => [.. _game.Windows.Of<uiGame>().Root.VisibleParts().Select(static part => part.Text).Where(static text => text.Any(static letter => letter is >= '\u4e00' and <= '\u9fff'))];
    }

    [Fact]
    public void Rewards_are_sorted_when_the_player_opens_the_bag()
    {
        _game.EnterGame(1);
        foreach (var item in _hero.GetItemPackage().Items)
            item.Clear();
        // The potions are given in falling order of their IDs, so the rising order below can only
        // come from opening the bag.
        foreach (uint potion in (ReadOnlySpan<uint>)[401003, 401002])
            _hero.GetReward(potion, 1, "test");
        _game.Windows.Show<uiBackPackage>();
        Assert.Equal([401002, 401003], _hero.ReachableItems.Select(static item => item._idData));
    }

    [Fact]
    public void After_a_fight_a_potion_is_soon_ready_again()
    {
        var potion = _game.Data.GetItemData(401001)!;
        _game.EnterGame(1);
        _game.Run!.Map.OnEnter(_hero, FindReachableFoe(), bRealEnter: false);
        Wait();
        _hero.AddHp(1 - _hero.GetHp());
        Assert.Null(_hero.UseReachable(potion._id));
        // This shows that the wait was long during the fight. Otherwise the short one at the end
        // would prove nothing.
        Assert.True(_hero.GetItemCoolTime(potion) > 10);
        _game.Run.Fight!.Flee();
        // Flee only begins the retreat. The game has to run on until the fight is gone, and only
        // then is the short wait expected.
        PlayUntil(() => _game.Fight is null);
        Assert.InRange(_hero.GetItemCoolTime(potion), 0, 1);
    }

    [Fact]
    public void The_ambient_sound_of_a_layer_pauses_during_a_fight()
    {
        _game.EnterGame(1);
        Wait(1);
        // The sound must be heard before the fight, or its silence during the fight would mean
        // nothing.
        Assert.False(_game.Sound.Ambience.Silent);
        _game.Run!.Map.OnEnter(_hero, FindReachableFoe(), bRealEnter: false);
        Wait();
        Assert.True(_game.Sound.Ambience.Silent);
        _game.Run.Fight!.Flee();
        PlayUntil(() => _game.Fight is null);
        Assert.False(_game.Sound.Ambience.Silent);
    }

    [Fact]
    public void Found_gear_is_offered_to_the_hero_while_it_is_better_than_what_he_wears()
    {
        _game.Windows.Show<uiNotify>();
        _game.EnterGame(1);
        // Without anything worn, whatever gear is found is better than what the hero has in that
        // slot.
        foreach (var worn in _hero.GetEquipPackage().Items)
            worn.Clear();
        Item? gear = null;
        // The drops are random, so the table is rolled again until a piece of equipment is among
        // them. The search runs after each roll, and gear is null at the start, so there is at
        // least one roll.
        for (uint table = _game.Data.GetMonsterData(425)!._idDropTable; gear is null; gear = _hero._dropItems.Find(static item => item._itemData!.isEquipment()))
            _hero.OnDropTable(table, "monster");
        Wait();
        var offer = (Widget)_game.Canvas.Find("uiNotify/NewGear")!;
        Assert.True(offer.Shown);
        var slot = offer.Buttons().OfType<Slot>().Single();
        slot.Click();
        Wait();
        var card = _game.Windows.Of<uiItemDescInfo>();
        Assert.Contains(card.Root.VisibleParts(), static part => part.TextId == "1221007"); // the card has the button "Equip" too
        // The card is closed first, and the button is then looked for only inside the offer.
        card.Close();
        Wait();
        offer.Buttons().Single(static button => button.Children.Any(static part => part is Widget { TextId: "1221007" })).Click();
        Wait();
        // The place in the equipment package is the subtype of the gear. The offer has to vanish
        // with its last item.
        Assert.Equal((gear._idData, false), (_hero.GetEquipPackage().GetItemByIdx((int)gear._itemData!._subType)!._idData, offer.Shown));
        // Calls the handler directly, because the slot is hidden by now. It must get along without
        // an offer and not throw.
        slot.Clicked!(); // a late click, when the offer is already gone
    }

    /// <summary>The offer changes every ten seconds. A click right after that is meant for the gear that was there before.</summary>
    [Fact]
    public void A_quick_click_equips_the_gear_that_was_offered_before_and_each_offer_comes_again()
    {
        _game.Windows.Show<uiNotify>();
        _game.EnterGame(1);
        foreach (var worn in _hero.GetEquipPackage().Items)
            worn.Clear();
        uint[] finds = [101001, 102001, 103001]; // a hat, and gear for two other slots
        foreach (uint find in finds)
            _game.Windows.Of<uiNotify>().AddNewItem(_hero.GetItemPackage().CreateNewItem(find, 1, out _)!);
        Wait();
        var offer = (Widget)_game.Canvas.Find("uiNotify/NewGear")!;
        // Just over ten seconds, so the offer has changed from the hat to the second find a moment
        // ago.
        Wait(10.1f);
        Equip(); // right after the change, so the click is meant for the hat
        Assert.Equal([101001u], Worn());
        // After a second the click is meant for what is shown now, so the second find is put on.
        Wait(1);
        Equip();
        Assert.Equal([101001u, 102001u], Worn());
        // Long enough for two more changes. With one find left, the offer must neither vanish nor
        // become empty.
        Wait(25); // the last offer stays, because there is no other
        Equip();
        // Worn returns the IDs in rising order, and the finds are listed that way too, so the two
        // can be compared one by one.
        Assert.Equal((true, false), (finds.SequenceEqual(Worn()), offer.Shown));

        // Presses the button of whichever offer is on the screen. What it equips depends on how
        // long ago the offer changed.
        void Equip()
        {
            offer.Buttons().Single(static button => button.Children.Any(static part => part is Widget { TextId: "1221007" })).Click();
            Wait();
        }

        IEnumerable<uint> Worn() => _hero.GetEquipPackage().Items.Where(static item => !item.IsEmpty).Select(static item => item._idData).Order();
    }

    [Fact]
    public void Items_on_the_quick_bar_swap_their_slots()
    {
        const uint Potion = 401001, Mana = 401011, Soup = 402011, Stone = 403001;
        foreach (uint thing in (ReadOnlySpan<uint>)[Potion, Mana, Soup, Stone])
            _hero.GetItemPackage().CreateNewItem(thing, 2, out _);
        var window = _game.Windows.Show<uiShortcutBarEdit>(); // at home, where items in the storage count too
        // The bar doesn't follow the order of the bag: the stone comes before the soup, although
        // the soup was created first.
        Assert.Equal([Potion, Mana, Stone, Soup, 0], AtHand());
        window.Root.Buttons().OfType<Slot>().ElementAt(2).Click();
        Wait();
        Assert.Contains(window.Root.VisibleParts(), static part => part.Text.EndsWith("somewhere on this layer.", StringComparison.Ordinal));
        _hero.SetQuickSlot(1, Soup, swaps: false); // chosen from the list, so nothing is swapped
        // The soup pushes the mana potion out of slot 1 and leaves its own slot 3 empty, because
        // an item has only one place on the bar.
        Assert.Equal([Potion, Soup, Stone, 0, 0], AtHand());
        // From here on items swap. The soup goes back to 3 and leaves 1 empty, the mana potion
        // takes 1, the soup trades places with the health potion in 0, and the ID 0 clears slot 2.
        // That gives soup, mana, nothing, health, nothing.
        _hero.SetQuickSlot(3, Soup);
        _hero.SetQuickSlot(1, Mana);
        _hero.SetQuickSlot(0, Soup);
        _hero.SetQuickSlot(2, 0);
        Assert.Equal([Soup, Mana, 0, Potion, 0], AtHand());
        _game.Windows.Of<uiShortcutBarEdit>().Close();
        _hero.GetItemPackage().DelItem(Mana, 2);
        _hero.GetItemPackage().DelItem(Soup, 2);
        // The soup is used up as well, but its slot goes to the stone, the only item without a
        // place. Slot 2, which was emptied by hand, stays empty.
        _hero.AdoptQuickBar();
        Assert.Equal([Stone, Mana, 0, Potion, 0], AtHand()); // used-up mana potions keep their slot

        _game.EnterGame(1);
        var map = _game.Run!.Map;
        map.OnEnter(_hero, map.Blocks.First(static block => block.IsGuarded), bRealEnter: false);
        Assert.Equal("1046", _hero.UseReachable(Stone)); // the stone teleports the hero, which is forbidden in a fight

        uint[] AtHand() => [.. Enumerable.Range(0, Player.QuickSlots).Select(i => _hero._arrShortcutBar[i])];
    }

    [Fact]
    public void An_item_can_be_dragged_from_the_list_to_the_quick_bar()
    {
        foreach (var thing in _game.Data._arrItemData)
            _hero.GetItemPackage().CreateNewItem(thing._type == eItemType.eItemTypeConsume ? thing._id : 0, 1, out _);
        var window = _game.Windows.Show<uiShortcutBarEdit>();
        Wait(1);
        var slots = window.Root.Buttons().OfType<Slot>().ToArray();
        // A slot counts only if the canvas finds that same slot at its centre, so one that is
        // covered or outside the view is missed. The total is the slots of the bar plus one for
        // each item in the list.
        Assert.Equal(Player.QuickSlots + _hero.QuickBarItems.Count(), slots.Count(slot => _game.Canvas.WidgetAt(slot.Box.Centre) == slot)); // everything can be reached without scrolling
        // The slots of the bar come first and those of the list after them. So the last item of
        // the list is dragged to slot 1 of the bar.
        var (from, to) = (slots[^1].Box.Centre, slots[1].Box.Centre);
        // Hover, press, move halfway, arrive, release. The game runs after each step, because it
        // would otherwise see only the last state of the pointer and no drag.
        foreach (var (at, down) in new[] { (from, false), (from, true), ((from + to) / 2, true), (to, true), (to, false) })
        {
            (_game.Input.Pointer, _game.Input.Down) = (at, down);
            Wait(0);
        }
        Assert.Equal(_hero.QuickBarItems.Last(), _hero._arrShortcutBar[1]);
    }

    [Fact]
    public void A_film_raises_the_gold_from_foes_once_on_each_layer()
    {
        _game._mulCoinAdCfg.Initialize("5;1;1000;0;1000;0.5"); // a film adds half of the gold
        _game.EnterGame(1);
        _hero.AddMoney(1000); // only loot from foes increases the bonus
        Assert.Equal((0, 0, 0), _hero.RunBonus);
        long before = _hero.GetMoney();
        // Foes may drop little, so they are killed until at least 100 gold has come in and half of
        // it is a clear amount.
        while (_hero.GetMoney() < before + 100)
            _hero.OnKillTarget(new Monster(_game.Data.GetMonsterData(425)!));
        // The half is rounded down: 101 gold would give a bonus of 50.
        int more = (int)(_hero.GetMoney() - before) / 2;
        Assert.Equal((0, more, 0), _hero.RunBonus);
        before = _hero.GetMoney();
        // Pays the bonus and clears it, so it can't be taken twice.
        _hero.TakeRunBonus();
        Assert.Equal((before + more, (0, 0, 0)), (_hero.GetMoney(), _hero.RunBonus));
        // Earns a new bonus first. Otherwise it would be zero after the change of layer anyway,
        // whether or not that clears it.
        while (_hero.RunBonus.Gold == 0)
            _hero.OnKillTarget(new Monster(_game.Data.GetMonsterData(425)!));
        _game.GoTo(2); // each layer has a film of its own
        Assert.Equal((0, 0, 0), _hero.RunBonus);
    }

    [Fact]
    public void A_gatekeepers_accuracy_is_how_often_it_hits()
    {
        _game.EnterGame(4);
        var keeper = _game.Run!.CreateMonsters(_game.GetGameMap()!.Gatekeeper!).GetMonsterByIdx(0);
        // The gatekeeper's attribute holds only what he has on top of the default rate. The page
        // has to show the sum of both.
        string told = RoleAttr.Percent(CommonDefine._fDefaultHitRatePercent + keeper.GetAttr().GetVal(eRoleAttr.eRAHitRatePercent));
        var window = _game.Windows.Show<uiGatekeeper>();
        Wait();
        Assert.Contains(window.Root.VisibleParts(), widget => widget.Text == told);
        // The last check needs a gatekeeper without critical blows. If the data changes, the test
        // fails here and shows why.
        Assert.Equal(0, keeper.GetAttr().GetVal(eRoleAttr.eRADuntRate));
        Assert.DoesNotContain(window.Root.VisibleParts(), static widget => widget.Text == RoleAttr.GetAttrName(eRoleAttr.eRAHuntAddonPercent)); // the bonus of critical blows is left out, because this gatekeeper has none
    }

    [Theory, InlineData(59, false), InlineData(60, true)]
    public void Only_gatekeepers_from_layer_60_on_lose_their_patience(uint layer, bool loses)
    {
        _game.EnterGame(layer);
        var run = _game.Run!;
        Assert.Equal((loses, false), (PatienceOf(static kind => kind == eBlockFuncType.eBFTypeMonsterDoor) > 0, PatienceOf(static kind => kind == eBlockFuncType.eBFTypeMonsterNormal) > 0));

        // Zero seconds stand for a foe that never loses its patience. The layers 59 and 60 lie on
        // both sides of the limit, and an ordinary foe of the same layer is checked beside the
        // gatekeeper.
        float PatienceOf(Func<eBlockFuncType, bool> kind) => run.CreateMonsters(run.Map.Blocks.First(block => block.IsGuarded && kind(block.Kind))).GetMonsterByIdx(0).SecondsUntilCrazy;
    }

    [Theory, InlineData(1, 7, false), InlineData(1, 60, true), InlineData(60, 5, false)]
    public void The_estimate_before_a_fight_matches_its_result(uint level, uint layer, bool deadly)
    {
        var hero = _game.Data.Hero = new();
        hero.Create(null);
        hero._uLevel.data = level;
        // The order matters: the attributes depend on the level, and the health that is filled up
        // next depends on the attributes.
        hero.CalaculatePlayerAttr();
        // A health of 0 asks for full health here. A hero without any could not win the fights
        // that the rows expect him to win.
        hero.ResetHp(0);
        _game.Mode = FightMode.Dungeon;
        uint foe = MonsterId.Of(layer, seat: 1);
        // The cost is a share of the hero's health, so 1 or more means that he would not survive.
        double cost = Odds.EstimateCost(hero, MonsterGroup.FromRow(foe));
        Assert.Equal(deadly, cost >= 1);
        FightResult? result = null;
        var fight = new Fight(hero, MonsterGroup.FromRow(foe));
        fight.Ended += end => result = end;
        new Node("fight", _game.Scene.Root).Add(fight);
        // Plays up to 300 seconds of fighting in steps of a thirtieth of a second. A fight that
        // doesn't end leaves the result null, so the test fails instead of running forever.
        for (float passed = 0; passed < 300 && result is null; passed += 1 / 30f)
            _game.Scene.Step(1 / 30f);
        Assert.Equal(deadly ? FightResult.Lost : FightResult.Won, result);
    }

    [Fact]
    public void Tab_lends_the_keys_to_the_buttons_until_one_is_clicked()
    {
        _game.EnterGame(1);
        Wait(.5f);
        // Before Tab is pressed, an arrow key must not select a button, because it belongs to the
        // game on the layer.
        Press(Key.Down);
        Assert.Null(_game.Canvas.Selected);
        // Tab goes from button to button. The limit of 40 ends the loop if the button is never
        // reached, and the check of the window below then fails.
        for (int i = 0; i < 40 && _game.Canvas.Selected?.Name != "Setting"; i++)
            Press(Key.Tab);
        _game.Input.Stick = Vector2.UnitX;
        Press(Key.Enter);
        Assert.True(_game.Windows.IsOpen<uiSetting>());
        Press(Key.Back);
        Assert.Null(_game.Canvas.Selected);
        // With no button selected, the direction has to survive a frame. If the canvas still held
        // the keys, it would be taken away from the hero.
        _game.Input.Stick = Vector2.UnitX;
        Wait(0);
        Assert.Equal(Vector2.UnitX, _game.Input.Stick);
    }

    /// <summary>The victory and the new level each have a fanfare. Both at once would only be noise.</summary>
    [Theory, InlineData(false, "towerwin"), InlineData(true, "levelupgrade")]
    public void A_victory_over_a_gatekeeper_plays_one_fanfare_even_if_the_hero_levels_up(bool levelsUp, string fanfare)
    {
        _game.EnterGame(20);
        Wait(1);
        // Leaves the hero exactly one point short of the next level, so that the victory lifts
        // him. Bonuses are left out, because they would make the sum larger and raise him too
        // early.
        if (levelsUp)
            _hero.AddExp(_hero.GetNeedExp() - _hero.GetExp() - 1, appliesBonuses: false);
        var heard = new List<string>();
        _game.Sound.Played += (_, sound) => heard.Add(sound);
        _game.Run!.Map.OnEnter(_hero, _game.Run.Map.Gatekeeper!, bRealEnter: false);
        var fight = _game.Run.Fight!;
        // The condition also does some work: at each check it cuts the foes down to 1 health, so
        // the next blow that hits kills them. The fight still ends in the usual way, with its
        // victory and its reward.
        PlayUntil(() =>
        {
            foreach (var foe in fight.Monsters.Where(static foe => foe.GetHp() > 1))
                foe.ResetHp(1);
            return !fight.Enabled;
        });
        Wait();
        // Only the three sounds that could compete are compared, since blows and steps are heard
        // too. The list must hold exactly one of them.
        Assert.Equal([fanfare], heard.Where(static sound => sound is "towerwin" or "levelupgrade" or "uigetreward"));
    }

    [Fact]
    public void Steps_are_silent_while_the_game_is_paused()
    {
        _game.EnterGame(1);
        Wait(1);
        AssertLoud(steps: 1, warning: 1);
        _game.IsInBackground = true;
        AssertLoud(0, 0);
        _game.IsInBackground = false;
        AssertLoud(1, 1);
        // Unlike the background, which silences both sounds, a question stops only the steps. The
        // warning goes on behind it.
        _game.Windows.Of<uiTip>().ShowCommonTips(eCommonTipType.eCommonTipsForback); // the question pauses the game
        AssertLoud(0, 1);

        void AssertLoud(float steps, float warning)
        {
            // The volumes follow the state of the game only when it runs, so they are read after a
            // wait.
            Wait();
            Assert.Equal((steps, warning), (_game.Sound.Steps.Volume, _game.Sound.Warning.Volume));
        }
    }

    [Fact]
    public void The_player_can_turn_off_sounds_and_music()
    {
        var settings = _game.Windows.Show<uiSetting>();
        Assert.Equal((true, true), (_game.Sound.SoundOn, _game.Sound.MusicOn));
        foreach (string what in new[] { "@sound", "@music" })
            BoxOf(settings, what).Click();
        Assert.Equal((false, false), (_game.Sound.SoundOn, _game.Sound.MusicOn));
    }

    [Fact]
    public void The_box_for_full_screen_changes_when_the_player_uses_its_key()
    {
        var settings = _game.Windows.Show<uiSetting>();
        Wait();
        foreach (bool fills in new[] { true, false })
        {
            // The box isn't clicked here. It has to read the setting again while the page is open,
            // in both directions.
            _game.Settings.FillsScreen = fills; // set by the window when the player presses the key
            Wait();
            Assert.Equal(fills, BoxOf(settings, "@fullScreen").On);
        }
    }

    /// <summary>
    /// A toggle has no text of its own. It is recognised by a label beside it under the same
    /// parent, and Single throws if there is none or more than one.
    /// </summary>
    Toggle BoxOf(uiGameWnd settings, string what) =>
        settings.Root.AllParts().OfType<Toggle>().Single(toggle => toggle.Parent!.Children.OfType<Widget>().Any(part => part.Text == _game.Texts[what]));

    [Fact]
    public void In_a_fight_space_calls_the_pet_and_once_it_is_won_nobody_retreats()
    {
        _game.EnterGame(1);
        Wait(1);
        _game.Run!.Map.OnEnter(_hero, FindReachableFoe(), bRealEnter: false);
        Wait();
        // The button to retreat is known by the text ID "1579" on one of its children. It is kept
        // from the start, so that the same button can be checked after the victory.
        var (fight, flee) = (_game.Fight!, _game.Windows.Of<uiGame>().Root.Buttons().Single(static button => button.Children.Any(static part => part is Widget { TextId: "1579" })));
        var trick = _hero.GetPlayerSkill().GetCurrentPetSkill(_hero.GetCurrentFollowPet()!._data!._idSkill)!;
        Assert.Equal((true, false), (flee.Shown, trick.IsInCoolTime()));
        Press(Key.Space);
        // The cooling time of the pet's skill starts when it is used, which proves that the key
        // has reached it.
        Assert.True(trick.IsInCoolTime());

        // A won fight is no longer enabled but stays in the game for a moment. In this gap the
        // back key must neither end it nor open a question about a retreat.
        PlayUntil(() => !fight.Enabled);
        Wait();
        Press(Key.Back);
        Assert.Equal((fight, false, false), (_game.Fight, flee.Shown, _game.Windows.HasDialog()));
    }

    /// <summary>The hero pauses after each skill, and an automatic attack may follow first. The next skill must not be lost meanwhile.</summary>
    [Fact]
    public void A_skill_chosen_too_early_comes_next()
    {
        _game.EnterGame(1);
        Wait(1);
        _game.Run!.Map.OnEnter(_hero, FindReachableFoe(), bRealEnter: false);
        Wait();
        foreach (var foe in ((Fight)_game.Fight!).Monsters)
        {
            // The foes must outlive the test, or the fight could end before the second skill has
            // its turn. The maximum is raised first, because the health is then filled up to it.
            foe.SetMaxHp(2_000_000_000);
            foe.ResetHp(0);
        }
        var skills = _hero.GetPlayerSkill();
        Press(Key.Digit1);
        uint first = skills._idLastSkill;
        Press(Key.Digit1 + 1);
        // The key was pressed during the pause, so the last skill is still the first one. The
        // second must follow later without another press.
        Assert.Equal(first, skills._idLastSkill);
        Wait(1.2f);
        Assert.NotEqual(first, skills._idLastSkill);
    }

    /// <summary>A player who taps the skills quickly begins before the first blow, and goes on for a moment after the last one.</summary>
    [Fact]
    public void Clicks_on_a_skill_that_are_meant_for_a_fight_do_not_open_the_page_of_skills()
    {
        _game.EnterGame(1);
        Wait(2);
        var skill = ((Widget)_game.Windows.Of<uiGame>().Root.AllParts().Single(static part => part.Name == "Skills")).Children.OfType<Button>().First();
        var foe = FindReachableFoe();
        _game.Run!.Go(foe.X, foe.Y);
        // The hero is still on his way to the foe. The taps come .4 seconds apart, and none of
        // them may open the page.
        while (_game.Fight is null)
            TapSkill();
        // Takes all health from every foe, so that the fight ends while the tapping goes on.
        foreach (var monster in ((Fight)_game.Fight).Monsters)
            monster.AddHp(-monster.GetHp());
        while (_game.Fight is not null)
            TapSkill();
        // Two more seconds of tapping after the fight. Each tap follows the one before closely
        // enough to belong to the same series.
        for (int tap = 0; tap < 5; tap++)
            TapSkill();
        // A pause three times as long as the one between taps ends the series, so this click is
        // meant for the page.
        Wait(1.2f);
        skill.Click();
        Assert.True(_game.Windows.IsOpen<uiSkill>());

        void TapSkill()
        {
            skill.Click();
            Assert.False(_game.Windows.IsOpen<uiSkill>());
            Wait(.4f);
        }
    }

    [Fact]
    public void Key_presses_right_after_a_question_opens_do_not_answer_it()
    {
        int paid = 0;
        _game.Windows.Of<uiTip>().ShowCommonTips(eCommonTipType.eCommonTipsRelive, () => paid++, price: 1);
        // A player who holds or hammers the key must not pay by accident. The counter goes up only
        // when the question is answered with yes.
        for (int i = 0; i < 30; i++)
            Press(Key.Enter);
        Assert.Equal(0, paid);
        Wait(.5f);
        Press(Key.Enter); // the first press only selects a button
        Press(Key.Enter);
        Assert.Equal(1, paid);
    }

    [Fact]
    public void What_the_back_key_decides_shows_at_once()
    {
        var page = _game.Windows.Show<uiPlayerInfo>();
        // The refusal changes the hero's name, which the page behind the question shows. The page
        // must be up to date without another click.
        _game.Windows.Of<uiTip>().Ask(new("@quit", "@quitReally", TipAnswer.YesOrNo), no: () => _hero.SetName("Eve"));
        Wait(1);
        Press(Key.Back);
        Assert.Contains(page.Root.VisibleParts(), static part => part.Text == "Eve");
    }

    [Theory]
    [InlineData(eCommonTipType.eCommonTipsSoulBead, true)]
    [InlineData(eCommonTipType.eCommonTipsGetArtifactResetLvRes, true)]
    [InlineData(eCommonTipType.eCommonTipsLeaveWithoutAssignAttrPoint, true)]
    [InlineData(eCommonTipType.eCommonTipsRelive, false)]
    [InlineData(eCommonTipType.eCommonTipsChangeLowGraphic, false)]
    public void The_back_key_refuses_only_questions_that_need_no_decision(eCommonTipType kind, bool closes)
    {
        int agreed = 0;
        _game.Windows.Of<uiTip>().ShowCommonTips(kind, () => agreed++);
        Press(Key.Back); // too early: the key was meant for what was there before
        Assert.True(_game.Windows.IsOpen<uiTip>());
        Wait(.5f);
        Press(Key.Back);
        // Closing must not count as agreement, so the counter stays at 0 in every row. A question
        // that needs a decision stays open.
        Assert.Equal((closes, 0), (!_game.Windows.IsOpen<uiTip>(), agreed));
    }

    [Fact]
    public void A_click_explains_the_trick_of_any_monster_again()
    {
        var foe = _game.Data._arrMonsterData.Last(data => !data.IsBoss && data._tricks.Any(trick => _game.Data.GetAICtrlData(trick) is not null));
        Assert.True(_game.GetGamePvp().StartPve(foe, new(GamePvp._PVPType.PVEBook, static _ => { }) { Tricks = foe._tricks }));
        Wait(8); // until the explanation at the start is gone
        var hud = _game.Windows.Of<uiGame>();
        string trick = _game.Texts[_game.Data.GetAICtrlData(foe._tricks[0])!._descID.ToString()];
        // Makes sure that the text has gone again, so that the check after the click can't find
        // the explanation from the start.
        Assert.False(ShowsTrick());
        hud.Root.VisibleParts().OfType<Button>().Single(static button => button.Parent!.Name == "tricks").Click();
        Wait();
        Assert.True(ShowsTrick());

        bool ShowsTrick() => hud.Root.VisibleParts().Any(line => line.Text == trick);
    }

    /// <summary>Fights the boss of a layer with many effects on the hero, and checks in every language that no text is cut off.</summary>
    [Fact]
    public void In_a_fight_everything_can_be_read()
    {
        _game.EnterGame(240);
        var map = _game.Run!.Map;
        // Only statuses with a time limit are taken, and each is set to last 95 seconds, so that
        // none runs out while the languages change.
        foreach (var status in _game.Data._arrStatusData.Where(static status => status._uContinueSecond > 0).Take(12))
            _hero.GetRoleStatus().AddStatus(status._id, durationOverride: 95, unsaved: false, skillOwner: null);
        map.OnEnter(_hero, map.Blocks.First(static block => block.Kind == eBlockFuncType.eBFTypeMonsterDoor), bRealEnter: false);
        _hero.AddMp(-_hero.GetMp());
        foreach (var language in Enum.GetValues<Language>())
        {
            _game.Texts.Language = language;
            Wait(.3f);
            // Compares with an empty list rather than a number, so that a failure names the texts
            // that are cut off.
            Assert.Equal([], _game.Windows.Of<uiGame>().Root.VisibleParts().Where(static widget => widget.Text.Length > 0 && !widget.TextRun.Fits).Select(static widget => widget.Text));
        }
    }

    [Fact]
    public void A_harmful_status_is_visible_beside_many_helpful_ones()
    {
        _game.EnterGame(1);
        // The lookup keeps helpful statuses under true and harmful ones under false. Those without
        // an icon, hidden ones and those without a time limit are left out, as they would say
        // nothing about the room on the screen.
        var all = _game.Data._arrStatusData.Where(static status => status._icon.Length > 0 && !status._hideFromUI && status._uContinueSecond > 0).ToLookup(static status => status.IsBuff());
        // The harmful one is added last. If the screen showed statuses in the order of their
        // arrival, the twelve helpful ones could crowd it out.
        foreach (var status in all[true].Take(12).Append(all[false].First()))
            _hero.GetRoleStatus().AddStatus(status._id, durationOverride: 95, unsaved: false, skillOwner: null);
        Wait(.3f);
        Assert.Contains(_game.Windows.Of<uiGame>().Root.VisibleParts(), widget => widget.Icon == all[false].First()._icon);
    }

    [Fact]
    public void The_bar_shows_the_barrier_that_takes_the_blows()
    {
        const uint Barrier = 31005;
        _game.EnterGame(1);
        // The same barrier is cast twice and holds 100 each time.
        for (int skill = 0; skill < 2; skill++)
        {
            var barrier = _hero.GetRoleStatus().AddStatus(Barrier, durationOverride: 0, unsaved: false, skillOwner: null)!;
            barrier._nMagicProtectedVal = barrier._nMagicProtectedValMax = 100;
        }
        // The barrier takes the blow first, and OnDecHp returns what is left of it for the hero's
        // health.
        _hero.AddHp(_hero.GetRoleStatus().OnDecHp(-75));
        Wait(.5f);
        // A quarter is left: 100 less 75, of 100. If the second cast were added to the first, it
        // would be 125 of 200, and the bar would stand at .625.
        Assert.Equal(.25f, Assert.Single(_game.Windows.Of<uiGame>().Root.VisibleParts().OfType<ProgressBar>(), static bar => bar.Name == "barrier").Fill);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Only_a_hero_without_a_pet_is_promised_his_first_one(bool has)
    {
        // The sample hero has pets, so they are removed for the row about a hero without one.
        if (!has)
            _hero._listPet.Clear();
        _hero._uMaxMapLevel.data = 9;
        _game.EnterGame(9);
        Wait();
        Assert.Equal(!has, _game.Windows.Of<uiGame>().Root.VisibleParts().Any(static part => part is { Icon: "pets", Grey: true })); // the grey icon promises the first pet
        _game.EnterNextLevel();
        Wait(2);
        _game.Windows.Of<uiLayerAddon>().Close(); // the layer begins with the choice of a blessing
        bool told = false;
        // The message is on the screen only for a while, so every moment is checked and one
        // sighting is remembered. For a hero with a pet the whole time must pass without it.
        for (int i = 0; i < 90; i++, Wait())
            told |= _game.Windows.Of<uiGame>().Root.VisibleParts().Any(widget => widget.Text == _game.Texts["@firstPet"]);
        Assert.Equal(!has, told);
    }

    [Fact]
    public void Each_thing_that_opens_on_a_layer_is_shown_in_the_middle()
    {
        _hero._listPet.Clear();
        _hero._uMaxMapLevel.data = 9;
        _game.EnterGame(9);
        Wait();
        _game.EnterNextLevel();
        Wait(2);
        _game.Windows.Of<uiLayerAddon>().Close();
        // The two messages come one after the other. The second is waited for only after the first
        // has been checked, so their order matters.
        foreach (string name in (string[])["@firstPet", "@cards"])
        {
            Widget? told = null;
            // The condition keeps the widget that it finds. Looking for it again later could miss
            // it.
            PlayUntil(() => (told = _game.Windows.Of<uiGame>().Root.VisibleParts().FirstOrDefault(part => part.TextId == name && part.Name == "txt")) is not null);
            Wait(1);
            // The text and its icon have to be centred above each other, with up to 20 units of
            // difference allowed.
            Assert.Equal(told!.Box.Centre.X, told.ParentWidget!["icon"].Box.Centre.X, 20f);
        }
    }

    [Fact]
    public void A_hurt_newcomer_with_a_potion_sees_a_hint_to_drink_it()
    {
        var hero = _game.Data.Hero = new();
        hero.Create(null);
        _game.EnterGame(1);
        // The order of the cases matters, because a potion that is taken away doesn't come back.
        // Only the middle case, with 40% health and a potion, brings the hint.
        foreach (var (health, potions, hears) in new[] { (.9, true, false), (.4, true, true), (.4, false, false) })
        {
            hero.ResetHp((long)(hero.GetMaxHp() * health));
            if (!potions)
                hero.GetItemPackage().Items[0].Clear();
            _game.Windows.Changed();
            Wait(1);
            // The hint may remain in the tree while it is transparent, so only one with some
            // opacity counts.
            Assert.Equal(hears, _game.Windows.Of<uiGame>().Root.VisibleParts().Any(static widget => widget is { TextId: "@hintDrink", Alpha: > 0 }));
        }
    }

    /// <summary>The red edge depends on the kind of the blow, not on its damage.</summary>
    [Theory, InlineData(false, "hit-bite", false), InlineData(true, "hit-bite", true), InlineData(true, "hit-blunt", false)]
    public void A_critical_blow_makes_the_edge_of_the_picture_flash_and_claws_leave_their_marks(bool critical, string sparks, bool marks)
    {
        _game.EnterGame(1);
        _game.Run!.Map.OnEnter(_hero, FindReachableFoe(), bRealEnter: false);
        Wait();
        var foe = _game.Data._arrMonsterData.Select(static data => new Monster(data)).First(foe => FightEffects.Of(foe).Sparks == sparks);
        // The attributes are written directly into the foe: half of its blows are critical, its
        // accuracy is far too high to miss, and a normal blow costs half of the hero's health.
        var strength = foe.GetAttr()._arrAttrVal;
        (strength[(int)eRoleAttr.eRADuntRate], strength[(int)eRoleAttr.eRAHitRatePercent]) = (.5f, 9);
        strength[(int)eRoleAttr.eRAAttackMinVal] = strength[(int)eRoleAttr.eRAAttackMaxVal] = _hero.GetMaxHp() / 2f;
        foe.SetAttackTarget(_hero);
        // The kind of a blow is drawn at random, so it is drawn again until it is the wanted one.
        // At a chance of one half this takes two tries on average. OnDamage then deals the blow.
        while (foe.PreCalculatePhysicDamageDunt() != critical)
        {
        }
        _hero.OnDamage(foe, out _, out _, out _);
        // Runs the game only for a moment, because the flash and the marks fade quickly.
        Wait(0);
        var all = _game.Windows.Of<uiGame>().Root.AllParts();
        Assert.Equal((critical, marks), (all.Single(static widget => widget.Get<LowHealthWarning>() is not null).Alpha > .5f, all.Single(static widget => widget.Icon == "scratches").Alpha > 0));
    }

    [Theory, InlineData(.95f, ""), InlineData(.85f, "×1"), InlineData(.65f, "×3")]
    public void A_status_that_grows_with_lost_health_shows_how_often_it_has_grown(float health, string times)
    {
        const uint BackToTheWall = 31025;
        _game.EnterGame(1);
        _hero.GetRoleStatus().AddStatus(BackToTheWall, durationOverride: 0, unsaved: false, skillOwner: null);
        _hero.ResetHp((long)(_hero.GetMaxHp() * health));
        Wait(.5f);
        var plate = _game.Windows.Of<uiGame>().Root.VisibleParts().Single(widget => widget.Icon == _game.Data.GetStatusData(BackToTheWall)!._icon).Parent!;
        // The status grows once for each full tenth of health that is lost: 5% lost gives no
        // number, 15% gives "×1" and 35% gives "×3".
        Assert.Equal(times, ((Widget)plate["count"]).Text);
    }

    [Fact]
    public void Promised_gear_waits_for_its_layer()
    {
        var came = new List<uint>();
        for (int chest = 0; chest < 30; chest++)
        {
            _hero._dropItems.Clear();
            _hero.OnDropTable(new MapLevelConfig(1).ChestDrop(eChestType.eChestGold), "chest");
            came.AddRange(_hero._dropItems.Where(static item => item._itemData!.isEquipment()).Select(static item => item._idData));
        }
        // Thirty chests have to bring thirty pieces of gear. Otherwise the check below could pass
        // only because hardly anything was found.
        Assert.Equal(30, came.Count);
        foreach (var item in _hero.GetItemPackage().Items)
            item.Clear(); // room for the promised gear
        // The body raises the deepest layer to that of the gift, and only then can TakeDepthGift
        // hand it over and move on to the next. The loop ends at layer 10 or when no gift is left.
        for (; _hero.NextDepthGift is var (layer, promised) && layer < 10; _hero.TakeDepthGift())
        {
            Assert.DoesNotContain(promised, came);
            _hero._uMaxMapLevel.data = layer;
        }
    }

    [Fact]
    public void Depth_brings_gear_once_and_room_in_the_bag()
    {
        var (layer, item) = _hero.NextDepthGift!.Value;
        // One layer too early, so nothing may be handed over.
        _hero._uMaxMapLevel.data = layer - 1;
        Assert.Null(_hero.TakeDepthGift());
        _hero._uMaxMapLevel.data = layer;
        // Fills every slot with the same gear, so that one piece can be removed below to make room
        // for exactly one.
        while (_hero.GetItemPackage().GetEmptySlotAmount() > 0)
            _hero.GetItemPackage().CreateNewItem(item, 1, out _);
        Assert.Null(_hero.TakeDepthGift()); // the gear waits until the bag has room
        _hero.GetItemPackage().DelItem(item, 1);
        // A missing gift becomes the default pair of zeros, so the test then fails with a readable
        // difference and not with an exception.
        Assert.Equal((item, 2u), _hero.TakeDepthGift() is { } gear ? (gear._idData, gear.GetItemColorLev()) : default);
        Assert.True(_hero.NextDepthGift!.Value.Layer > layer);
        Assert.Null(_hero.TakeDepthGift());

        _hero._uMaxMapLevel.data = 600;
        // Each call opens the slots of one step and returns whether there was any, so it is
        // repeated until nothing is left to open.
        while (_hero.OpenReachedSlots(bag: true))
        {
        }
        Assert.Equal(50u, _hero.GetPackageSize()); // the player has to buy all further slots
    }

    [Fact]
    public void Bag_slots_that_the_hero_has_earned_are_not_sold_to_him()
    {
        _hero._uMaxMapLevel.data = 11;
        _game.EnterGame(11);
        Wait(); // the bag grows a moment after the arrival
        _game.Windows.Show<uiBackPackage>();
        // The next slots belong to layer 12, which the hero has not reached. What he has earned up
        // to layer 11 is already among the 30.
        Assert.Equal((30u, 12u), (_hero.GetPackageSize(), _hero.GetNextSlots(bag: true)!.Value.Layer));
    }

    [Fact]
    public void Promised_gear_has_the_colour_that_its_card_shows()
    {
        var (layer, item) = _hero.NextDepthGift!.Value;
        _hero._uMaxMapLevel.data = layer - 1;
        _game.EnterGame(layer - 1);
        Wait();
        // The promise on the screen is found by the picture of its item, since the slot itself
        // shows no ID.
        var promise = _game.Windows.Of<uiGame>().Root.VisibleParts().OfType<Slot>().Single(slot => slot.Picture == _game.Data.GetItemData(item)!._icon);
        promise.Click();
        Wait();
        int shown = _game.Windows.Of<uiItemDescInfo>().Root.VisibleParts().OfType<Slot>().Last().Level; // the first slot shows what the hero wears
        // The card is read before the layer is reached and the gear is taken, because it has to
        // show the colour in advance.
        _hero._uMaxMapLevel.data = layer;
        int comes = (int)_hero.TakeDepthGift()!.GetItemColorLev();
        Assert.Equal((comes, comes), (promise.Level, shown));
    }

    /// <summary>A boss has several health bars on top of each other. They are emptied one by one.</summary>
    [Theory, InlineData(1, 3, 3), InlineData(.67, 3, 3), InlineData(2 / 3.0, 3, 2), InlineData(.5, 3, 2), InlineData(.3, 3, 1), InlineData(0, 3, 1), InlineData(1, 0, 1)]
    public void The_number_of_health_bars_follows_the_health_of_a_boss(double rate, int bars, int left)
    {
        var bar = new HealthBar();
        bar.Show(rate, bars, isNewFighter: true);
        // The bars left are the rate times their number, rounded up: .67 of 3 is 2.01 and gives 3,
        // while exactly two thirds gives 2. At least one bar remains, even without health or with
        // a number of 0.
        Assert.Equal(left, bar.Left);
    }
}
