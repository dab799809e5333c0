/*
 * Lets a simulated newcomer play the first three layers with a fixed seed, and checks after each
 * step that the hero's own count of kills agrees with the kills announced by events.
 */
using Gloamhold.Bench;

namespace Gloamhold.Tests;

[Collection("game")]
public class DescentTests
{
    [Fact]
    public void A_newcomer_fights_his_way_down_and_comes_home_richer()
    {
        using var ground = new ProvingGround();
        var faults = new List<string>();
        ground.Game.Scene.Failed += (error, _) => faults.Add(error.ToString());
        ground.Game.Seed(1);
        Player? hero = null;
        long beaten = 0, gold = 0;
        var newcomer = new Newcomer(ground, hasty: false);
        newcomer.Passed += () =>
        {
            // The hero is picked up at the first step, when his gold is noted for the comparison
            // at the end.
            if (hero is null)
            {
                hero = ground.Game.GetPlayer()!;
                hero.Killed += _ => beaten++;
                gold = hero.GetPurse(Resource.Gold)!.Gained;
            }
            if (ground.Game.Run is null)
                beaten = 0; // the hero counts each run separately
            else if (ground.Game.Run.Fight is null)
                Assert.Equal(beaten, Enumerable.Range(0, Player.CountedKinds).Sum(kind => hero._arrMonsterTypeAmount[kind]));
        };
        // ToArray plays all layers to the end before anything is checked.
        var layers = newcomer.Play(3).ToArray();
        Assert.Empty(faults);
        Assert.Equal([1u, 2u, 3u], layers.Select(static layer => layer.Layer));
        Assert.True(layers.All(static layer => layer.Fights > 0) && layers.Sum(static layer => layer.Falls) < 2);
        Assert.True(hero!.GetPurse(Resource.Gold)!.Gained > gold && hero.GetLevel() > 1);
    }
}
