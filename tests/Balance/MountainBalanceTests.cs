using Gloamhold.Bench;

namespace Gloamhold.Tests;

/// <summary>The bosses that all players fight together, each against typical heroes.</summary>
[Collection("game")]
public class MountainBalanceTests
{
    const float FightSeconds = 60; // the time limit in the sealed land

    /// <summary>A typical hero lasts until the great hiccup ends the fight, and does about the damage for the fifth of six prizes.</summary>
    [Fact]
    public void The_mountain_is_equally_hard_for_heroes_of_all_layers()
    {
        using var ground = new ProvingGround();
        foreach (int height in new[] { 1, 2, 4, 8, 16, 24, 36, 48, 60 })
        {
            var self = ground.Game.Data._arrWorldBoss[height - 1];
            var (passed, dealt) = Fight(ground, self, self._monster, self._tricks, self._buff);
            Assert.True(passed is > 40 and < 70 && dealt is > .75 and < 1.8, $"Layer {height * 10}: {passed:0} s, {dealt:0.00} of what the fifth prize asks");
        }
    }

    /// <summary>The guards are a little weaker than the mountain. Grandmother Weather reacts to the hero's elements, but must still be worth a fight.</summary>
    [Fact]
    public void The_bosses_of_the_sealed_land_are_equally_hard_for_heroes_of_all_layers()
    {
        using var ground = new ProvingGround();
        var faults = new List<string>();
        foreach (int height in new[] { 1, 8, 24, 60 })
        {
            var self = ground.Game.Data._arrWorldBoss[height - 1];
            foreach (var (monster, tricks) in self._towers.Append((self._weatherMonster, self._elementTricks[..2])))
                if (Fight(ground, self, monster, tricks) is var (passed, dealt) && !(passed > 45 && dealt is > .4 and < 1.6))
                    faults.Add($"{ground.Game.Data.GetMonsterData(monster)!.getName()} on layer {height * 10}: {passed:0} s, {dealt:0.00} of what the fifth prize asks");
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    /// <returns>The length of the fight in seconds, and the damage as a share of what the fifth prize takes.</returns>
    static (float Passed, double Dealt) Fight(ProvingGround ground, WorldBossData boss, uint monster, uint[] tricks, uint buff = 0)
    {
        var foe = new Monster(ground.Game.Data.GetMonsterData(monster)!, tricks: tricks);
        foe.SetMaxHp(boss._health);
        foe.ResetHp(0);
        var player = ground.CreatePlayer((int)boss._height * 10);
        player.Begin(areFoesWeak: false);
        ground.Game.Mode = FightMode.Other;
        if (buff != 0)
            player.Hero.GetRoleStatus().AddStatus(buff, durationOverride: 0, unsaved: true, skillOwner: null);
        var duel = new Node("duel", ground.Game.Scene.Root).Add(new Duel(player.Hero, foe) { SecondsLeft = buff == 0 ? FightSeconds : 0 });
        bool ended = false;
        duel.Ended += _ => ended = true;
        for (int step = 0; !ended && step < 120 / Clock.FixedStep; step++)
        {
            ground.Game.Scene.Step(Clock.FixedStep);
            player.Step(Clock.FixedStep);
        }
        duel.Node.DestroyNow();
        return (duel.SecondsPassed, (boss._health - foe.GetHp()) / (double)boss._prizes[4].Damage);
    }
}
