using BenchmarkDotNet.Attributes;

namespace Gloamhold.Bench;

/// <summary>Fights without a window, on one core. They should run 2,000 times faster than real time, and plain blows should allocate no memory.</summary>
[MemoryDiagnoser]
public class FightBench
{
    const int Layer = 240;
    const uint ImmortalMonster = 90001; // a monster that never falls, so that the fight never ends

    ProvingGround _ground = null!;
    TypicalPlayer _player = null!;

    [GlobalSetup(Target = nameof(Whole_fight))]
    public void Open()
    {
        _ground = new();
        _player = _ground.CreatePlayer(Layer);
        Console.WriteLine($"// a fight takes {Whole_fight().Seconds:0} seconds of the game");
    }

    [GlobalSetup(Target = nameof(Second_of_blows))]
    public void Strike()
    {
        _ground = new();
        _ground.StartFight(_player = _ground.CreatePlayer(Layer), new([ImmortalMonster]));
    }

    [GlobalCleanup]
    public void Close() => _ground.Dispose();

    /// <summary>A whole fight against an elite and two plain monsters, with skills, potions and loot.</summary>
    [Benchmark]
    public Outcome Whole_fight() => _ground.RunFight(_player, new([MonsterId.Of(Layer, 1, MonsterId.Elite), MonsterId.Of(Layer, 1), MonsterId.Of(Layer, 1)]));

    [Benchmark]
    public void Second_of_blows()
    {
        for (int step = 0; step < 1 / Clock.FixedStep; step++)
            _ground.Game.Scene.Step(Clock.FixedStep);
    }
}
