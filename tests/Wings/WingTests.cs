/*
 * Takes a hero's wings through their growth in a real game: from none to the first tier, through
 * all steps to the second, and on to the third. Each call of Grow makes one step and says what
 * came of it. The test shares the collection "game" with others that need the running game, so
 * they do not run at the same time.
 */
namespace Gloamhold.Tests;

[Collection("game")]
public sealed class WingTests : IDisposable
{
    readonly RealGame _real = new();

    public void Dispose() => _real.Dispose();

    [Fact]
    public void Wings_are_made_fed_to_the_next_tier_and_worn()
    {
        var hero = new Player();
        _real.Data.Hero = hero;
        hero.Create(null);
        var wings = new WingGrowth(hero);
        Assert.Equal(WingGrowth.Outcome.Nothing, wings.Grow()); // the hero has not been deep enough
        hero._uMaxMapLevel.data = WingData._WING_OPEN_MAPLEVEL_;
        Assert.True(wings.GemsForMissing > 0);
        Assert.Equal(WingGrowth.Outcome.Nothing, wings.Grow()); // the player has agreed to no gems
        hero.Gain(DataManager.ArtisanStone, 400);
        hero.Gain(DataManager.GoldEye, 900);
        Assert.Equal((WingGrowth.Outcome.Tier, 1u), (wings.Grow(), hero.GetWingView()));
        Assert.Equal(0, wings.GemsForMissing);
        var seen = new Dictionary<WingGrowth.Outcome, int>();
        while (hero._uWingLevel == 1)
        {
            // Next and Price have to be read before Grow, which moves on to the following step.
            var next = wings.Next!;
            long held = hero.GetItemAmount(next._idUpgradeStarItem);
            uint price = wings.Price;
            var outcome = wings.Grow();
            Assert.Equal(held - price, hero.GetItemAmount(next._idUpgradeStarItem));
            Assert.True(hero._uCurWingLevelCost.data < next._ListUpdateStar[0]._uStarNeedCnt || next._uCornerLevel == 0);
            seen[outcome] = seen.GetValueOrDefault(outcome) + 1;
        }
        // 30 steps lead through the tier: 25 corners, 4 stars between them and the new tier
        // itself.
        Assert.Equal((25, 4, 1), (seen[WingGrowth.Outcome.Corner], seen[WingGrowth.Outcome.Star], seen[WingGrowth.Outcome.Tier]));
        Assert.True(hero.GetWingAttr()._arrAttrVal[(int)eRoleAttr.eRAHpVal] > 0);
        Assert.Equal(2u, hero.GetWingView());
        // The hero has not reached the third tier, so this choice changes nothing.
        wings.Wear(3);
        Assert.Equal(2u, hero.GetWingView());
        wings.Wear(1);
        while (hero._uWingLevel == 2)
            Assert.NotEqual(WingGrowth.Outcome.Nothing, wings.Grow());
        Assert.Equal(1u, hero.GetWingView()); // the hero keeps the wings that he has chosen
    }
}
