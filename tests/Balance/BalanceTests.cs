/*
 * Plays simulated fights in a ProvingGround to check that they can be repeated, that the game's
 * estimate of a fight is right, and that no layer falls out of balance. Each test makes its own
 * ground and typical heroes for certain layers, and compares times, lost health and defeats with
 * limits.
 */
using Gloamhold.Bench;

namespace Gloamhold.Tests;

[Collection("game")]
public class BalanceTests
{
    [Fact]
    public void The_same_dice_decide_the_same_fight()
    {
        string first = Fight();
        Assert.Equal(first, Fight());

        static string Fight()
        {
            using var ground = new ProvingGround();
            var outcome = ground.RunFight(ground.CreatePlayer(20), MonsterGroup.FromRow(MonsterId.OfBoss(20)));
            // The damage lists are compared hit by hit, so two fights that merely end alike do not
            // pass. They are read while the ground still exists.
            var data = DataManager.Instance();
            return $"{outcome}: {string.Join(' ', data._myDamageList)} / {string.Join(' ', data._tarDamageList)}";
        }
    }

    /// <summary>The game uses this estimate to warn of gatekeepers. A hero who drinks potions in a fight can lose more than his full health.</summary>
    [Fact]
    public void A_typical_hero_loses_as_much_health_to_the_next_gatekeeper_as_estimated()
    {
        using var ground = new ProvingGround();
        foreach (int layer in new[] { 29, 109, 120, 220, 359, 420 })
        {
            var player = ground.CreatePlayer(layer);
            (ground.Game.Data.Hero, player.KnowsTricks) = (player.Hero, true);
            // The estimate is made for a rested hero, as each of the fights below is.
            player.Restore();
            uint host = new MapLevelConfig((uint)layer + 1).MonstersToShow[0];
            string told = Word(Odds.EstimateCost(player.Hero, MonsterGroup.FromRow(host)));
            // Single fights vary with the dice, so eight are averaged.
            double hurt = Enumerable.Range(0, 8).Average(_ =>
            {
                player.Restore();
                return ground.RunFight(player, MonsterGroup.FromRow(host)).HealthLoss;
            });
            // Only the words are compared, because the estimate need not match the number. The
            // layer is part of both texts so that a failure names it.
            Assert.Equal($"Layer {layer}: {Word(hurt)}", $"Layer {layer}: {told}");
        }

        // A cost is a share of the full health, so .5 is already "hard" and 1.2 is "deadly". The
        // first matching limit decides.
        static string Word(double cost) => cost switch
        {
            < FoeCard.EasyFightCost => "easy",
            < .5 => "fair",
            < 1 => "hard",
            _ => "deadly",
        };
    }

    /// <summary>The limits are wide, so that the balance can be changed. The balance run of the benchmarks prints the exact numbers.</summary>
    [Fact]
    public void No_layer_is_too_easy_too_hard_or_too_long()
    {
        using var ground = new ProvingGround();
        foreach (int layer in new[] { 1, 10, 40, 120, 300, 600 })
        {
            var trial = new LayerTrial(ground, layer, fights: 12);
            foreach (var foe in trial.ResultsByFoe)
            {
                // The upper limits are seconds, lost health as a share of the full health, and the
                // rate of defeats. For normal foes that rate is 0, so a single defeat fails the
                // test.
                var (seconds, hurt, deaths) = foe.Foe switch
                {
                    "normal" => (8, .2, 0),
                    "boss" => (100, 2.5, .5),
                    _ => (45, 1.2, .35),
                };
                Assert.True(foe.Seconds > 1 && foe.Seconds < seconds && foe.HealthLoss > .002 && foe.HealthLoss < hurt && foe.DefeatRate <= deaths,
                    $"Layer {layer}, {foe.Foe}: {foe.Seconds:0.0} s, {foe.HealthLoss:0%} hurt, {foe.DefeatRate:0%} deaths");
            }
            // Layer 600 is exempt from the limit of 45 minutes for a level.
            Assert.True(layer == 600 || trial.MinutesToNextLevel < 45, $"Layer {layer}: {trial.MinutesToNextLevel:0} minutes to the next level");
        }
    }
}
