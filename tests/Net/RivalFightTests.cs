using System.Text.Json.Nodes;
using Gloamhold.Bench;
using Gloamhold.Server;

namespace Gloamhold.Tests;

/// <summary>Rivals in the real fight.</summary>
[Collection("game")]
public class RivalFightTests
{
    /// <summary>So he can be beaten by whoever is as far as he, and not by those who are far behind.</summary>
    [Fact]
    public void A_rival_of_every_stage_is_as_strong_as_a_typical_hero()
    {
        using var ground = new ProvingGround();
        using var data = new Database();
        Rivals.Prepare(data);
        var all = Rivals.All(new(new JsonObject(), data, 1_798_000_000));
        foreach (int layer in new[] { 1, 5, 10, 20, 40, 80, 120, 200, 300, 400, 500, 600 })
        {
            var rival = all.MinBy(one => Math.Abs(one.Stage - layer))!;
            string typical = ground.Send(layer).Hero.PackToJsonData(true);
            var (usual, other) = (Fight(ground, layer, typical), Fight(ground, layer, RivalBuild.Of(rival)));
            Assert.True(Math.Abs(usual.Seconds - other.Seconds) < usual.Seconds / 5 && Math.Abs(usual.Ahead - other.Ahead) < .15, $"Layer {layer}: {usual}, but {other} against {rival}");
        }
    }

    /// <summary>A hero of the layer against such a build: how long it took, and what the winner had left, below 0 if that wasn't he.</summary>
    static (double Seconds, double Ahead) Fight(ProvingGround ground, int layer, string build)
    {
        var hero = ground.Send(layer).Hero;
        var foe = PvpPlayer.Read(build)!;
        ground.Game.Mode = FightMode.Duel;
        var duel = new Node("duel", ground.Game.Scene.Root).Add(new Duel(hero, foe));
        bool? won = null;
        duel.Ended += result => won = result;
        int step = 0;
        for (; won is null && step < 300 / Clock.FixedStep; step++)
            ground.Game.Scene.Step(Clock.FixedStep);
        double ahead = hero.GetHpRate() - foe.GetHpRate();
        duel.Node.DestroyNow();
        return (step * Clock.FixedStep, ahead);
    }
}
