using static Gloamhold.eBlockFuncType;

namespace Gloamhold.Bench;

/// <summary>Tells whoever stands on a layer where a sensible person would go next.</summary>
public sealed class Explorer(GameApplication game)
{
    const int Near = 6; // steps that somebody in a hurry goes for a chest
    const int Ride = 5000; // he knows what is at the other end, and rides there again only if there is no other way

    static readonly (int X, int Y)[] _beside = [(-1, 0), (0, -1), (1, 0), (0, 1)];

    readonly Dictionary<uint, int> _beatenBy = [];
    readonly HashSet<(int X, int Y)> _done = [];
    readonly Dictionary<(int X, int Y), int> _carried = []; // how often he has been, by those who do it

    (int X, int Y) _from;

    /// <summary>He wants all that the layer holds; otherwise he heads for the way down.</summary>
    public bool IsThorough { get; set; } = true;

    /// <summary>The smith has sent him for metal: he wants the layer's vein.</summary>
    public bool WantsMetal { get; init; }

    /// <summary>How often the worst of his foes here has beaten him.</summary>
    public int WorstFoe => _beatenBy.Values.DefaultIfEmpty().Max();

    /// <summary>He is somewhere else now.</summary>
    public void Forget()
    {
        _done.Clear();
        _carried.Clear();
    }

    /// <summary>He has fallen before somebody, and comes back to him last.</summary>
    public void Fear(uint foe) => _beatenBy[foe] = _beatenBy.GetValueOrDefault(foe) + 1;

    /// <summary>He has fallen before him.</summary>
    public bool Fears(uint foe) => _beatenBy.ContainsKey(foe);

    /// <summary>He has gone where he was sent, or was stopped. Where he stands, or gets no closer, he goes again only to be carried on.</summary>
    public void Leave(GameMapBlock goal)
    {
        var at = game.Run!.At;
        if (goal.IsTransport)
            _carried[(goal.X, goal.Y)] = _carried.GetValueOrDefault((goal.X, goal.Y)) + 1;
        else if (!GameMapBlock.IsMonster(goal.Kind) && goal.Kind != eBFTypeTransformPort && (at == _from || at == (goal.X, goal.Y)))
            _done.Add((goal.X, goal.Y));
    }

    /// <summary>What is worth the way most; null if he sees nothing to do.</summary>
    public GameMapBlock? Choose()
    {
        var map = game.Run!.Map;
        _from = game.Run.At;
        var portal = map.Blocks.First(static block => block.Kind == eBFTypeTransformPort);
        return Ways(map).Where(way => !_done.Contains((way.Key.X, way.Key.Y))).Select(way => (Block: way.Key, Trouble: Trouble(map, way.Key, way.Value, portal)))
            .Where(static way => !double.IsNaN(way.Trouble)).OrderBy(static way => way.Trouble).Select(static way => way.Block)
            .FirstOrDefault(block => (block.X, block.Y) == _from || map.FindPath(_from, (block.X, block.Y)) is not null); // others may stand in the way
    }

    /// <summary>How much is against going somewhere, in steps; no number if he wants nothing there.</summary>
    double Trouble(GameMap map, GameMapBlock block, int steps, GameMapBlock portal)
    {
        double way = IsThorough || map.IsBlockMask(portal.X, portal.Y) ? steps : steps + 2 * (Math.Abs(block.X - portal.X) + Math.Abs(block.Y - portal.Y));
        double find = IsThorough || steps <= Near ? steps : double.NaN;
        var hero = game.GetPlayer()!;
        return block.Kind switch
        {
            eBFTypeTransformPort => !map.IsWayOpen ? double.NaN : IsThorough ? 5000 : 50,
            eBFTypeChest or eBFTypeSNSChest or eBFTypeDropThing => block.IsCleared ? double.NaN : find,
            eBFTypeMoneyBag or eBFTypeStatusFlag or eBFTypeSpeedTool or eBFTypeEvent => find,
            eBFTypeMagicPool => block.IsCleared || hero.GetMp() > hero.GetMaxMp() / 2 ? double.NaN : find,
            eBFTypeLockDoor => hero._uLockDoorKey.data > 0 ? way : double.NaN,
            eBFTypeOpenHiddenArea => way,
            eBFTypeMonsterLeaveSpawn when !block.IsGuarded => IsBorder(map, block) ? way + 10 : double.NaN, // he doesn't know what will come behind him
            eBFTypeMineMonster when WantsMetal => steps + 400 * _beatenBy.GetValueOrDefault(block.Monster),
            eBFTypeMonsterDoor => way + (IsThorough ? 2000 : 20),
            var kind when GameMapBlock.IsMonster(kind) => way + (kind is eBFTypeMonsterNormal or eBFTypeMonsterKey ? 5 : IsThorough ? 25 : 60) + 400 * _beatenBy.GetValueOrDefault(block.Monster),
            _ when block.IsTransport => way + 100 + Ride * _carried.GetValueOrDefault((block.X, block.Y)),
            _ when IsBorder(map, block) => way + 10,
            _ => double.NaN,
        };
    }

    /// <summary>He sees no further from there: something may lie behind.</summary>
    static bool IsBorder(GameMap map, GameMapBlock block) =>
        block.IsOpen && Array.Exists(_beside, way => map.GetGameMapBlock(block.X + way.X, block.Y + way.Y) is { IsHidden: false } && map.IsBlockMask(block.X + way.X, block.Y + way.Y));

    /// <summary>All blocks to which he comes without a fight, and who and what stands at the end of those ways.</summary>
    Dictionary<GameMapBlock, int> Ways(GameMap map)
    {
        var from = map.GetGameMapBlock(game.Run!.At.X, game.Run.At.Y)!;
        var ways = new Dictionary<GameMapBlock, int> { [from] = 0 };
        var next = new Queue<GameMapBlock>([from]);
        while (next.TryDequeue(out var at))
            foreach (var (dx, dy) in _beside)
                if (map.GetGameMapBlock(at.X + dx, at.Y + dy) is { IsHidden: false } block && !map.IsBlockMask(block.X, block.Y))
                {
                    if (map.GetFuncMainBlock(block.X, block.Y) is { } guard && !block.IsGuarded)
                        ways.TryAdd(guard, ways[at] + 2);
                    else if (ways.TryAdd(block, ways[at] + 1) && block is { IsOpen: true, IsTransport: false, IsGuarded: false })
                        next.Enqueue(block);
                }
        return ways;
    }
}
