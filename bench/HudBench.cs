using BenchmarkDotNet.Attributes;

namespace Gloamhold.Bench;

/// <summary>A frame of the game with its HUD, while the hero stands on a layer or fights. Nothing happens in most frames, and those must allocate no memory.</summary>
[MemoryDiagnoser]
public class HudBench : GameBench
{
    [Params(false, true)]
    public bool Fights { get; set; }

    protected override void Prepare()
    {
        Game.BeginAtOnce();
        var hero = SampleHero.Enter(Game);
        Game.EnterGame(1);
        var map = Game.Run!.Map;
        if (Fights)
        {
            var foe = map.Blocks.First(static block => block.IsGuarded);
            map.OnEnter(hero, foe, bRealEnter: false);
            Game.Scene.Clock.Scale = 0; // stops the time, so that no blow falls
        }
        for (int frame = 0; frame < 300; frame++)
            Game.Frame(1 / 60f);
    }

    [Benchmark]
    public void Frame() => Game.Frame(1 / 60f);
}
