/*
 * Pits a typical hero of several gear layers against the ten rivals whose layer is nearest. The
 * strength of a rival must agree with the power he shows, fights must have a fair length, and the
 * hero must win at least one per layer. Fight steps the scene and the player by hand on one shared
 * proving ground and removes the duel afterwards, so that the next one starts without it.
 */
using System.Text.Json.Nodes;
using Gloamhold.Bench;
using Gloamhold.Server;

namespace Gloamhold.Tests;

[Collection("game")]
public class RivalFightTests
{
    [Fact]
    public void On_every_layer_rivals_are_as_strong_as_shown_and_some_can_be_beaten()
    {
        using var ground = new ProvingGround();
        using var data = new Database();
        Rivals.Prepare(data);
        var all = Rivals.InOwnTown(new(new JsonObject(), data, 1_798_000_000));
        foreach (int layer in new[] { 1, 5, 10, 20, 40, 80, 120, 200, 300, 400, 500, 600 })
        {
            // Runs lazily: a rival is checked and fought only when Any below asks for him, and Any
            // stops at the first victory. The checks inside therefore cover the rivals fought up
            // to then.
            var fights = all.OrderBy(one => Math.Abs(one.GearLayer - layer)).Take(10).Select(rival =>
            {
                string build = RivalBuild.Of(rival);
                var foe = PvpPlayer.Read(build)!;
                double told = foe.GetFightVaule() / (double)rival.Power;
                Assert.NotEqual(0u, foe._Artifact?._rights[0]); // the rival's artifact is complete
                var (seconds, ahead) = Fight(ground, layer, build, (int)rival.Id);
                Assert.True(told is > .9 and < 1.1 && seconds is > 3 and < 120, $"Layer {layer}: {told:0.00} of what was told, {seconds:0} s");
                return ahead;
            });
            Assert.True(fights.Any(static ahead => ahead > 0), $"Nobody can be beaten on layer {layer}");
        }
    }

    /// <summary>Lets a typical hero fight a rival. Returns the length of the fight, and the hero's share of health minus the rival's, which is positive if the hero has won.</summary>
    static (double Seconds, double Ahead) Fight(ProvingGround ground, int layer, string build, int seed)
    {
        var player = ground.CreatePlayer(layer);
        // The seed is the rival's id, so the random numbers of a fight don't depend on the fights
        // before it.
        ground.Game.Seed(seed);
        player.Begin(areFoesWeak: false);
        var hero = player.Hero;
        var foe = PvpPlayer.Read(build)!;
        ground.Game.Mode = FightMode.Duel;
        var duel = new Node("duel", ground.Game.Scene.Root).Add(new Duel(hero, foe));
        bool ended = false;
        duel.Ended += _ => ended = true;
        int step = 0;
        // Gives up after 300 s of game time. Such a fight then fails the caller's limit of 120 s.
        for (; !ended && step < 300 / Clock.FixedStep; step++)
        {
            ground.Game.Scene.Step(Clock.FixedStep);
            player.Step(Clock.FixedStep);
        }
        double ahead = hero.GetHpRate() - foe.GetHpRate();
        duel.Node.DestroyNow();
        return (step * Clock.FixedStep, ahead);
    }
}
