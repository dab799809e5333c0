using static Gloamhold.eBlockFuncType;

namespace Gloamhold;

// What the hero sees, and where he can go.
public sealed partial class GameMap
{
    public const uint FirstDarkLayer = 20; // lamps light all layers above this one
    const int SightRange = 8; // steps
    const int StepLength = 10, TrapPenalty = 21; // in tenths of a step: to avoid a trap, the hero goes up to two steps more

    /// <summary>True if blocks stay dark until the hero has seen them.</summary>
    public bool IsDark => Layer >= FirstDarkLayer && !IsTrial && (GameApplication.Instance.GetPlayer()?.GetRoleRight().GetAddVauleByType(eAddonEffectType.eAETShowMap) ?? 0) <= 0;

    /// <summary>Reveals all that the hero sees from a block. Walls stop his view, so a room shows when he enters it.</summary>
    public void RevealAround(int x, int y)
    {
        if (!IsDark)
        {
            UnmaskAllBlock();
            return;
        }
        var steps = new Dictionary<(int X, int Y), int> { [(x, y)] = 0 };
        var next = new Queue<(int X, int Y)>([(x, y)]);
        while (next.TryDequeue(out var at))
        {
            for (int dx = -1; dx <= 1; dx++)
                for (int dy = -1; dy <= 1; dy++)
                    Discover(at.X + dx, at.Y + dy);
            if (steps[at] == SightRange)
                continue;
            foreach (var (dx, dy) in _sideSteps)
                if (GetGameMapBlock(at.X + dx, at.Y + dy) is { BlocksSight: false } && steps.TryAdd((at.X + dx, at.Y + dy), steps[at] + 1))
                    next.Enqueue((at.X + dx, at.Y + dy));
        }
    }

    /// <summary>Reveals the whole layer.</summary>
    public void UnmaskAllBlock()
    {
        foreach (var block in Blocks)
            Discover(block.X, block.Y);
    }

    /// <summary>The path to a block, around monsters, transports and, if it is hardly longer, traps. The last block may be closed. Null if the hero sees no path.</summary>
    public List<(int X, int Y)>? FindPath((int X, int Y) from, (int X, int Y) to) =>
        Search(from, to, CanPass) ?? Search(from, to, step => CanPass(step) || IsBlockOpen(step.X, step.Y) && IsBeside(step, to)); // a monster also guards the blocks around it, so the last step may be guarded

    /// <summary>The block that a click means. For a wall or a dark block, that is the nearest harmless floor beside it.</summary>
    public (int X, int Y) GetClickTarget((int X, int Y) from, (int X, int Y) at)
    {
        bool isTarget = !IsBlockMask(at.X, at.Y) && GetGameMapBlock(at.X, at.Y) is { IsHidden: false } block && (block.IsOpen || block.Kind != eBFTypeNone);
        if (isTarget || IsBeside(from, at))
            return at;
        return _sideSteps.Select(way => (X: at.X + way.X, Y: at.Y + way.Y))
            .Where(floor => IsFree(floor) && GetGameMapBlock(floor.X, floor.Y) is { Kind: eBFTypeNone or eBFTypeMoneyBag })
            .Select(floor => (Floor: floor, Way: FindPath(from, floor)))
            .Where(static aim => aim.Way is not null)
            .OrderBy(static aim => aim.Way!.Count).Select(static aim => aim.Floor)
            .DefaultIfEmpty(at).First();
    }

    /// <summary>The block that has to be opened or beaten first on the way to another one. What needs a key or lever comes first. Null if nothing in sight helps.</summary>
    public GameMapBlock? FindBarrier((int X, int Y) from, (int X, int Y) to)
    {
        var path = FindPath(from, to) ?? Search(from, to, step => CanOpen(step) && !NeedsKeyOrLever(step)) ?? Search(from, to, CanOpen);
        return path?.Where(step => !CanPass(step)).OrderBy(step => !NeedsKeyOrLever(step))
            .Select(step => NeedsKeyOrLever(step) ? GetGameMapBlock(step.X, step.Y) : GetStoppingGuard(step.X, step.Y) ?? GetGameMapBlock(step.X, step.Y)).FirstOrDefault();
    }

    /// <summary>True if the hero sees floor there, but no path to it.</summary>
    public bool IsCutOff((int X, int Y) from, (int X, int Y) to) => from != to && !IsBlockMask(to.X, to.Y) && IsBlockOpen(to.X, to.Y) && FindPath(from, to) is null;

    public bool IsReachableWithoutFight((int X, int Y) from, (int X, int Y) to) =>
        FindPath(from, to)?.TrueForAll(step => CanPass(step) || step == to && GetGameMapBlock(to.X, to.Y) is { IsOpen: false, IsGuarded: false }) == true;

    /// <summary>True if the hero can stand there without a fight.</summary>
    public bool IsFree((int X, int Y) at) => IsBlockOpen(at.X, at.Y) && GetStoppingGuard(at.X, at.Y) is null;

    /// <summary>True if the hero sees something there that he can't open without a key or lever.</summary>
    public bool IsLocked((int X, int Y) at) => !IsBlockMask(at.X, at.Y) && NeedsKeyOrLever(at);

    /// <summary>Finds the shortest path to a visible block over blocks that pass a test; the last one needn't. Null if there is none.</summary>
    List<(int X, int Y)>? Search((int X, int Y) from, (int X, int Y) to, Predicate<(int X, int Y)> passes)
    {
        if (from == to || IsBlockMask(to.X, to.Y) || GetGameMapBlock(to.X, to.Y) is not { IsHidden: false } goal || !goal.IsOpen && goal.Kind == eBFTypeNone)
            return null;
        var lengths = new Dictionary<(int X, int Y), int> { [from] = 0 };
        var next = new PriorityQueue<(int X, int Y), int>([(from, 0)]);
        while (next.TryDequeue(out var at, out int length) && at != to)
            foreach (var (dx, dy) in _sideSteps)
            {
                var step = (X: at.X + dx, Y: at.Y + dy);
                if (lengths.ContainsKey(step)) // a step costs the same from all sides, so the first path found is the shortest
                    continue;
                bool free = step == to
                    || !IsBlockMask(step.X, step.Y) && GetGameMapBlock(step.X, step.Y) is { IsTransport: false, Kind: not eBFTypeTransformPort } && passes(step);
                if (free)
                    next.Enqueue(step, lengths[step] = length + LengthOf(step));
            }
        if (!lengths.ContainsKey(to))
            return null;
        var path = new List<(int X, int Y)>();
        var stepBack = _sideSteps[0];
        for (var at = to; at != from; at = (at.X + stepBack.X, at.Y + stepBack.Y))
        {
            path.Add(at);
            if (!LeadsBack(stepBack)) // prefers to go straight on
                stepBack = Array.Find(_sideSteps, LeadsBack);

            bool LeadsBack((int X, int Y) stepBack) => lengths.TryGetValue((at.X + stepBack.X, at.Y + stepBack.Y), out int before) && before == lengths[at] - LengthOf(at);
        }
        path.Reverse();
        return path;

        int LengthOf((int X, int Y) step) => IsTrap(step) ? StepLength + TrapPenalty : StepLength;
    }

    /// <summary>False if fallen floor has trapped the hero on the block. A closed chest or a monster beside it counts as a way out, so check again afterwards.</summary>
    public bool HasWayOut(int x, int y) => Array.Exists(_sideSteps, way => GetGameMapBlock(x + way.X, y + way.Y) is { } next && (next.IsOpen || next switch
    {
        { IsHidden: true } or { IsCleared: true } or { Kind: eBFTypeNone or eBFTypeSpecailBuild } => false,
        _ => !NeedsKeyOrLever((next.X, next.Y)),
    }));

    /// <summary>True if the hero can pass: nobody guards the block, and it is open or a door to which he has the key.</summary>
    bool CanPass((int X, int Y) at) => (IsBlockOpen(at.X, at.Y) || IsDoor(at) && HasKey) && GetStoppingGuard(at.X, at.Y) is null;

    /// <summary>True for a door to which the hero lacks the key, and for a cracked wall, which opens by a lever.</summary>
    bool NeedsKeyOrLever((int X, int Y) at) => IsDoor(at) && !HasKey || GetGameMapBlock(at.X, at.Y) is { Kind: eBFTypeHiddenArea };

    /// <summary>True if the hero can pass once the monsters there are beaten, or the thing is opened.</summary>
    bool CanOpen((int X, int Y) at) => GetGameMapBlock(at.X, at.Y) is { IsHidden: false } block
        && (block.IsOpen || block.Kind is not (eBFTypeNone or eBFTypeSpecailBuild or eBFTypeEvent) && !GameMapBlock.StaysInWay(block.Kind));

    bool IsTrap((int X, int Y) at) => GetGameMapBlock(at.X, at.Y) is { Kind: eBFTypeTrap };

    bool IsDoor((int X, int Y) at) => GetGameMapBlock(at.X, at.Y) is { Kind: eBFTypeLockDoor };

    static bool HasKey => GameApplication.Instance.GetPlayer()?._uLockDoorKey.data > 0;

    static bool IsBeside((int X, int Y) one, (int X, int Y) other) => Math.Abs(one.X - other.X) + Math.Abs(one.Y - other.Y) == 1;

    void Discover(int x, int y)
    {
        if (!IsBlockMask(x, y) || GetGameMapBlock(x, y) is not { IsHidden: false })
            return;
        _seen[x * Size + y] = true;
        Discovered?.Invoke(x, y);
    }
}
