/*
 * Sells known items from a storage that the constructor has emptied, then checks the gold, the
 * dust and what is left. Put makes the items, and Colour gives them random properties. Two tests
 * call the hero's selling methods directly; the last works through the storage window, where Click
 * presses a button by its text and then lets the game go on.
 */
namespace Gloamhold.Tests;

/// <summary>What goes when the hero sells things in the storage, and what must not.</summary>
[Collection("game")]
public sealed class StorageTests : GameTests
{
    const uint Sword = 111001, StrongSword = 111009, Ruby = 301001;

    readonly Player _hero;

    public StorageTests()
    {
        _hero = _game.BeginAtOnce();
        while (_hero.Stored.FirstOrDefault() is { } first)
            first.Clear();
    }

    [Fact]
    public void Gear_goes_by_colour_but_not_what_is_gold_locked_or_needed()
    {
        _hero.GetEquipPackage().RemoveItemBySlot((uint)UIEquipmentType.eEquipWeapon);
        // Only the first sword may go: the others are locked, of a colour that is switched off,
        // gold, or part of a saved build.
        Item[] gear = [.. Enumerable.Range(0, 5).Select(_ => Put(Sword))];
        gear[0]._arrGem[1] = Ruby;
        gear[1]._nEquitLock = 1;
        Colour(gear[2], 2);
        Colour(gear[3], 6);
        _hero.SpawnItem(false, _hero.GetItemPackage().PlaceOf(gear[4]), true, (int)UIEquipmentType.eEquipWeapon);
        _hero.KeepSnapshot(0);
        // With the sword off again, only the saved build still needs it, and that alone must keep
        // it from being sold.
        _hero.SpawnItem(true, (int)UIEquipmentType.eEquipWeapon, false, _hero.GetItemPackage().GetEmptySlotIdx());
        Array.Fill(_hero._oneKeySell, true);
        _hero._oneKeySell[2] = false;

        long gold = _hero.GetMoney(), price = _hero.GetSellPrice(gear[0]).Most;
        Item[] sold = _hero.GearByColour(out bool keeps);
        Assert.Equal((true, true), (keeps, _hero.Sell(sold)));
        Assert.Equal((gold + price * sold.Length, 1), (_hero.GetMoney(), sold.Length));
        // The ruby comes out of the sold sword and may land in the slot that the sword left.
        Assert.True(gear[0].IsEmpty || gear[0]._idData == Ruby);
        Assert.Equal((1, 4), (_hero.GetItemAmount(Ruby), _hero.Stored.Count(static item => item._itemData!.isEquipment())));
    }

    [Fact]
    public void Strong_gear_leaves_dust_in_place_of_gold()
    {
        long gold = _hero.GetMoney();
        Item[] swords = [Put(StrongSword), Put(StrongSword), Put(StrongSword)];
        var locked = Put(StrongSword);
        locked._nEquitLock = 1;
        uint dust = Resource.DustOf(9);
        Assert.Equal((dust, 3, 6), _hero.GetSellPrices([.. swords, locked]).Single());
        // False reports the locked sword that stays; the other three are sold all the same, for 3
        // to 6 dust together.
        Assert.False(_hero.Sell([.. swords, locked]));
        Assert.Equal(gold, _hero.GetMoney());
        Assert.InRange(_hero.GetItemAmount(dust), 3, 6);

        long worth = _hero.GetDustPrice(dust).Amount;
        _hero.SellDust(dust);
        Assert.Equal((gold + worth, 0), (_hero.GetMoney(), _hero.GetItemAmount(dust)));
    }

    /// <summary>Nothing is sold before the last answer, and then only what he agreed to.</summary>
    [Fact]
    public void Each_jewel_is_asked_about()
    {
        var (sword, ruby, emerald) = (Put(Sword), Put(Ruby), Put(Ruby + 30));
        var window = _game.Windows.Show<uiStorePackage>();
        Click(window, "Choose and sell");
        foreach (var item in new[] { sword, ruby, emerald })
            item._bSelect = true;
        _game.Windows.Changed();
        Wait();
        Click(window, "Sell");
        var tip = _game.Windows.Of<uiTip>();
        // Closing refuses the ruby. The window opens again for the emerald, and until that is
        // answered even the sword stays.
        tip.Close();
        Wait();
        Assert.True(tip.Root.Active && !sword.IsEmpty);
        Click(tip, "Sell");
        Wait();
        Assert.Equal((true, false, true), (sword.IsEmpty, ruby.IsEmpty, emerald.IsEmpty));
    }

    Item Put(uint id) => _hero.GetItemPackage().CreateNewItem(id, 1, out _)!;

    static void Colour(Item gear, int properties)
    {
        for (int i = 0; i < properties; i++)
            (gear._arrRandomType[i], gear._arrRandomVal[i]) = ((uint)i + 1, 1);
    }

    void Click(uiGameWnd window, string text)
    {
        // First throws if no visible button has the text, which fails the test at the click.
        window.Root.All().OfType<Button>().First(button => button.Shown && button.All().Any(part => part.Text == text)).Click();
        Wait();
    }
}
