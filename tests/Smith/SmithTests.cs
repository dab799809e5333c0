/*
 * Drives a real Player through strengthening and enchanting and checks levels, purses, attributes
 * and reported deeds. xUnit builds the class anew for each test, so every test starts with a fresh
 * game, hero and empty deed list. Tests first set levels or purses directly, then call the hero's
 * own methods and compare what was paid with what was gained. Refused calls are followed by checks
 * that nothing was taken.
 */
using static Gloamhold.UIEquipmentType;

namespace Gloamhold.Tests;

/// <summary>What the smith does to the ten gear slots, with the game's own tables.</summary>
[Collection("game")]
public sealed class SmithTests : IDisposable
{
    const uint Weapon = (uint)eEquipWeapon, Charm = 201069;
    const int LeastGold = 1600; // after layer 3

    readonly RealGame _game = new();
    readonly Player _hero = new();
    readonly List<(Deed Deed, long Amount)> _deeds = [];

    public SmithTests()
    {
        _game.Data.Hero = _hero;
        _hero.Create(null);
        // Subscribed after Create, so the list holds only deeds reported from here on.
        _hero.DeedDone += (deed, amount, _) => _deeds.Add((deed, amount));
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void After_the_third_layer_a_hero_can_afford_strengthening_that_makes_a_difference()
    {
        _hero.AddMoney(LeastGold - (int)_hero.GetMoney());
        var (power, attack, health) = (_hero.GetFightVaule(), _hero.GetAttr().GetVal(eRoleAttr.eRAAttackMinVal), _hero.GetAttr().GetVal(eRoleAttr.eRAHpVal));
        // The slots are collected into an array before any gold is spent, so paying for one cannot
        // drop another from the list.
        uint[] worn = [.. Enumerable.Range(0, 10).Select(static place => (uint)place).Where(_hero.CanStrengthen)];
        Assert.True(worn.Length >= 3, $"only {worn.Length}");
        Assert.All(worn, place => Assert.True(_hero.Strengthen(place)));
        Assert.True(_hero.GetMoney() > LeastGold / 2); // half of the gold is left for the merchant
        Assert.True(_hero.GetAttr().GetVal(eRoleAttr.eRAAttackMinVal) >= attack * 1.05f);
        Assert.True(_hero.GetAttr().GetVal(eRoleAttr.eRAHpVal) > health);
        Assert.True(_hero.GetFightVaule() > power);
        Assert.Equal((uint)worn.Length, _hero._uStrengthenCnt.data);
        Assert.Equal(worn.Length, _deeds.Count(static deed => deed == (Deed.Strengthened, 1)));
    }

    [Fact]
    public void Strengthening_takes_metal_and_gems_for_what_is_missing_or_nothing_at_all()
    {
        _hero.SetEquipmentStrengthen(Weapon, 14);
        var price = _hero.GetStrengthenPrice(Weapon);
        Assert.Equal([Resource.Iron, Resource.Copper, Resource.Gold], price.Where(static part => part.Count > 0).Select(static part => part.Id));
        // One more than the price of each part is held, so exactly 1 must remain afterwards, even
        // of a part whose count is 0.
        foreach (var (id, count) in price)
            _hero.GetPurse(id)!.Held = count + 1;
        Assert.True(_hero.Strengthen(Weapon));
        Assert.All(price, part => Assert.Equal(1, _hero.GetItemAmount(part.Id)));
        Assert.Contains((Deed.StrengthenedTo, 15), _deeds);
        Assert.Contains((Deed.StrengthenedToTop, 1), _deeds);

        Assert.False(_hero.Strengthen(Weapon));
        Assert.Equal((15u, 1L), (_hero.GetEquipmentStrengthen(Weapon), _hero.GetItemAmount(Resource.Iron)));
        // Priced while 1 of each part is still held, so only the rest of the next step is
        // converted to gems.
        long gems = _hero.GetMissingInGems(_hero.GetStrengthenPrice(Weapon));
        _hero.GetPurse(Resource.Gems)!.Held = gems;
        Assert.False(_hero.Strengthen(Weapon, gems - 1)); // the player has agreed to fewer gems
        // Now the agreed limit is high enough but the purse is one gem short, which must be
        // refused as well.
        _hero.GetPurse(Resource.Gems)!.Held--;
        Assert.False(_hero.Strengthen(Weapon, gems));
        Assert.Equal((15u, 1L, gems - 1), (_hero.GetEquipmentStrengthen(Weapon), _hero.GetItemAmount(Resource.Iron), _hero.GetGem()));
        // The purse goes from gems - 1 to gems + 2. The step takes the exact price, not the agreed
        // gems + 1, so 2 gems remain and the held iron and gold are used up.
        _hero.GetPurse(Resource.Gems)!.Held += 3;
        Assert.True(_hero.Strengthen(Weapon, gems + 1)); // costs less than the player has agreed to
        Assert.Equal((16u, 0L, 0L, 2L), (_hero.GetEquipmentStrengthen(Weapon), _hero.GetItemAmount(Resource.Iron), _hero.GetMoney(), _hero.GetGem()));

        // At this level the price list is empty, and that must mean refusal rather than a free
        // step, whatever the gem limit.
        _hero.SetEquipmentStrengthen(Weapon, 140);
        Assert.Empty(_hero.GetStrengthenPrice(Weapon));
        Assert.False(_hero.Strengthen(Weapon, long.MaxValue));
    }

    [Fact]
    public void A_step_also_counts_for_gear_that_still_waits_for_room()
    {
        var worn = _hero.GetEquipPackage().GetItemByIdx((int)Weapon)!;
        // Created before the step, so its attributes can only match if strengthening also updates
        // items already waiting.
        var waiting = _hero.GetTempPackage().CreateNewItem(worn._idData, 1, out _)!;
        Assert.True(_hero.Strengthen(Weapon));
        Assert.Equal(worn._itemAttr.GetVal(eRoleAttr.eRAAttackMaxVal), waiting._itemAttr.GetVal(eRoleAttr.eRAAttackMaxVal));
    }

    /// <summary>
    /// Rounding up happens per metal: 10 iron and 10 copper cost 1 + 1 gems. The cases rely on a
    /// new hero holding neither metal.
    /// </summary>
    [Theory, InlineData(0, 0, 0), InlineData(1, 0, 1), InlineData(60, 0, 2), InlineData(10, 10, 2), InlineData(0, 40, 2)]
    public void Each_metal_that_is_missing_costs_whole_gems(uint iron, uint copper, long gems) =>
        Assert.Equal(gems, _hero.GetMissingInGems((Resource.Iron, iron), (Resource.Copper, copper)));

    [Fact]
    public void Gold_that_is_worth_whole_gems_costs_no_more() => Assert.Equal(3, _hero.GetMissingInGems((Resource.Gold, _hero.GetMoney() + 1500)));

    [Fact]
    public void The_level_of_the_weakest_slot_brings_a_bonus_for_all()
    {
        for (uint place = 0; place < 10; place++)
            _hero.SetEquipmentStrengthen(place, place == 4 ? 9u : 10);
        // Gear is recalculated first and the hero's totals second, so that the defence read below
        // already reflects the levels just set.
        _hero.GetEquipPackage().UpdateEquipmentAttr();
        _hero.CalaculatePlayerAttr();
        Assert.Null(_hero.GetCurStrengthenAddonData());
        var (boots, before) = (_game.Data.GetNextStrengthenAddonData(0)!, _hero.GetAttr().GetVal(eRoleAttr.eRADefenseVal));
        _hero.AddGem(100_000);
        // Raising slot 4 from 9 to 10 lifts the lowest level to 10. As the slot is empty, the
        // whole change in defence must come from the bonus.
        Assert.True(_hero.Strengthen(4, long.MaxValue)); // the hero wears nothing in this slot
        Assert.Equal(before + boots.attr.GetVal(eRoleAttr.eRADefenseVal), _hero.GetAttr().GetVal(eRoleAttr.eRADefenseVal));
    }

    /// <summary>
    /// The pairs 0 and 1, and 100 and 101, pin both edges at which the number of levels changes.
    /// </summary>
    [Theory, InlineData(0, 0u), InlineData(1, 1u), InlineData(100, 1u), InlineData(101, 2u), InlineData(111, 2u)]
    public void The_number_drawn_decides_how_many_levels_an_enchantment_gains(uint thrown, uint steps) =>
        Assert.Equal(steps, _game.Data.GetDemonData(Weapon, 0)!.Result(thrown));

    [Fact]
    public void An_enchantment_needs_a_path_and_takes_gold_and_charms_whether_it_holds_or_not()
    {
        _hero.AddMoney(1_000_000);
        _hero.GetReward(Charm, 400, "test");
        Assert.Null(_hero.Enchant(Weapon));
        long gems = _hero.GetGem();
        Assert.True(_hero.ChooseEnchantPath(Weapon, 1)); // the first choice is free
        Assert.Equal(gems, _hero.GetGem());

        for (int tries = 0; tries < 30; tries++)
        {
            _hero.GetEquimentDemon(Weapon, out uint before, out _);
            var (gold, charms, step) = (_hero.GetMoney(), _hero.GetItemAmount(Charm), _hero.GetEnchantment(Weapon)!);
            // Stops once a step asks for another material, since only charms were handed out.
            if (step._ConsumeID != Charm)
                break;
            uint? gained = _hero.Enchant(Weapon);
            _hero.GetEquimentDemon(Weapon, out uint after, out _);
            // A gain of 0 must still cost the full price. If Enchant returned null, the sum would
            // be null too and the comparison would fail.
            Assert.Equal((before + gained, gold - step._ConsumeCoin, charms - step._ConsumeCount), (after, _hero.GetMoney(), _hero.GetItemAmount(Charm)));
        }
        Assert.Equal(400 - _hero.GetItemAmount(Charm), _hero._nDemonCost[0]);
        Assert.Equal(_hero._uDemonCnt.data, (uint)_deeds.Count(static deed => deed.Deed == Deed.Enchanted));

        // Changing an already chosen path costs 20 gems: 19 are refused, and 20 leave the purse at
        // 0.
        _hero.GetPurse(Resource.Gems)!.Held = 19;
        Assert.False(_hero.ChooseEnchantPath(Weapon, 0));
        _hero.GetPurse(Resource.Gems)!.Held = 20;
        Assert.True(_hero.ChooseEnchantPath(Weapon, 0));
        _hero.GetEquimentDemon(Weapon, out _, out uint path);
        Assert.Equal((0L, 0u), (_hero.GetGem(), path));
    }
}
