namespace Gloamhold.Pack;

/// <summary>The steps that a hero can take on a floor plan, as if all monsters were beaten.</summary>
sealed class WalkGraph
{
    /// <summary>The distance of blocks that can't be reached.</summary>
    public const int Unreachable = 9999;

    public static readonly int[] SideSteps = [-Drawing.Size, Drawing.Size, -1, 1];

    /// <summary>The steps to a block's eight neighbours, clockwise.</summary>
    public static readonly int[] NeighbourSteps = [-Drawing.Size, -Drawing.Size + 1, 1, Drawing.Size + 1, Drawing.Size, Drawing.Size - 1, -1, -Drawing.Size - 1];

    readonly int[][] _nextBlocks = new int[Drawing.Blocks][];
    readonly bool[] _isSolid = new bool[Drawing.Blocks]; // true for solid things such as chests: the hero gets to them, but not past them

    /// <param name="signs">The signs of all blocks, row by row.</param>
    /// <param name="shut">The signs that stop the hero, in addition to walls.</param>
    public WalkGraph(ReadOnlySpan<char> signs, string shut = "")
    {
        Span<int> open = stackalloc int[4];
        for (int block = 0; block < signs.Length; block++)
        {
            int count = 0;
            _isSolid[block] = Signs.Solid.Contains(signs[block]);
            if (Signs.Transports.IndexOf(signs[block]) is >= 0 and int k)
                open[count++] = signs.IndexOf(Signs.Targets[k]);
            else if (!Signs.Walls.Contains(signs[block]))
                foreach (int step in SideSteps)
                    if (signs[block + step] is var sign && !Signs.Walls.Contains(sign) && !shut.Contains(sign))
                        open[count++] = block + step;
            _nextBlocks[block] = count == 0 ? [] : open[..count].ToArray();
        }
    }

    /// <summary>The blocks to which the hero can go from a block.</summary>
    public int[] this[int block] => _isSolid[block] ? [] : _nextBlocks[block];

    /// <summary>Returns the number of steps from a block to each other block.</summary>
    /// <param name="closed">True for each block that the hero can't enter.</param>
    public int[] StepsFrom(int start, bool[]? closed = null) => Search(start, goal: -1, closed, before: []);

    /// <summary>Returns the blocks of the shortest way, both ends included; empty if there is none.</summary>
    public List<int> FindWay(int start, int goal)
    {
        int[] before = new int[Drawing.Blocks];
        return Search(start, goal, closed: null, before)[goal] == Unreachable ? [] : TraceWay(before, start, goal);
    }

    public static List<int> TraceWay(int[] before, int start, int goal)
    {
        List<int> way = [goal];
        while (way[^1] != start)
            way.Add(before[way[^1]]);
        way.Reverse();
        return way;
    }

    /// <summary>Returns the number of steps from the nearest start to each block, over blocks that may be entered.</summary>
    public static int[] StepsFromNearest(IEnumerable<int> starts, int[] directions, Func<int, bool> canEnter, int maxSteps = Unreachable)
    {
        int[] steps = new int[Drawing.Blocks];
        Array.Fill(steps, Unreachable);
        var frontier = new Queue<int>(starts);
        foreach (int start in frontier)
            steps[start] = 0;
        while (frontier.TryDequeue(out int block))
            foreach (int direction in directions)
                if (steps[block] < maxSteps && steps[block + direction] == Unreachable && canEnter(block + direction))
                {
                    steps[block + direction] = steps[block] + 1;
                    frontier.Enqueue(block + direction);
                }
        return steps;
    }

    /// <summary>Returns the number of steps between two blocks if nothing is in the way.</summary>
    public static int StepsBetween(int one, int other) => Math.Abs(one / Drawing.Size - other / Drawing.Size) + Math.Abs(one % Drawing.Size - other % Drawing.Size);

    /// <summary>True if the straight distance between two blocks is less than a number of blocks.</summary>
    public static bool IsNear(int one, int other, double maxDistance)
    {
        int down = one / Drawing.Size - other / Drawing.Size, across = one % Drawing.Size - other % Drawing.Size;
        return down * down + across * across < maxDistance * maxDistance;
    }

    public static IEnumerable<int> BlocksWithin(int middle, double radius)
    {
        int reach = (int)radius;
        for (int row = -reach; row <= reach; row++)
            for (int column = -reach; column <= reach; column++)
                if (row * row + column * column < radius * radius && middle + row * Drawing.Size + column is >= 0 and < Drawing.Blocks and var block)
                    yield return block;
    }

    /// <param name="before">Receives for each block the one before it on the way; empty if the caller does not need that.</param>
    int[] Search(int start, int goal, bool[]? closed, int[] before)
    {
        int[] steps = new int[Drawing.Blocks];
        Span<int> frontier = stackalloc int[Drawing.Blocks];
        Array.Fill(steps, Unreachable);
        steps[start] = 0;
        frontier[0] = start;
        for (int i = 0, count = 1; i < count && frontier[i] != goal; i++)
            foreach (int next in i == 0 ? _nextBlocks[start] : this[frontier[i]])
                if (steps[next] == Unreachable && closed?[next] != true)
                {
                    steps[next] = steps[frontier[i]] + 1;
                    frontier[count++] = next;
                    if (before.Length > 0)
                        before[next] = frontier[i];
                }
        return steps;
    }
}
