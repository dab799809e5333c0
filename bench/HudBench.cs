using BenchmarkDotNet.Attributes;

namespace Gloamhold.Bench;

/// <summary>A frame of the game with the picture around the hero, while he stands on a layer and while he fights. Nothing happens in most frames, and then nothing may be left to collect.</summary>
[MemoryDiagnoser]
public class HudBench : GameBench
{
    [Params(false, true)]
    public bool Fights { get; set; }

    protected override void Begin()
    {
        Game.BeginAtOnce();
        var hero = SampleHero.Enter(Game);
        Game.EnterGame(1);
        var map = Game.Run!.Map;
        if (Fights)
        {
            var foe = map.Blocks.First(static block => block.IsGuarded);
            map.OnEnter(hero, foe, false);
            Game.Scene.Clock.Scale = 0; // between two blows
        }
        for (int frame = 0; frame < 300; frame++)
            Game.Frame(1 / 60f);
    }

    [Benchmark]
    public void Frame() => Game.Frame(1 / 60f);
}
