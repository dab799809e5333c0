using Gloamhold.Bench;

namespace Gloamhold.Tests;

/// <summary>The mountain before typical heroes.</summary>
[Collection("game")]
public class MountainBalanceTests
{
    /// <summary>Whoever is as strong as expected lasts until the great hiccup ends it, and comes near to the fifth of six prizes.</summary>
    [Fact]
    public void He_is_as_hard_for_a_newcomer_as_at_the_bottom()
    {
        using var ground = new ProvingGround();
        foreach (int height in new[] { 1, 2, 4, 8, 16, 24, 36, 48, 60 })
        {
            var self = ground.Game.Data._arrWorldBoss[height - 1];
            var mountain = new Monster(ground.Game.Data.GetMonsterData(self._monster)!, ais: self._tricks);
            mountain.SetMaxHp(self._health);
            mountain.ResetHp(0);
            var player = ground.Send(height * 10);
            player.Begin(plain: false);
            ground.Game.Mode = FightMode.Other;
            player.Hero.GetRoleStatus().AddStatus(self._buff, 0, true, null);
            var duel = new Node("duel", ground.Game.Scene.Root).Add(new Duel(player.Hero, mountain));
            bool ended = false;
            duel.Ended += _ => ended = true;
            for (int step = 0; !ended && step < 120 / Clock.FixedStep; step++)
            {
                ground.Game.Scene.Step(Clock.FixedStep);
                player.Step(Clock.FixedStep);
            }
            double dealt = (self._health - mountain.GetHp()) / (double)self._prizes[4].Damage;
            Assert.True(duel.Passed is > 40 and < 70 && dealt is > .75 and < 1.6, $"Layer {height * 10}: {duel.Passed:0} s, {dealt:0.00} of what the fifth prize asks");
            duel.Node.DestroyNow();
        }
    }
}
