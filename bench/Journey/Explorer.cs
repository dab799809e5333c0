using static Gloamhold.eBlockFuncType;

namespace Gloamhold.Bench;

/// <summary>Chooses where a simulated player goes next on a layer.</summary>
public sealed class Explorer(GameApplication game)
{
    const int HastyDetour = 6; // steps that a hasty player goes for a chest
    const int UsedTransportCost = 5000; // steps; a used transport is used again only if there is no other way

    static readonly (int X, int Y)[] _directions = [(-1, 0), (0, -1), (1, 0), (0, 1)];

    readonly Dictionary<uint, int> _defeats = [];
    readonly HashSet<(int X, int Y)> _finishedGoals = [];
    readonly Dictionary<(int X, int Y), int> _transportUses = [];

    (int X, int Y) _start;

    /// <summary>True to take all that the layer holds, false to head for the way down.</summary>
    public bool IsThorough { get; set; } = true;

    /// <summary>True if the smith needs metal, so that the player wants the layer's vein.</summary>
    public bool WantsMetal { get; init; }

    /// <summary>The number of defeats by the foe that has beaten the hero most often.</summary>
    public int MostDefeats => _defeats.Values.DefaultIfEmpty().Max();

    /// <summary>Forgets the visited places, because the hero begins again elsewhere.</summary>
    public void ForgetPlaces()
    {
        _finishedGoals.Clear();
        _transportUses.Clear();
    }

    /// <summary>Counts a defeat, so that the player returns to this foe last.</summary>
    public void CountDefeat(uint foe) => _defeats[foe] = _defeats.GetValueOrDefault(foe) + 1;

    public bool HasLostTo(uint foe) => _defeats.ContainsKey(foe);

    /// <summary>Called when the way to a goal has ended. A place that was reached or can't be approached isn't chosen again, unless it is a foe, a portal or a transport.</summary>
    public void EndWay(GameMapBlock goal)
    {
        var at = game.Run!.At;
        if (goal.IsTransport)
            _transportUses[(goal.X, goal.Y)] = _transportUses.GetValueOrDefault((goal.X, goal.Y)) + 1;
        else if (!GameMapBlock.IsMonster(goal.Kind) && goal.Kind != eBFTypeTransformPort && (at == _start || at == (goal.X, goal.Y)))
            _finishedGoals.Add((goal.X, goal.Y));
    }

    /// <summary>Returns the goal with the lowest cost; null if there is nothing to do.</summary>
    public GameMapBlock? ChooseGoal()
    {
        var map = game.Run!.Map;
        _start = game.Run.At;
        var portal = map.Blocks.First(static block => block.Kind == eBFTypeTransformPort);
        return FindReachable(map).Where(way => !_finishedGoals.Contains((way.Key.X, way.Key.Y))).Select(way => (Block: way.Key, Trouble: GetCost(map, way.Key, way.Value, portal)))
            .Where(static way => !double.IsNaN(way.Trouble)).OrderBy(static way => way.Trouble).Select(static way => way.Block)
            .FirstOrDefault(block => (block.X, block.Y) == _start || map.FindPath(_start, (block.X, block.Y)) is not null); // monsters may block the way
    }

    /// <summary>Returns the cost of going to a goal, in steps; NaN if the player wants nothing there.</summary>
    double GetCost(GameMap map, GameMapBlock block, int steps, GameMapBlock portal)
    {
        // A thorough player takes what is nearest, a hasty one what is near his way to the portal.
        double wayCost = IsThorough || map.IsBlockMask(portal.X, portal.Y) ? steps : steps + 2 * (Math.Abs(block.X - portal.X) + Math.Abs(block.Y - portal.Y));
        double findCost = IsThorough || steps <= HastyDetour ? steps : double.NaN;
        var hero = game.GetPlayer()!;
        return block.Kind switch
        {
            eBFTypeTransformPort => !map.IsWayOpen ? double.NaN : IsThorough ? 5000 : 50,
            eBFTypeChest or eBFTypeSNSChest or eBFTypeDropThing => block.IsCleared ? double.NaN : findCost,
            eBFTypeMoneyBag or eBFTypeStatusFlag or eBFTypeSpeedTool or eBFTypeEvent => findCost,
            eBFTypeMagicPool => block.IsCleared || hero.GetMp() > hero.GetMaxMp() / 2 ? double.NaN : findCost,
            eBFTypeLockDoor => hero._uLockDoorKey.data > 0 ? wayCost : double.NaN,
            eBFTypeOpenHiddenArea => wayCost,
            eBFTypeMonsterLeaveSpawn when !block.IsGuarded => BordersUnknown(map, block) ? wayCost + 10 : double.NaN, // the player doesn't know that a monster will appear there
            eBFTypeMineMonster when WantsMetal => steps + 400 * _defeats.GetValueOrDefault(block.Monster),
            eBFTypeMonsterDoor => wayCost + (IsThorough ? 2000 : 20),
            var kind when GameMapBlock.IsMonster(kind) => wayCost + (kind is eBFTypeMonsterNormal or eBFTypeMonsterKey ? 5 : IsThorough ? 25 : 60) + 400 * _defeats.GetValueOrDefault(block.Monster),
            _ when block.IsTransport => wayCost + 100 + UsedTransportCost * _transportUses.GetValueOrDefault((block.X, block.Y)),
            _ when BordersUnknown(map, block) => wayCost + 10,
            _ => double.NaN,
        };
    }

    /// <summary>True if the hero can't see beyond a block, so that something may lie there.</summary>
    static bool BordersUnknown(GameMap map, GameMapBlock block) =>
        block.IsOpen && Array.Exists(_directions, way => map.GetGameMapBlock(block.X + way.X, block.Y + way.Y) is { IsHidden: false } && map.IsBlockMask(block.X + way.X, block.Y + way.Y));

    /// <summary>Returns all blocks that the hero can reach without a fight, and the foes and things at the ends of these ways, each with its distance in steps.</summary>
    Dictionary<GameMapBlock, int> FindReachable(GameMap map)
    {
        var from = map.GetGameMapBlock(game.Run!.At.X, game.Run.At.Y)!;
        var ways = new Dictionary<GameMapBlock, int> { [from] = 0 };
        var next = new Queue<GameMapBlock>([from]);
        while (next.TryDequeue(out var at))
            foreach (var (dx, dy) in _directions)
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
