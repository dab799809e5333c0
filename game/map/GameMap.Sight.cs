using static Gloamhold.eBlockFuncType;

namespace Gloamhold;

// What the hero sees, and where he can go.
public sealed partial class GameMap
{
    public const uint FirstDark = 20; // above it lamps burn in all rooms
    const int Eyes = 8; // steps that he sees ahead
    const int Stride = 10, TrapDetour = 21; // ways are measured in tenths of a step: he goes two more to spare himself a trap

    /// <summary>Dusk lies over what he hasn't seen yet.</summary>
    public bool IsDark => Layer >= FirstDark && !IsTrial && (GameApplication.Instance.GetPlayer()?.GetRoleRight().GetAddVauleByType(eAddonEffectType.eAETShowMap) ?? 0) <= 0;

    /// <summary>Lifts the dusk from all that can be seen from a block: rooms open as one comes in, not through walls.</summary>
    public void See(int x, int y)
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
            if (steps[at] == Eyes)
                continue;
            foreach (var (dx, dy) in _beside)
                if (GetGameMapBlock(at.X + dx, at.Y + dy) is { StopsEye: false } && steps.TryAdd((at.X + dx, at.Y + dy), steps[at] + 1))
                    next.Enqueue((at.X + dx, at.Y + dy));
        }
    }

    /// <summary>Lifts the dusk from the whole layer.</summary>
    public void UnmaskAllBlock()
    {
        foreach (var block in Blocks)
            Discover(block.X, block.Y);
    }

    /// <summary>
    /// The way to a block, step by step, around everybody who would stop him and everything that would carry him off, and past each trap where that is hardly longer.
    /// The block itself may be closed, and is then bumped into. Null if he sees no way.
    /// </summary>
    public List<(int X, int Y)>? FindPath((int X, int Y) from, (int X, int Y) to) =>
        Search(from, to, Lets) ?? Search(from, to, step => Lets(step) || IsBlockOpen(step.X, step.Y) && IsBeside(step, to)); // who is guarded has the guard around him

    /// <summary>Where somebody wants to go who points at a wall or into the dark: to the harmless floor beside it that is nearest to him. Anything else is meant as it is.</summary>
    public (int X, int Y) Aim((int X, int Y) from, (int X, int Y) at)
    {
        bool leads = !IsBlockMask(at.X, at.Y) && GetGameMapBlock(at.X, at.Y) is { IsHidden: false } block && (block.IsOpen || block.Kind != eBFTypeNone);
        if (leads || IsBeside(from, at))
            return at;
        return _beside.Select(way => (X: at.X + way.X, Y: at.Y + way.Y))
            .Where(floor => IsFree(floor) && GetGameMapBlock(floor.X, floor.Y) is { Kind: eBFTypeNone or eBFTypeMoneyBag })
            .Select(floor => (Floor: floor, Way: FindPath(from, floor)))
            .Where(static aim => aim.Way is not null)
            .OrderBy(static aim => aim.Way!.Count).Select(static aim => aim.Floor)
            .DefaultIfEmpty(at).First();
    }

    /// <summary>Who or what must go before he can get to a block: first of all what needs a key or a lever, if no way leads round it. Null if nothing he sees would help.</summary>
    public GameMapBlock? FindBarrier((int X, int Y) from, (int X, int Y) to)
    {
        var path = FindPath(from, to) ?? Search(from, to, step => CanOpen(step) && !IsShut(step)) ?? Search(from, to, CanOpen);
        return path?.Where(step => !Lets(step)).OrderBy(step => !IsShut(step))
            .Select(step => IsShut(step) ? GetGameMapBlock(step.X, step.Y) : WhoStops(step.X, step.Y) ?? GetGameMapBlock(step.X, step.Y)).FirstOrDefault();
    }

    /// <summary>He sees floor there, but no way that leads to it.</summary>
    public bool IsCutOff((int X, int Y) from, (int X, int Y) to) => from != to && !IsBlockMask(to.X, to.Y) && IsBlockOpen(to.X, to.Y) && FindPath(from, to) is null;

    /// <summary>He gets there without a fight.</summary>
    public bool IsCalm((int X, int Y) from, (int X, int Y) to) =>
        FindPath(from, to)?.TrueForAll(step => Lets(step) || step == to && GetGameMapBlock(to.X, to.Y) is { IsOpen: false, IsGuarded: false }) == true;

    /// <summary>One can stand there, and nobody minds.</summary>
    public bool IsFree((int X, int Y) at) => IsBlockOpen(at.X, at.Y) && WhoStops(at.X, at.Y) is null;

    /// <summary>He sees something there that he can't open yet.</summary>
    public bool IsLocked((int X, int Y) at) => !IsBlockMask(at.X, at.Y) && IsShut(at);

    List<(int X, int Y)>? Search((int X, int Y) from, (int X, int Y) to, Predicate<(int X, int Y)> passes)
    {
        if (from == to || IsBlockMask(to.X, to.Y) || GetGameMapBlock(to.X, to.Y) is not { IsHidden: false } goal || !goal.IsOpen && goal.Kind == eBFTypeNone)
            return null;
        var lengths = new Dictionary<(int X, int Y), int> { [from] = 0 };
        var next = new PriorityQueue<(int X, int Y), int>([(from, 0)]);
        while (next.TryDequeue(out var at, out int length) && at != to)
            foreach (var (dx, dy) in _beside)
            {
                var step = (X: at.X + dx, Y: at.Y + dy);
                if (lengths.ContainsKey(step)) // it is as long from all sides, so the first way there is the shortest
                    continue;
                bool free = step == to
                    || !IsBlockMask(step.X, step.Y) && GetGameMapBlock(step.X, step.Y) is { IsTransport: false, Kind: not eBFTypeTransformPort } && passes(step);
                if (free)
                    next.Enqueue(step, lengths[step] = length + LengthOf(step));
            }
        if (!lengths.ContainsKey(to))
            return null;
        var path = new List<(int X, int Y)>();
        var way = _beside[0];
        for (var at = to; at != from; at = (at.X + way.X, at.Y + way.Y))
        {
            path.Add(at);
            if (!LeadsBack(way)) // he turns as seldom as he can
                way = Array.Find(_beside, LeadsBack);

            bool LeadsBack((int X, int Y) way) => lengths.TryGetValue((at.X + way.X, at.Y + way.Y), out int before) && before == lengths[at] - LengthOf(at);
        }
        path.Reverse();
        return path;

        int LengthOf((int X, int Y) step) => IsTrap(step) ? Stride + TrapDetour : Stride;
    }

    /// <summary>One can go on from there, whatever has fallen. What is still closed beside him may become a way, so ask again once he has used it.</summary>
    public bool HasWayOut(int x, int y) => Array.Exists(_beside, way => GetGameMapBlock(x + way.X, y + way.Y) is { } next && (next.IsOpen || next switch
    {
        { IsHidden: true } or { IsCleared: true } or { Kind: eBFTypeNone or eBFTypeSpecailBuild } => false,
        _ => !IsShut((next.X, next.Y)),
    }));

    /// <summary>He can pass there: it is free, or a door whose key he has.</summary>
    bool Lets((int X, int Y) at) => (IsBlockOpen(at.X, at.Y) || IsDoor(at) && HasKey) && WhoStops(at.X, at.Y) is null;

    /// <summary>No blow opens it: a door to which he lacks the key, or a wall that waits for its lever.</summary>
    bool IsShut((int X, int Y) at) => IsDoor(at) && !HasKey || GetGameMapBlock(at.X, at.Y) is { Kind: eBFTypeHiddenArea };

    /// <summary>He passes there once somebody is beaten, or something is opened.</summary>
    bool CanOpen((int X, int Y) at) => GetGameMapBlock(at.X, at.Y) is { IsHidden: false } block
        && (block.IsOpen || block.Kind is not (eBFTypeNone or eBFTypeSpecailBuild or eBFTypeEvent) && !GameMapBlock.StaysWall(block.Kind));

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
