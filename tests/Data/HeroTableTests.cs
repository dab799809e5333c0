/*
 * Fills a household with a few rows of tables and checks values that depend on who the current
 * hero is. Each test puts its rows, loads them and only then makes the household's hero the
 * current one. The test framework creates the class anew for each test, so tables and hero are not
 * shared, but the switches of GameSwitch are static and are reset in Dispose.
 */
using static Gloamhold.Tests.Household;
using static Gloamhold.Tests.TableRows;

namespace Gloamhold.Tests;

/// <summary>Values of tables that depend on the current hero.</summary>
[Collection("game")]
public sealed class HeroTableTests : IDisposable
{
    /// <summary>
    /// The pet that the egg's effect names, by which the tables connect the two.
    /// </summary>
    const uint Cat = 1000000;

    readonly Household _home = new();

    DataManager Data => _home.Data;

    public void Dispose()
    {
        // The test of rides changes these switches, and they would outlast the household.
        GameSwitch.Init();
        _home.Dispose();
    }

    [Fact]
    public void Advantages_lower_the_cost_of_wings_and_enchantments()
    {
        eAddonEffectType[] kinds = [eAddonEffectType.eAETReduceWingLevelCostPercent, eAddonEffectType.eAETReduceWingStarCostPercent, eAddonEffectType.eAETReduceEquitEnchant];
        // The advantages 1, 2 and 3 lower their costs by .125, .25 and .375, all different, so
        // that a mix-up of kinds would show.
        _home.Put("@right", [.. kinds.Select(static (kind, i) => Arena.AdvantageRow(i + 1, kind, -.125f * (i + 1)))]);
        _home.Put("@wing", Row("wing", ("id", "1"), ("step", "1"), ("star", "1"), ("chances", "100;5;.4_.6_.5_1731")));
        _home.Put("@demon", "9,1,0,0,0,0,201_10,9,2_50,50;30;20"); // an enchantment takes ten of the thing 201
        Assert.True(RightData.Load(Data._dicRightData) && WingData.Load(Data._arrWingData) && DemonData.Load(Data._arrDemonData));
        Assert.Equal("100 100 0, 10", DescribeCosts()); // without a hero

        SetCurrentHero();
        for (uint right = 1; right <= kinds.Length; right++)
            _home.Hero.GetRoleRight().AddRight(right, _eRightEvent.Ever);
        // Fractions are dropped: 100 less an eighth is 87.5 and gives 87, 100 less a quarter is
        // 75, and 10 less three eighths is 6.25 and gives 6.
        Assert.Equal("87 75 0.5, 6", DescribeCosts());

        string DescribeCosts()
        {
            var wing = Data._arrWingData[0];
            // Invariant, so that the rate reads 0.5 also where the system writes a decimal comma.
            return FormattableString.Invariant($"{wing._uComposeNeedCnt} {wing._ListUpdateStar[0]._uStarNeedCnt} {wing._ListUpdateStar[0].GetCurSucRate(39)}, {Data._arrDemonData[0].GetConsumeCount()}");
        }
    }

    [Fact]
    public void The_tables_know_which_things_the_hero_has()
    {
        const uint Egg = 205001, Frame = 206001, Drink = 401001;
        _home.Put("@item", Row("item", ("id", $"{Egg}"), ("use", "10"), ("effect", $"{Cat}")), Row("item", ("id", $"{Frame}"), ("kind", "10"), ("effect", "23")), Row("item", ("id", $"{Drink}"), ("kind", "2"), ("cooldown", "30"), ("use", "1")));
        _home.Put("@pet", Row("pet", ("id", $"{Cat}")));
        // The id 23 is the effect of the item Frame, so owning this frame counts as having that
        // item.
        _home.Put("@headerboard", "1,1,1,a,0,0,", "23,2,2,b,0,0,");
        _home.Put("@monstercard", Row("monstercard", ("id", "1"), ("monster", "9"), ("chip", $"{Ruby}"), ("chips", "2")));
        Assert.True(ItemData.Load(Data._arrItemData) && PetData.Load(Data._arrPetData) && CHeaderBoard.Load(Data._ListHeaderBoard) && CMonsterCardData.Load(Data._ListMonsterCardData));
        SetCurrentHero();
        Assert.Equal([false, false, false], Has());
        _home.Hero.Gain(Egg, 1);
        Assert.Equal([true, false, false], Has());
        // Takes the egg away again, so that only the pet can make the tables say he has it.
        _home.Hero.GetItemPackage().DelItem(Egg, 1);
        _home.Hero.OnGetPet(Cat);
        _home.Hero.AddHeaderFrame(23);
        _home.Hero.Gain(Drink, 1);
        // Egg and frame count through what they gave him, though he carries neither. The drink
        // gives nothing lasting and stays false even while he carries one.
        Assert.Equal([true, true, false], Has());

        Data.AddMonsterChip(Ruby, 3);
        Data.AddMonsterChip(Sapphire, 3); // no card is made of these
        // The single entry shows that the chips without a card were left out.
        Assert.Equal(3, Assert.Single(_home.Hero._ListMansterCardStatus)._nChipNum);
        Assert.Equal(1u, Data.GetItemData(Drink)!.GetCoolDownTimeSed());
        _home.Hero.ResetHp(1);
        // With a target the 30 seconds of the table hold; without one it was 1 second.
        _home.Hero.SetAttackTarget(new Player());
        Assert.Equal(30u, Data.GetItemData(Drink)!.GetCoolDownTimeSed());

        bool[] Has() => [Data.HaveGetItem(Egg), Data.HaveGetItem(Frame), Data.HaveGetItem(Drink)];
    }

    [Fact]
    public void What_wings_cost_too_much_under_older_rules_comes_back_once()
    {
        _home.Put("@wing", Row("wing", ("id", "1"), ("step", "4"), ("star", "1"), ("oldcost", "10")));
        _home.Put("@config", Cells("config", "", ("wingMaxLv", "17"))[1..]); // without the head, which is added anyway
        while (!Data.IsLoadingFinish())
            Data.UpdateLoading();
        SetCurrentHero();
        var hero = _home.Hero;
        (hero._uWingLevel, hero._uWingStars, hero._uCornerLevel, hero._uWingUpgradeStepLoseTimes, hero._uCurWingLevelCost.data) = (3, 5, 2, 4, 7);
        // The second call must not send another mail, which Single checks below.
        Data.GetWingRetrun();
        Data.GetWingRetrun();
        // The 7 are what he had already paid towards the current level, and that counter is back
        // at 0 afterwards.
        Assert.Equal([(201035u, 40), (201034u, 7)], hero.WaitingMails.Single()._ListReward.Select(static gift => (gift._uItemID, gift._nItemNum)));
        Assert.Equal((5u, 0u), (hero._uCornerLevel, (uint)hero._uCurWingLevelCost));
    }

    [Fact]
    public void A_ride_gives_nothing_while_rides_are_switched_off()
    {
        _home.Put("@right", Arena.AdvantageRow(4, eAddonEffectType.eAETADDEXTEXP, .5f));
        _home.Put("@ride", RideRow(("id", "3"), ("rights", "4")));
        Assert.True(RightData.Load(Data._dicRightData) && RideData.Load(Data._dicRideData));
        SetCurrentHero();
        _home.Hero.OnGetRide(3);
        // Sets each state twice, because applying the same switches again must neither add the
        // advantage a second time nor take it away.
        foreach (var (on, given) in new[] { (false, 0), (false, 0), (true, 1), (true, 1) })
        {
            GameSwitch.Apply(new() { ["ride"] = on }, today: 20);
            Assert.Equal(given, _home.Hero.GetRoleRight()._arrRightList.Count);
        }
    }

    /// <summary>
    /// Called after loading, since the first test also needs the costs without a hero.
    /// </summary>
    void SetCurrentHero() => Data.Hero = _home.Hero;
}
