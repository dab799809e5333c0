/*
 * Plays through strengthening and enchanting in a running game: the tests change the hero
 * directly, open a window, click its widgets and compare what it shows with what the hero now has.
 * xUnit makes a new instance for each test case, so the constructor begins a game for each of
 * them. Where the hero changes while a window is open, a Wait, often after Changed, has to come
 * before the next look at the widgets.
 */
namespace Gloamhold.Tests;

/// <summary>The windows of the smithy, as the player uses them.</summary>
[Collection("game")]
public sealed class SmithyTests : GameTests
{
    public SmithyTests() => _game.BeginAtOnce();

    [Fact]
    public void The_strengthening_of_a_slot_counts_for_gear_in_the_shop_too()
    {
        var hero = _game.GetPlayer()!;
        hero.CheckShopReflash();
        var ware = hero.GetMoneyShop().Wares.First(static ware => ware.Item._itemData!.isEquipment()).Item;
        long before = Power();
        hero.SetEquipmentStrengthen(ware._itemData!._subType, 3);
        _game.Windows.Show<uiShop>();
        Wait();
        Assert.True(Power() > before);

        // Reads the attributes of the ware anew at each call, so the second call sees what the
        // strengthened slot and the opened shop have made of them.
        long Power() => IPlayer.CalaculateFightValue(ware._itemAttr, bEquipment: true);
    }

    [Fact]
    public void Strengthening_beyond_what_the_gear_can_use_shows_no_gain_and_asks_first()
    {
        var hero = _game.GetPlayer()!;
        hero._uMaxMapLevel.data = 30;
        hero.AddMoney(100000);
        uint most = hero.GetStrengthenLimit(9); // 9 is the slot of the weapon
        // One step below the limit is the last level at which a gain can still be shown. The same
        // number finds the slot below: with a limit of 10, it is the one that reads "+9".
        hero.SetEquipmentStrengthen(9, most - 1);
        var anvil = _game.Windows.Of<uiEquipmentAddon>();
        _game.Windows.Show(anvil);
        Wait();
        anvil.Root.AllParts().OfType<Slot>().First(slot => slot.Count == $"+{most - 1}").Click();
        Wait();
        Assert.True(ShowsGain());
        hero.SetEquipmentStrengthen(9, most);
        // The level was set without the window's knowledge, so the window must be told before its
        // arrow is checked again.
        _game.Windows.Changed();
        Wait();
        Assert.False(ShowsGain());
        anvil.Root.AllParts().OfType<Button>().First(static button => button.Name == "Make").Click();
        // At the limit the click opens a question, and the level stays as it was until the player
        // answers.
        Assert.Equal((true, most), (_game.Windows.IsOpen<uiTip>(), hero.GetEquipmentStrengthen(9)));

        // Looks at visible parts only, because a hidden arrow would still be found among all
        // parts.
        bool ShowsGain() => anvil.Root.VisibleParts().Any(static widget => widget is { Name: "way", Icon: "arrow" });
    }

    [Theory, InlineData(false), InlineData(true)]
    public void The_player_reads_the_result_of_an_enchantment_even_if_he_closes_the_window(bool closesBench)
    {
        const uint Ring = 7;
        var hero = _game.GetPlayer()!;
        hero._uMaxMapLevel.data = 30;
        hero.AddMoney(100000);
        hero.GetReward(201069, 1, "test");
        hero.ChooseEnchantPath(Ring, 0);
        var bench = _game.Windows.Of<uiEquipmentDemon>();
        _game.Windows.Show(bench);
        Wait();
        // The slots of the bench stand in the order of the gear slots, counted from 0, so the
        // number of the ring is also its position.
        bench.Root.AllParts().OfType<Slot>().ElementAt((int)Ring).Click();
        Wait();
        // Runs through both paths of each slot with one number: 7 stands for slot 3 (7 / 2) and
        // path 1 (7 % 2).
        Assert.All(Enumerable.Range(0, IPlayer.GearSlots * 2), path => Assert.Equal(0, _game.Data.GetDemonData((uint)path / 2, 0)!.Gain((uint)path % 2).Value)); // a path gives nothing before its first level
        Assert.DoesNotContain(bench.Root.VisibleParts(), static label => label.Text.EndsWith(" 0", StringComparison.Ordinal)); // the preview shows a gain for the first level
        // The result is looked for in the bench if it stays open, otherwise in the notices, which
        // must be open before the enchantment begins.
        uiGameWnd teller = closesBench ? _game.Windows.Show<uiNotify>() : bench;
        bench.Root.AllParts().OfType<Button>().First(static button => button.Skin == "gold").Click();
        Wait();
        if (closesBench)
            bench.Close(); // closes the window during the enchantment
        Wait(1);
        hero.GetEquimentDemon(Ring, out uint level, out _);
        Assert.Equal((1u, true), (level, teller.Root.VisibleParts().Any(widget => widget.Text == _game.Texts["1105"])));
    }

    [Fact]
    public void The_promised_gain_of_an_enchantment_matches_the_shown_values()
    {
        const uint Weapon = 9;
        var hero = _game.GetPlayer()!;
        hero.ChooseEnchantPath(Weapon, 0);
        hero.AddEquimentDemonLv(Weapon, 5);
        var bench = _game.Windows.Of<uiEquipmentDemon>();
        _game.Windows.Show(bench);
        Wait();
        int before = ShownValue();
        // The promise is kept as text before the level rises, since the label changes with it.
        string promise = bench.Root.VisibleParts().First(label => label.Text.StartsWith(_game.Texts["1649"], StringComparison.Ordinal)).Text;
        hero.AddEquimentDemonLv(Weapon, 1);
        _game.Windows.Changed();
        Wait();
        // If the value goes from 40 to 48, the promise must end with "+8". The plus sign keeps
        // "+18" from passing.
        Assert.EndsWith($"+{ShownValue() - before}", promise);

        int ShownValue() => int.Parse(bench.Root.VisibleParts().First(static label => label.Name == "val").Text);
    }

    [Fact]
    public void The_smithy_opens_with_the_third_layer_and_each_of_its_windows_leads_back_to_it()
    {
        var hero = _game.GetPlayer()!;
        var windows = _game.Windows;
        var house = windows.Of<uiHome>().Root.AllParts().First(static widget => widget.Name == "Smithy");
        windows.ShowWnd(eUIGameWndType.eUIHomeType);
        hero._uMaxMapLevel.data = 2;
        Wait();
        Assert.True(house["lock"].Active);
        house.Clicked!();
        Assert.False(windows.IsOpen<uiBlacksmith>());

        hero._uMaxMapLevel.data = 30;
        hero.AddMoney(1000);
        windows.Changed();
        Wait();
        Assert.Equal((false, false), (house["lock"].Active, house["new"].Active)); // upgrades that cost gold get no mark
        hero.GetTempPackage().CreateNewItem(101001, 1, out _); // waits for room, and there is some now
        house.Clicked!();
        Wait(.5f);
        Assert.Equal(0, hero.SlotsMissing);
        BenchButton<uiBlacksmith>("strengthen").Click();
        Wait(.2f);
        // The gold is noted just before the click and compared right after it, without a Wait:
        // level and payment change within the click itself. No slot is chosen first, so the window
        // has to start with slot 9.
        long gold = hero.GetMoney();
        windows.Of<uiEquipmentAddon>().Root.AllParts().OfType<Button>().First(static button => button.Skin == "gold").Click();
        Assert.Equal((1u, true), (hero.GetEquipmentStrengthen(9), hero.GetMoney() < gold));
        BenchButton<uiEquipmentAddon>("enchant").Click(); // while the hammer is still moving
        Wait();
        Assert.DoesNotContain(windows.Of<uiEquipmentAddon>().Root.AllParts(), static widget => widget.Icon == "hammer" && widget.Active);
        Assert.Equal((false, true), (windows.IsOpen<uiEquipmentAddon>(), windows.IsOpen<uiEquipmentDemon>()));
        BenchButton<uiEquipmentDemon>("strengthen").Click();
        Wait();
        // The button that leads to the window it stands in is a tab, and it has to be switched on
        // after the return.
        Assert.True(((Tab)BenchButton<uiEquipmentAddon>("strengthen")).On);
        // One step back leads to the smithy, however often the player went back and forth between
        // the two benches.
        windows.OnPressBack();
        Wait();
        Assert.Equal((false, false, true), (windows.IsOpen<uiEquipmentAddon>(), windows.IsOpen<uiEquipmentDemon>(), windows.IsOpen<uiBlacksmith>()));
        windows.OnPressBack();
        Assert.False(windows.HasDialog());

        // Finds a button by the icon of a direct child. The Door sets it apart from buttons that
        // have the same icon but lead nowhere.
        Button BenchButton<T>(string icon) where T : uiGameWnd =>
            windows.Of<T>().Root.AllParts().OfType<Button>().First(button => button.Get<Door>() is not null && button.Children.OfType<Widget>().Any(part => part.Icon == icon));
    }
}
