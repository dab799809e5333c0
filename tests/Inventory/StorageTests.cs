/*
 * Sells things from the storage, partly through the hero's methods and partly through the windows
 * as a player would. The constructor begins a game and empties the storage, so a test counts only
 * what it adds itself. Window tests mark items with _bSelect, call Changed so that the windows
 * notice, click, and Wait for the game to react. Closing a question without its Sell button means
 * no for that item only. A price consists of an id, a smallest and a largest amount.
 */
namespace Gloamhold.Tests;

/// <summary>Sales from the storage: which items go, and which must stay.</summary>
[Collection("game")]
public sealed class StorageTests : GameTests
{
    const uint Sword = 111001, StrongSword = 111009, Ruby = 301001, RoyalRuby = 301063, Parcel = 402052;

    readonly Player _hero;

    public StorageTests()
    {
        _hero = _game.BeginAtOnce();
        // The query starts anew after each Clear, so nothing is changed while it is being
        // enumerated, and the loop ends when no filled slot is left.
        while (_hero.StoredItems.FirstOrDefault() is { } first)
            first.Clear();
    }

    [Fact]
    public void Gear_is_sold_by_colour_but_not_what_is_gold_locked_or_needed()
    {
        // The weapon slot must be empty, or the old weapon would come into the storage in exchange
        // for gear[4] and be counted below.
        _hero.GetEquipPackage().RemoveItemBySlot((uint)UIEquipmentType.eEquipWeapon);
        Item[] gear = [.. Enumerable.Range(0, 5).Select(_ => AddItem(Sword))];
        gear[0]._arrGem[1] = Ruby;
        gear[1]._nEquitLock = 1;
        AddProperties(gear[2], 2);
        AddProperties(gear[3], 6);
        _hero.SpawnItem(bSrcEquipmentPackage: false, _hero.GetItemPackage().SlotOf(gear[4]), bTagEquipmentPackage: true, (int)UIEquipmentType.eEquipWeapon);
        _hero.KeepSnapshot(0); // a saved build needs the sword
        _hero.SpawnItem(bSrcEquipmentPackage: true, (int)UIEquipmentType.eEquipWeapon, bTagEquipmentPackage: false, _hero.GetItemPackage().GetEmptySlotIdx());
        long gold = _hero.GetMoney(), price = _hero.GetSellPrice(gear[0]).Most;
        // The array is indexed by colour. Only colour 2 is not ticked, which keeps gear[2]; gold
        // is ticked, but gear[3] stays all the same. With the locked sword and the one for the
        // saved build, just gear[0] is left to sell.
        Item[] sold = _hero.GearByColour([true, true, false, true, true, true], out bool keeps);
        var shown = new List<uint>();
        _game.Rewarded += (thing, _) => shown.Add(thing);
        Assert.Equal((true, true), (keeps, _hero.Sell(sold)));
        Assert.Equal([Ruby, Resource.Gold], shown); // the jewel in the sold gear comes back, and the player sees that
        Assert.Equal((gold + price * sold.Length, 1), (_hero.GetMoney(), sold.Length));
        // An Item object belongs to its slot here, so the ruby that comes back may already have
        // moved into the place of the sold sword.
        Assert.True(gear[0].IsEmpty || gear[0]._idData == Ruby);
        Assert.Equal((1, 4), (_hero.GetItemAmount(Ruby), _hero.StoredItems.Count(static item => item._itemData!.isEquipment())));
    }

    [Fact]
    public void A_colour_stays_ticked_for_the_next_sale_only_if_the_player_has_sold_with_it()
    {
        AddItem(Sword);
        var window = _game.Windows.Of<uiSellByColour>();
        // The round without a sale has to come first, because the sale in the second round leaves
        // the colour ticked.
        foreach (bool sells in (ReadOnlySpan<bool>)[false, true])
        {
            _game.Windows.Show(window);
            Find("color0").Click();
            Wait();
            if (sells)
                Find("gold").Click();
            Assert.Equal(sells, _hero._oneKeySell[0]); // saved at once, in case the game ends here
            window.Close();
        }

        Button Find(string skin) => window.Root.VisibleParts().OfType<Button>().First(button => button.Skin == skin);
    }

    [Fact]
    public void Strong_gear_leaves_dust_in_place_of_gold()
    {
        long gold = _hero.GetMoney();
        Item[] swords = [AddItem(StrongSword), AddItem(StrongSword), AddItem(StrongSword)];
        var locked = AddItem(StrongSword);
        locked._nEquitLock = 1;
        uint dust = Resource.DustOf(9);
        // Each sword is worth 1 to 2 dust, so three bring 3 to 6; the locked fourth adds nothing.
        Assert.Equal((dust, 3, 6), _hero.GetSellPrices([.. swords, locked]).Single());
        // The result is false because of the locked sword, but the other three are sold
        // nevertheless, as the dust below shows.
        Assert.False(_hero.Sell([.. swords, locked]));
        Assert.Equal(gold, _hero.GetMoney());
        Assert.InRange(_hero.GetItemAmount(dust), 3, 6);

        // The worth has to be read before the sale, since it depends on the dust that the hero
        // still has.
        long worth = _hero.GetDustPrice(dust).Amount;
        _hero.SellDust(dust);
        Assert.Equal((gold + worth, 0), (_hero.GetMoney(), _hero.GetItemAmount(dust)));
    }

    [Fact]
    public void Pieces_of_all_suits_bring_obsidian() =>
        Assert.All(_game.Data._arrItemData.Where(static item => item.isEquipment() && item._idSuit != 0), piece => Assert.Equal(Resource.Obsidian, _hero.GetSellPrice(Item.CreatePreview(piece._id, 1)).Id));

    [Fact]
    public void A_small_bonus_on_sales_adds_up_even_if_things_are_sold_one_by_one()
    {
        const uint Suit = 111101, HigherSalePrice = 68136;
        const int Times = 500;
        _hero.GetRoleRight().AddRight(HigherSalePrice, _eRightEvent.Ever);
        Assert.Equal((Resource.Obsidian, 2, 3), _hero.GetSellPrice(AddItem(Suit)));
        for (int i = 0; i < Times; i++)
            _hero.Sell(_hero.GetItemPackage().SlotOf(AddItem(Suit)));
        // Each sale gives at least 2, so 1000 in all, and the bonus should bring about 125 more.
        // The range goes from 1050 to 1166: cutting off the fraction at every sale would end at
        // 1000, rounding it up at 1500.
        Assert.InRange(_hero.GetObsidian(), 2 * Times + Times / 10, 2 * Times + Times / 3); // the bonus is about a quarter of an obsidian for each
    }

    /// <summary>Nothing is sold before the player has answered all questions, and then only what he agreed to.</summary>
    [Fact]
    public void Each_jewel_is_asked_about()
    {
        var (sword, ruby, emerald) = (AddItem(Sword), AddItem(Ruby), AddItem(Ruby + 30));
        var window = _game.Windows.Show<uiStorePackage>();
        Click(window, "Choose and sell");
        foreach (var item in new[] { sword, ruby, emerald })
            item._bSelect = true;
        _game.Windows.Changed();
        Wait();
        Click(window, "Sell");
        var tip = _game.Windows.Of<uiTip>();
        // Closing the first question keeps the ruby. The same window then opens again for the
        // emerald, and until that is answered even the sword stays.
        tip.Close();
        Wait();
        Assert.True(tip.Root.Active && !sword.IsEmpty);
        Click(tip, "Sell");
        Wait();
        Assert.Equal((true, false, true), (sword.IsEmpty, ruby.IsEmpty, emerald.IsEmpty));
    }

    [Fact]
    public void A_royal_jewel_is_sold_only_after_the_player_has_typed_a_number()
    {
        var (sword, royal) = (AddItem(Sword), AddItem(RoyalRuby));
        var (storage, question) = (_game.Windows.Show<uiStorePackage>(), _game.Windows.Of<uiFarewell>());
        Choose(sword, royal);
        question.Close();
        Wait();
        // Saying no to the royal jewel doesn't stop the sale of the sword that was chosen with it.
        Assert.Equal((true, false), (sword.IsEmpty, royal.IsEmpty));

        Choose(royal);
        // The number has not been typed, so the button does nothing.
        Click(question, "Sell");
        Assert.False(royal.IsEmpty);
        question.Close();
        Wait();

        _game.Windows.ShowItemDescInfo(royal);
        Click(_game.Windows.Of<uiItemDescInfo>(), "Sell");
        var field = question.Root.AllParts().OfType<TextField>().Single();
        // The number differs from case to case, so it is read from the only visible label with
        // exactly six digits.
        field.Text = question.Root.VisibleParts().Single(static label => label.Text.Length == 6 && label.Text.All(char.IsAsciiDigit)).Text;
        // Enter reaches the field only if it has the focus.
        _game.Canvas.Focus = field;
        Wait();
        Press(Key.Enter);
        // The storage window was open behind the question all the time and must show the new count
        // without being opened again.
        Assert.Equal((true, false, $"0/{_hero.GetStorePackageSize()}"), (royal.IsEmpty, question.Root.Active, storage.Root.VisibleParts().Single(static label => label.Text.Contains('/')).Text));

        void Choose(params Item[] things)
        {
            Click(storage, "Choose and sell");
            Array.ForEach(things, static item => item._bSelect = true);
            _game.Windows.Changed();
            Wait();
            Click(storage, "Sell");
        }
    }

    [Fact]
    public void A_gamepad_writes_the_number_digit_by_digit_but_only_the_button_sells()
    {
        var royal = AddItem(RoyalRuby);
        _game.Windows.ShowItemDescInfo(royal);
        Click(_game.Windows.Of<uiItemDescInfo>(), "Sell");
        _game.Input.IsFromGamepad = true;
        // On a gamepad Enter writes the next digit. The number has six, so the three extra presses
        // show that a complete number alone sells nothing.
        for (int i = 0; i < 9; i++)
            Press(Key.Enter);
        Assert.False(royal.IsEmpty);
        // This moves from the field to the Sell button.
        Press(Key.Down);
        Press(Key.Enter);
        Assert.True(royal.IsEmpty);
    }

    [Fact]
    public void The_card_of_a_parcel_offers_to_open_it_but_not_to_sell_it()
    {
        _hero.SetMaxMapLev(30);
        _game.Windows.ShowItemDescInfo(AddItem(Parcel));
        Wait();
        string[] buttons = [.. _game.Windows.Of<uiItemDescInfo>().Root.VisibleParts().Select(static label => label.Text)];
        Assert.Equal((true, false), (buttons.Contains("Use"), buttons.Contains("Sell")));
        Click(_game.Windows.Of<uiItemDescInfo>(), "Use");
        Assert.Equal((true, false), (_game.Windows.IsOpen<uiGetTips>(), _game.Windows.IsOpen<uiItemDescInfo>())); // the parcel's contents have replaced its card
    }

    [Fact]
    public void What_finds_no_room_is_counted_and_comes_later_as_something_new()
    {
        while (_hero.GetItemPackage().CreateNewItem(Sword, 1, out _) is not null) { }
        _hero.GetReward(Ruby, 2, "test");
        // Both rubies fit into one stack, so just one slot is missing.
        Assert.Equal((1, 0), (_hero.SlotsMissing, _hero.StoredItems.Count(static item => item.IsNew)));
        _hero.StoredItems.First().Clear();
        // A free slot alone doesn't bring the rubies in; opening the storage does. They count as
        // new until the window is closed.
        var window = _game.Windows.Show<uiStorePackage>();
        Wait();
        Assert.Equal((0, Ruby), (_hero.SlotsMissing, _hero.StoredItems.Single(static item => item.IsNew)._idData));
        window.Close();
        Assert.DoesNotContain(_hero.StoredItems, static item => item.IsNew);
    }

    [Fact]
    public void A_locked_stack_stays_locked_when_more_of_it_comes_together()
    {
        var (loose, locked) = (AddItem(Ruby), Item.CreatePreview(Ruby, 3));
        locked._nEquitLock = 1;
        // The locked stack gets a slot of its own, so that there are two stacks to join: 1 loose
        // ruby and 3 locked ones.
        _hero.GetItemPackage().SetItem(_hero.GetItemPackage().GetEmptySlotIdx(), locked);
        _hero.TidyStorage();
        // The first stack takes in the second and also its lock. Without that, tidying up would
        // make locked jewels free for sale.
        Assert.Equal((1, 4u), (loose._nEquitLock, loose._uOverlayCnt));
        Assert.False(_hero.Sell([loose]));
    }

    Item AddItem(uint id) => _hero.GetItemPackage().CreateNewItem(id, 1, out _)!;

    static void AddProperties(Item gear, int properties) // their number is the colour of gear: 6 is gold
    {
        for (int i = 0; i < properties; i++)
            (gear._arrRandomType[i], gear._arrRandomVal[i]) = ((uint)i + 1, 1);
    }

    /// <summary>
    /// The text may stand on a part inside the button, so all its parts are searched. Hidden
    /// buttons don't count, and First throws if no button fits, which fails the test at the right
    /// place.
    /// </summary>
    void Click(uiGameWnd window, string text)
    {
        window.Root.AllParts().OfType<Button>().First(button => button.Shown && button.AllParts().Any(part => part.Text == text)).Click();
        Wait();
    }
}
