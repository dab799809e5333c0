/*
 * Draws deals at random and compares the hero's belongings before and after with what the deal
 * announced. An entry of _deals tries one purchase, reward or trade and returns the announced
 * changes, or null if it was refused. CountBelongings and FormatCounts turn the bag, the
 * currencies and the things still owed into one comparable text. The draws and the game share one
 * source of chance, so the seed fixes a whole run. Further tests cover full bags, things sold only
 * once and the price on the shop's button.
 */
using System.Text.Json.Nodes;

namespace Gloamhold.Tests;

/// <summary>The hero gets exactly what the player was told, once, from every purchase, reward and trade. A full bag or a kill must not change that.</summary>
[Collection("game")]
public sealed class DealTests : GameTests
{
    /// <summary>
    /// With 20 kinds of deals each is tried about 25 times, enough for every one to succeed at
    /// least once, as the end of the test demands.
    /// </summary>
    const int DealCount = 500;

    readonly Dictionary<string, Func<IEnumerable<CItemInfo>?>> _deals;
    /// <summary>
    /// Counts only the deals that went through. A refused one leaves no entry.
    /// </summary>
    readonly Dictionary<string, int> _dealCounts = [];
    DateTimeOffset _now = new(2026, 12, 24, 4, 0, 0, TimeSpan.Zero); // a feast day

    public DealTests()
    {
        _game.BeginAtOnce();
        SampleHero.Enter(_game);
        _game.Scene.Root["hero's time"].Destroy(); // stops the hero's miners
        // A price is a negative count, and null means that nothing may have changed. Prices,
        // counts and tickets that the deal itself can alter are read in the condition before it,
        // as with the tickets of a VIP level or the cost of a spin; read afterwards, they could be
        // those of the next deal.
        _deals = new()
        {
            ["a box of the store"] = () => PickRandom(Data._arrGiftBoxData.Where(box => Hero.WhyNotBuy(box) is null)) is { } box ? Hero.Buy(box) : null,
            ["the gifts of a service"] = () => GiftsIfTaken(Hero.GetServiceGifts(), Hero.TakeServiceGifts),
            ["a gift for regulars"] = () => PickRandom(Hero.GetVipGifts()) is { } gift && Hero.TakeVipGift(gift) ? gift._ListItem : null,
            ["a VIP level"] = () => Hero.GetPVPToken() is var tickets && GiftsIfTaken(Hero.NextVipLevel?._ListReward, Hero.TakeVipLevel) is { } told
                ? [.. told, new(Resource.PvpTokens, (int)(Hero.GetPVPToken() - tickets))] : null, // some levels raise the daily number of tickets, and the hero gets today's at once
            ["a gift for coming"] = () => GiftsIfTaken([Hero.GetSignInGift(Hero.SignedDays)], () => Hero.TakeSignInGift()),
            ["a chest of the summons"] = () => Hero.OpenCallBox(Hero.NextCallBox),
            ["a summon"] = () => PrizesAndPrice(Hero.Summon(1), Resource.SoulBeads, Player.GetSummonPrice(1)),
            ["a turn of the wheel"] = () => Hero.GetSpinBill(1).Tickets is var price ? PrizesAndPrice(Hero.Spin(1)?.Select(static stop => stop.Prize), Resource.SlotTickets, price) : null,
            ["a ware for souls"] = () => PickRandom(Data._arrCallShopData) is { } ware && Hero.BuyCallWare(ware) ? [new(ware._itemID, ware._count), new(ware._idExchange, -ware._countExchange)] : null,
            ["the merchant's"] = () => PickRandom(Hero.GetGemShop().Wares.Concat(Hero.GetMoneyShop().Wares).Concat(Hero.GetEquipShop().Wares)) is { } ware && (Count: (int)ware.Count, Price: (int)Hero.GetPrice(ware)) is var deal && Hero.Buy(ware)
                ? [new(ware.Item._idData, deal.Count), new(ware.Row.priceType, -deal.Price)] : null,
            ["something of a feast"] = () => PickRandom(Data.GetCurEvents().SelectMany(static feast => feast.Deals)) is { } deal && Hero.Trade(deal) ? [.. deal.Goods, new(deal.Price._uItemID, -deal.Price._nItemNum)] : null,
            ["a notice"] = () => Hero.TakeNotice(),
            ["a mission"] = () => PickRandom(Hero.GetTask().Current)?.Data is { } task && task._type != eTaskType.eTTGetItem && Hero.GetTask().FinishTask(task._id)
                ? [new(Resource.Gold, (int)task._uMoney.data), .. task.Items.Select(static item => new CItemInfo(item.Id, (int)item.Count))] : null,
            ["a task of the day"] = () => PickRandom(Hero.GetDialyTask().Tasks) is { } task && Hero.GetDialyTask().FinishTask(task.id) ? [new(Resource.Activity, (int)task._reward.data)] : null,
            ["a chest of the day"] = () => Dice.Whole(0, DailyChestData.Chests) is var chest && Hero.GetDialyTask().OpenChest(chest)
                ? [.. Enumerable.Repeat(Hero.GetDialyTask().Chest(chest)!._prizes, Hero.IsDialyActive() ? 2 : 1).SelectMany(static prizes => prizes)] : null,
            ["a level of the pass"] = () => PickRandom(Hero.GetExploreTask().Prizes) is { } prize && Hero.GetExploreTask().Take(prize) ? [new(prize.Id, (int)prize.Count)] : null,
            ["a letter"] = () => Hero.Mailbox.FirstOrDefault(Hero.IsUnread) is { } letter && Hero.ReceiveItems(letter) ? letter._ListReward : null,
            ["the arena's pay"] = () => Hero.TakeArenaReward() ? Data.GetPvpRewardDataByRank(Hero.GetPVPRank())!.Prizes : null,
            ["a rung of the ladder"] = () => [.. Hero.ClimbRung().Select(static item => new CItemInfo(item._idData, (int)item._uOverlayCnt))],
            ["a jewel of many"] = () => Data.GetItemData(301001)! is var jewel && Hero.MergeJewels(jewel, 1) == 1 ? [new(jewel._uRandomAttrLevMin, 1), new(jewel._id, -(int)jewel._uRandomAttrLevMax)] : null,
        };
    }

    /// <summary>
    /// Looked up at each use, because loading the save replaces the hero. A stored reference would
    /// go on showing the old one.
    /// </summary>
    Player Hero => _game.GetPlayer()!;

    DataManager Data => _game.Data;

    Dice Dice => _game.GetRandom();

    [Fact]
    public void The_hero_gets_exactly_what_each_deal_promises()
    {
        // The game draws from the same Dice as this test, so the seed repeats both the choice of
        // deals and their random prizes.
        Dice.Seed(1);
        for (int i = 0; i < DealCount; i++)
        {
            // A new day for every 20 deals, 25 in all, so that daily gifts and limits open again.
            if (i % 20 == 0)
                BeginDay();
            var (name, deal) = PickRandom(_deals);
            // Counted before the deal and then changed by what it announces. After a refusal it
            // stays as it is, so a deal that takes something and returns null fails as well.
            var expected = CountBelongings();
            if (deal() is { } told)
            {
                _dealCounts[name] = _dealCounts.GetValueOrDefault(name) + 1;
                foreach (var thing in told.Where(static thing => IsCounted(thing._uItemID)))
                    expected[thing._uItemID] = expected.GetValueOrDefault(thing._uItemID) + thing._nItemNum;
            }
            // The name is in both texts only to show in a failure which deal was wrong.
            Assert.Equal($"{name}: {FormatCounts(expected)}", $"{name}: {FormatCounts(CountBelongings())}");
            if (i % 9 == 0)
            {
                Data.Write(atOnce: true); // as if the game had been killed after this frame
                // Without a hero in memory, LoadUserData has to take him from what was just
                // written.
                Data.GetUserData()!.Hero = null;
                Data.LoadUserData();
                Assert.Equal($"{name}: {FormatCounts(expected)}", $"{name}: {FormatCounts(CountBelongings())}");
            }
        }
        // A deal that was refused each time would have tested nothing, so all names must be among
        // those that succeeded.
        Assert.Equal(_deals.Keys.Order(), _dealCounts.Keys.Order());
    }

    [Fact]
    public void A_gift_that_a_full_bag_refuses_costs_nothing_and_stays()
    {
        Dice.Seed(1);
        BeginDay();
        _ = (Hero.GetWheel(), Data.GetCurEvents().Count()); // both save when the player first looked at them
        while (Hero.GetItemPackage().GetEmptySlotAmount() > 0)
            Hero.GetItemPackage().CreateNewItem(111001, 1, out _);
        // Tries every deal 20 times, since one with a random choice may be refused for one ware
        // and accepted for another.
        foreach (var (name, deal) in _deals)
            for (int i = 0; i < 20; i++)
            {
                // Compares the whole save and not just the counts, so that a refused gift can't be
                // marked as taken either.
                string save = Hero.PackToJsonData(bSynch: false);
                if (deal() is null)
                    Assert.Equal($"{name}: {save}", $"{name}: {Hero.PackToJsonData(bSynch: false)}");
            }
    }

    [Fact]
    public void Things_that_a_hero_can_have_only_once_are_sold_once()
    {
        // Enough to pay for both things, so a purchase can't fail for want of money.
        Hero.GetReward(Resource.Obsidian, 10_000, "test");
        uint[] things = [.. Data._arrShopData.Select(static row => row.idItem.data).Where(Data.IsReplaceItem).Distinct()];
        Assert.Equal(2, things.Length); // a ride and a frame
        while (Hero.GetItemPackage().GetEmptySlotAmount() > 0) // neither of them needs a place in the bag
            Hero.GetItemPackage().CreateNewItem(111001, 1, out _);
        foreach (uint thing in things)
        {
            ShopWare? ware = null;
            // Restocks at least 1000 times and then goes on until the thing is on offer, because
            // only a ware of the current stock can be bought. Whenever it appears, there must be
            // exactly one.
            for (int i = 0; i < 1000 || ware is null; i++)
                Assert.True((ware = Restock(thing)) is null or { Left: 1 });
            Assert.True(Hero.Buy(ware));
            Assert.True(Data.HaveGetItem(thing));
            Assert.Equal(0u, Hero.GetItemPackage().GetItemOverlayAmount(thing, onlyOpen: false)); // the hero has got it directly, not into his bag
            // The shop's stock is random, so one restock without the thing would say little. A
            // thousand must not offer it again.
            for (int i = 0; i < 1000; i++)
                Assert.Null(Restock(thing));
        }

        ShopWare? Restock(uint thing)
        {
            Hero.GetEquipShop().RefreshShop(100);
            return Hero.GetEquipShop().Wares.FirstOrDefault(ware => ware.Item._idData == thing);
        }
    }

    [Fact]
    public void The_price_is_that_on_the_button_after_the_player_has_raised_the_count()
    {
        Hero.AddMoney(1_000_000);
        var shop = _game.Windows.Show<uiShop>();
        Wait(.5f);
        var (button, more) = (shop.Root.Buttons().First(static button => button.Name == "buy"), shop.Root.Buttons().First(static button => button.Name == "add"));
        string one = button["price/txt"].Text;
        (_game.Input.Pointer, _game.Input.Down) = (more.Box.Centre, true);
        // Holding the button down for a second raises the count several steps, as a player would
        // do it.
        Wait(1);
        _game.Input.Down = false;
        Wait();
        string shown = button["price/txt"].Text;
        // Makes sure that the count was raised. Otherwise the comparison below would only test the
        // price of a single piece.
        Assert.NotEqual(one, shown);
        long money = Hero.GetMoney();
        button.Click();
        // Formats the money spent in the same way as the button does, so both are shortened alike
        // and can be compared as text.
        Assert.Equal(shown, GameApplication.GetKMBTxt(money - Hero.GetMoney()));
    }

    /// <summary>Begins the next day. The hero gets currencies and finished deeds, and on some days his bag is emptied.</summary>
    void BeginDay()
    {
        // 25 hours cross a midnight each time and also move the hour, so the days don't all begin
        // at the same time.
        _now += TimeSpan.FromHours(25);
        _game.SetServerTime((uint)_now.ToUnixTimeSeconds());
        // The game's time must be set before these calls, which renew what depends on the day.
        Hero.UpdateTimeEvent();
        Hero.CheckShopReflash();
        Hero.GetTask().OnFinishTask();
        foreach (uint price in (uint[])[Resource.Energy, Resource.Activity, Resource.Gems, Resource.Gold, Resource.Obsidian, Resource.SoulBeads, Resource.SoulGems, Resource.SlotTickets, Resource.Souls, 202001, 301001])
            Hero.GetReward(price, 1000, "test", GainKind.Promised);
        foreach (var deed in Enum.GetValues<Deed>())
            Hero.Did(deed, 1000);
        Hero._uCostGetVipPoint.data += 2000;
        // The upper bound is excluded, so this is 0 on about half of the days. Emptying the bag
        // makes room again, while on other days it can fill up and refuse gifts.
        if (Dice.Whole(0, 2) == 0)
            foreach (var item in Hero.GetItemPackage().Items.Concat(Hero.GetTempPackage().Items))
                item.Clear();
        Data.SaveUserData();
    }

    /// <summary>
    /// The gifts are copied before take runs, because taking them can change what the hero is
    /// offered next. The pattern matches null too, so take is tried even without a list, and the
    /// result is then null.
    /// </summary>
    static IEnumerable<CItemInfo>? GiftsIfTaken(IEnumerable<CItemInfo>? gifts, Func<bool> take) => gifts?.ToArray() is var told && take() ? told : null;

    /// <summary>
    /// Adds the price as a negative count after the prizes. Two equal prizes stay two entries,
    /// which the caller sums up. Without prizes the result is null, and no price is expected.
    /// </summary>
    static IEnumerable<CItemInfo>? PrizesAndPrice(IEnumerable<Item>? prizes, uint currency, int price) => prizes?.Select(static prize => new CItemInfo(prize._idData, (int)prize._uOverlayCnt)).Append(new(currency, -price));

    /// <summary>
    /// For an empty choice this gives null for the classes used here, so the pattern in the deal
    /// fails and it counts as refused.
    /// </summary>
    T? PickRandom<T>(IEnumerable<T> all) => all.ToArray() is { Length: > 0 } choice ? choice[Dice.Whole(0, choice.Length)] : default;

    /// <summary>False for VIP points (41), pets and the like, which don't go into the bag.</summary>
    static bool IsCounted(uint id) => id is not (Resource.Exp or 41) && DataManager.Instance().GetItemData(id) is { } thing && !thing.isPetEgg() && !thing.isRideEgg() && !thing.isSkin() && thing._type != eItemType.eItemTypeHeaderFrame;

    /// <summary>Returns the counts of all that the hero has, and of what waits for room in his bag.</summary>
    Dictionary<uint, long> CountBelongings()
    {
        // The save keeps what is owed as one flat list of id and count in turn: 301001, 2, 202001,
        // 5 means two of the first and five of the second. If there is no such list, nothing is
        // owed.
        var waits = (Json.ParseObject(Hero.PackToJsonData(bSynch: false))["extdata"]!["owed"] as JsonArray ?? []).Select(static cell => cell.As(0u)).Chunk(2).Select(static pair => (Id: pair[0], Count: (long)pair[1]));
        // Currencies have the low ids and are asked for one by one, since they don't lie in the
        // bag.
        var purses = Enumerable.Range(1, CommonDefine._CalcuteMaxItemID).Select(id => (Id: (uint)id, Count: Hero.GetItemAmount((uint)id)));
        var things = Hero.GetItemPackage().Items.Concat(Hero.GetTempPackage().Items).Select(static item => (Id: item._idData, Count: (long)item._uOverlayCnt));
        // The same thing can be in several stacks, in both bags and among the owed, so the counts
        // are summed by id. Something that moves from the owed into the bag thus changes nothing.
        return things.Concat(purses).Concat(waits).Where(static thing => IsCounted(thing.Id)).GroupBy(static thing => thing.Id).ToDictionary(static same => same.Key, static same => same.Sum(static thing => thing.Count));
    }

    /// <summary>
    /// Leaves out zeros, so a thing that was used up equals one that was never there, and sorts by
    /// id, because the order of a dictionary says nothing. Three jewels and 50 of item 1 give "1×50
    /// 301001×3".
    /// </summary>
    static string FormatCounts(Dictionary<uint, long> counts) => string.Join(' ', counts.Where(static thing => thing.Value != 0).OrderBy(static thing => thing.Key).Select(static thing => $"{thing.Key}×{thing.Value}"));
}
