/*
 * Checks two rules about prices: an advantage makes cheaper just the thing that it names, and the
 * steps of a rising price never go down. The first test keeps one price function for each kind of
 * advantage, notes the prices, then grants the advantages one at a time and looks which prices
 * have fallen. The second lists the steps of several prices for a new hero and compares each list
 * with its sorted copy.
 */
using static Gloamhold.eAddonEffectType;

namespace Gloamhold.Tests;

[Collection("game")]
public sealed class PriceTests : IDisposable
{
    /// <summary>
    /// The test overwrites the table's entry with this id, then adds and removes the advantage by
    /// the same id.
    /// </summary>
    const uint TestAdvantage = 1;

    readonly RealGame _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void An_advantage_lowers_the_price_that_it_names_and_no_other()
    {
        var (data, hero) = (_game.Data, _game.CreateFullHero());
        // Several prices below, such as the wing's, are read without naming a hero, so the data
        // must know whose advantages count.
        data.Hero = hero;
        _game.Game.SetServerTime(1_000_000_800);
        // The shops need wares before the price functions read `Wares[0]`.
        hero.CheckShopReflash();
        var (artifact, wing, pet, ride) = (data._dicArtifactData.Values.First(), data._arrWingData.First(static wing => wing._uCornerLevel > 0), hero._listPet[0], hero._dicRide.Values.First());
        var chests = new TowerChests(hero.Tower!, 1);
        chests.Open(0, 50); // uses up the free chest
        // These are functions and not values, so that each call works out the price under the
        // advantages that the hero has at that moment.
        Dictionary<eAddonEffectType, Func<long>> prices = new()
        {
            [eAETReduceShopCoinsCost] = () => hero.GetPrice(hero.GetMoneyShop().Wares[0]),
            [eAETReduceShopDomaindCost] = () => hero.GetPrice(hero.GetGemShop().Wares[0]),
            [eAETItemSlotUnlock] = () => hero.GetNextSlots(bag: true)!.Value.Gems,
            [eAETStrengthen] = () => hero.GetStrengthenPrice(0).Sum(static part => part.Count),
            [eAETReduceEquitEnchant] = () => data.GetDemonData(0, 30)!.GetConsumeCount(),
            [eAETReduceWingLevelCostPercent] = () => wing._uComposeNeedCnt,
            [eAETReduceWingStarCostPercent] = () => wing._ListUpdateStar[0]._uStarNeedCnt,
            [eAETArtifactUpgradeAddon] = () => hero.GetArtifactLevelPrice(artifact)!.Value,
            [eAETReducePetFoodPercent] = () => pet.GetTrainConsume(),
            [eAETReducePetBallPercent] = () => pet.GetUpgradeColorConsume(),
            [eAETRideUpgradeCost] = () => ride.GetUpgradeCost(pro: false).Amount,
            [eAETRideUpgradeProCost] = () => ride.GetUpgradeCost(pro: true).Amount,
            [eAETTowerGem] = () => chests.PriceFor(hero),
            [eAETRelife] = () => Expedition.PriceOfRising(hero),
        };
        // A discount is a negative share of the price, so -0.1 takes off 10%, and -1 would make
        // the thing free.
        Assert.All(data._dicRightData.Values.Where(right => prices.ContainsKey(right._type)), static right => Assert.InRange(right._value, -1, 0));
        Assert.DoesNotContain(data._dicRightData.Values, static right => right._type is eAETReduceMineCostPercent or eAETRideUpgradeProCost); // the game has no recipes, and prices are rounded down: 10% off four golden horseshoes would save a whole one
        var before = prices.ToDictionary(static price => price.Key, static price => price.Value());
        foreach (var kind in prices.Keys)
        {
            // Half off is enough to show in small whole prices too: 3 becomes 1 when rounded down.
            data._dicRightData[TestAdvantage] = new() { _type = kind, _value = -.5f };
            hero.GetRoleRight().AddRight(TestAdvantage, _eRightEvent.Ever);
            // Comparing with a list of exactly one kind catches both an advantage without effect
            // and one that also lowers another price.
            Assert.Equal([kind], prices.Where(price => price.Value() < before[price.Key]).Select(static price => price.Key));
            // Without this the next round would have two advantages at work and find two lower
            // prices.
            hero.GetRoleRight().DelRight(TestAdvantage);
        }
    }

    [Fact]
    public void Rising_prices_never_fall_again()
    {
        var (data, hero) = (_game.Data, new Player());
        data.Hero = hero;
        hero.Create(null);
        var config = data.GetGameConfig();
        // There is one upgrade fewer than there are levels, hence the `- 1` for the mine and for
        // the hero.
        Dictionary<string, long[]> prices = new()
        {
            ["places in the bag"] = [.. Places(bag: true)],
            ["places in the storage"] = [.. Places(bag: false)],
            ["energy"] = [.. Enumerable.Range(0, 10).Select(time => (long)config.GetFillEnergyCostGem(time))],
            ["miners"] = [.. Enumerable.Range(0, config._arrMineworkerCostMoney.Length).Select(miner => (long)config._arrMineworkerCostMoney[miner])],
            ["the gold mine"] = [.. hero.Mines[0].Data!._arrUpgradeNeedGold.Take(CommonDefine._maxMineMaxLevel - 1).Select(static gold => (long)gold)],
            ["levels"] = [.. Enumerable.Range(1, config._maxPlayerLevel - 1).Select(level => (long)data.GetUpgradeNeedExp((uint)level))],
        };
        // Equal neighbours pass: 10 20 20 is its own sorted copy, but 10 30 20 is not. The name in
        // front tells which list has failed.
        foreach (var (what, steps) in prices)
            Assert.Equal($"{what}: {string.Join(' ', steps.Order())}", $"{what}: {string.Join(' ', steps)}");

        IEnumerable<long> Places(bool bag)
        {
            // The price is read first, and the places are added when the caller asks for the next
            // one, so listing the prices also enlarges the hero's bag or storage. The loop ends
            // when GetNextSlots returns null, which the pattern does not match.
            for (; hero.GetNextSlots(bag) is var (_, gems); hero.ExtendItempackage(bag, Player.SlotsPerStep))
                yield return gems;
        }
    }
}
