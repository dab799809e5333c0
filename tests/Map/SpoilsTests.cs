using static Gloamhold.eBlockFuncType;

namespace Gloamhold.Tests;

/// <summary>What a won fight leaves to the hero, on real layers.</summary>
[Collection("game")]
public sealed class SpoilsTests : GameTests
{
    public SpoilsTests() => _game.BeginAtOnce();

    [Fact]
    public void No_save_holds_both_the_loot_and_those_who_left_it()
    {
        _game.EnterGame(1);
        var run = _game.Run!;
        var foe = FindFoe();
        run.Go(foe.X, foe.Y);
        PassUntil(() => run.Fight is not null);
        long before = _game.GetPlayer()!.GetMoney();
        Fell(run.Fight!);
        PassUntil(() => _game.GetPlayer()!.GetMoney() > before);
        Assert.NotNull(run.Fight); // the last one is still falling
        Assert.Equal(0u, GameMap.Unpack(run.Pack()).Map.GetGameMapBlock(foe.X, foe.Y)!.Monster);
    }

    [Fact]
    public void He_takes_the_gold_at_his_feet_once_its_guard_is_beaten()
    {
        GameMapBlock? gold = null;
        for (uint layer = 1; gold is null; layer++)
        {
            if (_game.Run is not null)
                _game.LeaveGame(false);
            _game.GetPlayer()!.AddEnergy(1);
            _game.EnterGame(layer);
            var map = _game.Run!.Map;
            gold = map.Blocks.FirstOrDefault(block => block.Kind == eBFTypeMoneyBag && map.GetFuncMainBlock(block.X, block.Y) is not null
                && map.FindPath(map.Start, (block.X, block.Y)) is { } way && way.SkipLast(1).All(step => map.GetFuncMainBlock(step.X, step.Y) is null));
        }
        var run = _game.Run!;
        run.Go(gold.X, gold.Y);
        PassUntil(() => run.Fight is not null);
        Assert.Equal((gold.X, gold.Y), run.At);
        Assert.False(gold.IsCleared);
        Fell(run.Fight!);
        PassUntil(() => run.Fight is null);
        Assert.True(gold.IsCleared);
    }

    static void Fell(Fight fight)
    {
        foreach (var foe in fight.Monsters.ToArray())
            foe.AddHp(-foe.GetHp());
    }

    void PassUntil(Func<bool> done)
    {
        for (float passed = 0; !done(); passed += Frame)
        {
            Assert.True(passed < 60, "It never comes.");
            _game.Scene.Step(Frame);
        }
    }
}
