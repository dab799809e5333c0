using static Gloamhold.eBlockFuncType;

namespace Gloamhold.Tests;

/// <summary>The rules of a layer, on real ones.</summary>
[Collection("game")]
public sealed class GameMapTests : IDisposable
{
    readonly RealGame _real = new();
    readonly Player _hero = new();

    public GameMapTests()
    {
        _real.Data.Hero = _hero;
        _hero.Create(null);
    }

    public void Dispose() => _real.Dispose();

    [Fact]
    public void Every_layer_has_a_way_in_a_way_down_and_only_what_the_tables_know()
    {
        var data = _real.Data;
        for (uint layer = 1; layer <= 600; layer++)
        {
            var map = new GameMap(layer, (int)layer * 7);
            Assert.True(map.IsBlockOpen(map.Start.X, map.Start.Y));
            Assert.Single(map.Blocks, static block => block.Kind == eBFTypeTransformPort);
            Assert.All(map.Blocks, block =>
            {
                Assert.True(block.Monster == 0 || data.GetMonsterData(block.Monster) is not null, $"Layer {layer} knows no monster {block.Monster}.");
                Assert.True(block.Rune == 0 || data.GetStatusData(block.Rune) is not null, $"Layer {layer} knows no rune {block.Rune}.");
            });
        }
    }

    [Fact]
    public void A_lever_opens_what_is_hidden_and_a_key_its_door()
    {
        var map = new GameMap(8, 0);
        var hidden = map.Blocks.Where(static block => block.IsHidden).ToArray();
        var (lever, door) = (The(map, eBFTypeOpenHiddenArea), The(map, eBFTypeLockDoor));
        map.OnEnter(_hero, lever, false);
        Assert.DoesNotContain(map.Blocks, static block => block.IsHidden || block.Kind == eBFTypeHiddenArea);

        map.OnEnter(_hero, door, false);
        Assert.False(door.IsOpen);
        map.OnBeaten(_hero, The(map, eBFTypeMonsterKey));
        map.OnEnter(_hero, door, false);
        Assert.Equal((true, 0u), (door.IsOpen, _hero._uLockDoorKey.data));
    }

    [Fact]
    public void What_lies_there_is_taken_once_and_traps_hurt_but_never_kill()
    {
        long gold = _hero.GetMoney();
        var map = new GameMap(1, 0);
        var bag = The(map, eBFTypeMoneyBag);
        map.OnEnter(_hero, bag, true);
        long found = _hero.GetMoney() - gold;
        map.OnEnter(_hero, bag, true);
        Assert.Equal((true, gold + found), (found > 0, _hero.GetMoney()));

        map = Enumerable.Range(4, 60).Select(static layer => new GameMap((uint)layer, 0)).First(static map => map.Blocks.Any(static block => block.Kind == eBFTypeTrap));
        var trap = The(map, eBFTypeTrap);
        for (int i = 0; i < 40; i++)
            map.OnEnter(_hero, trap, true);
        Assert.Equal(1, _hero.GetHp());

        var rune = map.Blocks.First(static block => block.Kind == eBFTypeStatusFlag);
        uint blessing = rune.Rune;
        map.OnEnter(_hero, rune, true);
        Assert.Equal((1u, true), (_hero.GetRoleStatus().GetStatusOverlayAmount(blessing), rune.IsCleared));
    }

    [Fact]
    public void The_way_down_opens_when_its_gatekeeper_is_beaten()
    {
        int reached = 0;
        var map = new GameMap(8, 0);
        map.PortalReached += () => reached++;
        var portal = The(map, eBFTypeTransformPort);
        map.OnEnter(_hero, portal, true);
        Assert.Equal(0, reached);
        map.OnBeaten(_hero, The(map, eBFTypeMonsterDoor));
        map.OnEnter(_hero, portal, true);
        Assert.Equal(1, reached);
    }

    [Fact]
    public void A_layer_is_kept_as_it_is()
    {
        var map = new GameMap(27, 3);
        foreach (var block in map.Blocks.Where(static block => block.Kind is eBFTypeChest or eBFTypeMoneyBag).Take(3).ToArray())
            map.OnEnter(_hero, block, false);
        map.OnBeaten(_hero, map.Blocks.First(static block => block.IsGuarded));
        map.See(map.Start.X + 3, map.Start.Y);
        var (again, at) = GameMap.Unpack(map.Pack((20, 21)));
        Assert.Equal(((20, 21), 27u, map.IsWayOpen), (at, again.Layer, again.IsWayOpen));
        Assert.Equal(Told(map), Told(again));

        static IEnumerable<object> Told(GameMap map) =>
            map.Blocks.Select(block => (object)(block.X, block.Y, block.Kind, block.IsOpen, block.IsHidden, block.IsCleared, block.Monster, block.Rune, block.Chest, map.IsBlockMask(block.X, block.Y)));
    }

    static GameMapBlock The(GameMap map, eBlockFuncType kind) => map.Blocks.First(block => block.Kind == kind);
}
