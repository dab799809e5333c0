/*
 * Takes a new hero's first ride through its whole growth: paid tempering up to the last step, then
 * StepUp to the next ride. Each Temper costs the price read just before it, and some leave changes
 * pending in the ride until Decide takes or refuses them. The loop takes only a gain, so the
 * fighting value must not fall on the way.
 */
namespace Gloamhold.Tests;

[Collection("game")]
public sealed class RideCareTests : IDisposable
{
    readonly RealGame _real = new();

    public void Dispose() => _real.Dispose();

    [Fact]
    public void A_ride_grows_becomes_the_next_one_and_gets_worse_only_if_the_player_agrees()
    {
        var hero = new Player();
        _real.Data.Hero = hero;
        hero.Create(null);
        hero.OnGetRide(1);
        hero.GetReward(Resource.RideCoins, 1_000_000, "test");
        var care = new RideCare(hero, hero._dicRide[1]);
        int asked = 0;
        // The 3000 tries only bound the loop; if they run out before the last step, the check
        // after it fails.
        for (int i = 0; i < 3000 && care.Ride.GetCurStep() < RideData.StepCount - 1; i++)
        {
            uint before = care.Ride.GetFightVal();
            var (id, price) = care.Ride.GetUpgradeCost(pro: false);
            long coins = hero.GetItemAmount(id);
            Assert.True(care.Temper(pro: false));
            Assert.Equal(coins - price, hero.GetItemAmount(id));
            if (care.PendingChanges is not { } drawn)
                continue;
            if (asked++ == 0)
            {
                var again = new Player(); // the game is closed during the question
                again.Create(hero.PackToJsonData(bSynch: false));
                Assert.Equal(drawn, again._dicRide[1].PendingChanges);
            }
            Assert.Contains(drawn, static change => change < 0);
            Assert.Same(drawn, new RideCare(hero, care.Ride).PendingChanges); // the question waits while the player looks at another ride
            long gain = care.Ride.GetGain(drawn);
            care.Decide(takesNew: gain > 0);
            // A loss is refused and counts as 0: from 500, a gain of -20 must leave (500, 0), and
            // a gain of 30 must give (530, 30).
            Assert.Equal((before + Math.Max(0, gain), Math.Max(0, gain)), (care.Ride.GetFightVal(), care.LastChanges.Gain));
        }
        Assert.Equal((true, RideData.StepCount - 1, false), (asked > 0, care.Ride.GetCurStep(), care.StepUp()));
        // StepUp has just failed on the grown ride; with exactly the required items added, it must
        // succeed.
        hero.GetReward(care.Ride._data._uStepItem, care.Ride._data._nStepItemCount, "test");
        uint treat = care.Ride._data._uStepItem;
        long had = hero.GetItemAmount(treat);
        Assert.True(care.StepUp());
        Assert.True(hero.GetItemAmount(treat) < had);
        Assert.Equal([1u, 2u], hero._dicRide.Keys.Order());
        Assert.False(Player.CanMount(hero._dicRide[2])); // the new ride has to grow first
    }
}
