/*
 * Checks what the merchant's shops offer, what a purchase changes and when the shelves are
 * renewed. The constructor makes a new hero, sets the clock and fills his shelves with
 * CheckShopReflash. Tests then buy with Buy, which answers whether the purchase took place, or
 * draw new wares with RefreshShop for a chosen depth. Wares are drawn by chance, so the tests pick
 * them by their properties or repeat the draw. Hints to the player are read back from the window
 * uiNotify through LastHint.
 */
namespace Gloamhold.Tests;

/// <summary>The merchant's shelves, with the game's own tables.</summary>
[Collection("game")]
public sealed class ShopTests : IDisposable
{
    const uint Noon = 1_000_000_800;

    readonly RealGame _game = new();
    readonly Player _hero = new();

    public ShopTests()
    {
        _game.Data.Hero = _hero;
        _hero.Create(null);
        _game.Game.SetServerTime(Noon);
        _game.Game.Windows.Show<uiNotify>();
        // This comes last, because the shelves are filled for the clock that was set above.
        _hero.CheckShopReflash();
    }

    public void Dispose() => _game.Dispose();

    [Theory, InlineData(0), InlineData(1), InlineData(7), InlineData(20), InlineData(21), InlineData(300), InlineData(600)]
    public void The_gold_shop_always_has_potions_and_gear_at_every_depth(uint layer)
    {
        // One lucky draw proves nothing, so the rule has to hold for twenty draws at each depth.
        for (int time = 0; time < 20; time++)
        {
            _hero.GetMoneyShop().RefreshShop(layer);
            var wares = _hero.GetMoneyShop().Wares;
            Assert.Equal(6, wares.Count);
            Assert.Equal([eItemEffectType.eItemEffectTypeAddHPPercent, eItemEffectType.eItemEffectTypeAddMPPercent], wares.Take(2).Select(static ware => ware.Item._itemData!._effectType));
            Assert.True(wares[0].HasUnlimitedStock);
            Assert.Equal(2, wares.Count(static ware => ware.Item._itemData!.isEquipment()));
            Assert.All(wares, static ware => Assert.Equal(Resource.Gold, ware.Row.priceType));
        }
    }

    [Fact]
    public void The_merchant_asks_before_a_purchase_once_many_gems_are_spent()
    {
        _hero.GetReward(Resource.Gems, 300, "test");
        var tip = _game.Game.Windows.Of<uiTip>();
        int bought = 0;
        // Two purchases of 50 gems go through at once, and the third waits for an answer, so the
        // count stays at 2. The purchase for gold below is not held up, even at 5000.
        for (int time = 0; time < 3; time++)
            tip.AskToBuy(new(401001, 1), Resource.Gems, 50, () => ++bought > 0);
        Assert.Equal((2, true), (bought, tip.Root.Active));
        tip.AskToBuy(new(401001, 1), Resource.Gold, 5000, () => ++bought > 0);
        Assert.Equal(3, bought);
    }

    [Fact]
    public void The_hero_gets_the_shown_ware_for_the_shown_price_or_nothing_happens()
    {
        var gear = _hero.GetMoneyShop().Wares.First(static ware => ware.Item._itemData!.isEquipment());
        var potion = _hero.GetMoneyShop().Wares[0];
        // An empty purse makes the first refusal certain and lets the rest be checked later as
        // 100,000 less the price.
        _hero.AddMoney(-_hero.GetMoney());
        Assert.False(_hero.Buy(potion));

        _hero.AddMoney(100_000);
        long potions = _hero.GetItemAmount(potion.Item._idData);
        // The count begins at 1, so this makes 2, for twice the price in the row. The deed is
        // still told once, as it counts purchases and not pieces.
        Assert.True(potion.ChangeCount(1));
        long price = _hero.GetPrice(potion);
        Assert.Equal(2 * potion.Row.price.data, price);
        int told = 0;
        _hero.DeedDone += (deed, _, _) => told += deed == Deed.BoughtInShop ? 1 : 0;
        Assert.True(_hero.Buy(potion));
        Assert.Equal(1, told);
        Assert.Equal((potions + 2, 100_000 - price), (_hero.GetItemAmount(potion.Item._idData), _hero.GetMoney()));

        Assert.False(gear.ChangeCount(1)); // only one piece is for sale
        Assert.True(_hero.Buy(gear));
        Assert.Contains(_hero.GetItemPackage().Items, item => item.IsSame(gear.Item));
        long left = _hero.GetMoney();
        // The single piece is sold, so the same ware is refused now.
        Assert.False(_hero.Buy(gear));

        while (_hero.GetItemPackage().GetEmptySlotAmount() > 0)
            _hero.GetItemPackage().CreateNewItem(gear.Item._idData, 1, out _);
        Assert.False(_hero.Buy(_hero.GetMoneyShop().Wares.Last(static ware => ware.Left > 0)));
        _hero.GetMoneyShop().RefreshShop(1);
        // Emptying the last slot makes room, so a full bag can't be the cause of the next refusal.
        _hero.GetItemPackage().RemoveItemBySlot(CommonDefine._packageSize + _hero.GetStorePackageSize() - 1);
        Assert.False(_hero.Buy(potion)); // the potion is no longer on the shelf
        Assert.Equal(left, _hero.GetMoney());

        _hero.ResetPackageOpenFlag(bInGame: true);
        _hero.GetItemPackage().ReadyForExplore();
        Assert.Equal(potions + 2, _hero.GetItemAmount(potion.Item._idData, onlyOpen: true)); // the hero can use them on the layer
    }

    [Fact]
    public void Surprises_that_the_hero_buys_are_opened_at_once_and_shown_together()
    {
        const uint Poke = 402053;
        _hero.GetReward(Resource.Gems, 1000, "test");
        var shop = _hero.GetGemShop();
        // Draws until the thing happens to be on the shelf.
        while (!shop.Wares.Any(static ware => ware.Item._idData == Poke))
            shop.RefreshShop(40);
        var ware = shop.Wares.First(static ware => ware.Item._idData == Poke);
        // Two more make three pieces. They bring three finds in a single show, and none of them
        // stays unopened in the bag.
        Assert.True(ware.ChangeCount(1) && ware.ChangeCount(1));
        var found = new List<Item>();
        int shows = 0;
        _game.Game.Unwrapped += found.AddRange;
        _game.Game.Unwrapped += _ => shows++;
        _game.Game.Rewarded += (_, _) => shows++;
        Assert.True(_hero.Buy(ware));
        Assert.Equal((3, 1, 0), (found.Count, shows, _hero.GetItemAmount(Poke)));
        // The hero may have had some of these things before, so the bag must hold at least what
        // was found.
        Assert.All(found.CountBy(static thing => thing._idData), thing => Assert.True(_hero.GetItemAmount(thing.Key) >= thing.Value));
    }

    [Fact]
    public void Missing_gold_for_a_ware_is_reported_before_a_full_bag()
    {
        var gear = _hero.GetMoneyShop().Wares.First(static ware => ware.Item._itemData!.isEquipment());
        while (_hero.GetItemPackage().GetEmptySlotAmount() > 0)
            _hero.GetItemPackage().CreateNewItem(gear.Item._idData, 1, out _);
        _game.Game.Input.Down = true; // the player clicks, so each hint shows at once
        // Both obstacles are there at first, and the gold is named. With gold in the purse, the
        // same purchase names the bag and the one slot that is missing.
        Assert.False(_hero.Buy(gear));
        Assert.Equal(_game.Game.Texts["1069"], LastHint);
        _hero.AddMoney(100_000);
        Assert.False(_hero.Buy(gear));
        Assert.Equal(_game.Game.Texts.Format("1241", 1), LastHint);
    }

    [Fact]
    public void The_pass_counts_every_purchase_but_the_daily_tasks_only_those_in_shops()
    {
        var told = new List<Deed>();
        _hero.DeedDone += (deed, _, _) => told.Add(deed);
        _hero.AddMoney(100_000);
        _hero.GetReward(Resource.Gems, 10_000, "test");
        _hero.SetMaxMapLev(12);
        foreach (var (shop, counts) in new[] { (_hero.GetMoneyShop(), true), (_hero.GetCart(), false) })
        {
            // The log is emptied for each shop, or the deeds of the first purchase would still be
            // there at the second.
            told.Clear();
            Assert.True(_hero.Buy(shop.Wares[0]));
            Assert.Equal((true, counts), (told.Contains(Deed.Bought), told.Contains(Deed.BoughtInShop)));
        }
    }

    [Fact]
    public void Five_wares_cost_obsidian_and_some_of_them_can_be_equal()
    {
        bool twice = false;
        // Five wares must be there in each draw, but equal ones are a matter of chance, so a
        // single case among 500 draws is enough.
        for (int time = 0; time < 500; time++)
        {
            _hero.GetEquipShop().RefreshShop(20);
            var wares = _hero.GetEquipShop().Wares.Where(static ware => ware.Row.eType == eShopType.eShopUseObsidain).ToArray();
            Assert.Equal(5, wares.Length);
            twice |= wares.DistinctBy(static ware => ware.Row).Count() < wares.Length;
        }
        Assert.True(twice);
    }

    [Fact]
    public void Shops_keep_their_goods_over_a_restart_until_time_or_depth_renews_them()
    {
        _hero.AddMoney(100_000);
        Assert.True(_hero.Buy(_hero.GetMoneyShop().Wares[2]));
        var again = new Player();
        again.Create(_hero.PackToJsonData(bSynch: false));
        // Neither time nor depth has changed since the save, so this check must renew nothing. The
        // shelves are compared in the form in which they are saved.
        again.CheckShopReflash();
        foreach (var (before, after) in new[] { (_hero.GetMoneyShop(), again.GetMoneyShop()), (_hero.GetGemShop(), again.GetGemShop()), (_hero.GetEquipShop(), again.GetEquipShop()) })
            Assert.Equal(before.PackJsonData().ToJsonString(), after.PackJsonData().ToJsonString());

        Assert.Equal(0u, again.GetMoneyShop().Wares[2].Left);
        again.SetMaxMapLev(10);
        again.CheckShopReflash();
        // The greater depth has renewed the shelf: the sold ware had 0 left, and its place has a
        // piece for sale again.
        Assert.Equal(1u, again.GetMoneyShop().Wares[2].Left);

        var shown = again.GetGemShop().Wares[0];
        // One second before the renewal the shelf keeps the same objects, and in the very second
        // of it there are new ones. The first check renews nothing, so the time read again below
        // is the same.
        _game.Game.SetServerTime(again.GetGemShop()._nextFlashTime - 1);
        again.CheckShopReflash();
        Assert.Same(shown, again.GetGemShop().Wares[0]);
        _game.Game.SetServerTime(again.GetGemShop()._nextFlashTime);
        again.CheckShopReflash();
        Assert.NotSame(shown, again.GetGemShop().Wares[0]);
    }

    /// <summary>
    /// The text of a hint is in the last part inside the first part with the skin tip. First throws
    /// if no such part exists, so a missing hint fails the test.
    /// </summary>
    string LastHint => _game.Game.Windows.Of<uiNotify>().Root.AllParts().First(static part => part.Skin == "tip").AllParts().Last().Text;
}
