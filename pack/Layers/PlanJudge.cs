using System.Buffers;

namespace Gloamhold.Pack;

/// <summary>Walks a floor plan as players do, and measures what makes it good or dull. See docs/layers.md.</summary>
sealed class PlanJudge
{
    const double ScreenRadius = 7, LookRadius = 5; // blocks around the hero: always on the screen; near enough to catch the eye
    const int SightSteps = 8; // steps that the hero sees ahead in the dark
    const int FightDetour = 5, OtherWayDetour = 20; // extra steps that a player accepts to avoid a fight, and to take another way
    const int ReturnDistance = 18; // steps; a player has to come back for what is farther away

    static readonly SearchValues<char> _bareFloor = SearchValues.Create(".:_"), _transportSigns = SearchValues.Create(Signs.Transports);

    readonly char[] _signs;
    readonly Region? _region;
    readonly int _start, _goal;
    readonly WalkGraph _unlockedPlan, _lockedPlan; // the steps that the hero can take with and without key and lever
    readonly List<int> _way;
    readonly int[] _things; // the blocks with something that a player wants
    readonly List<Finding> _findings = [];

    /// <param name="plan">A plan that can be finished.</param>
    public PlanJudge(Drawing plan, Region? region)
    {
        (_signs, _region) = (plan.AllSigns.ToArray(), region);
        (_start, _goal) = (Array.IndexOf(_signs, Signs.Arrival), Array.IndexOf(_signs, Signs.Portal));
        (_unlockedPlan, _lockedPlan) = (new(_signs), new(_signs, $"{Signs.Door}{Signs.Crack}"));
        _things = [.. Blocks(Signs.Things)];
        _way = FindWayToPortal();
        MeasureWay();
        MeasureTour();
        MeasureSights();
        MeasureContents();
        MeasureTransports();
    }

    public IReadOnlyList<Finding> Findings => _findings;

    void AddFinding(Limit limit, double value, int block = 0) => _findings.Add(new(limit, value, block));

    IEnumerable<int> Blocks(SearchValues<char> signs) => Enumerable.Range(0, Drawing.Blocks).Where(block => signs.Contains(_signs[block]));

    /// <summary>Returns the way to the portal for a player who prefers small detours to fights.</summary>
    List<int> FindWayToPortal()
    {
        var guarded = Blocks(Signs.Foes).Where(foe => _signs[foe] != Signs.Ambush).SelectMany(static foe => WalkGraph.SideSteps.Select(step => foe + step).Append(foe)).ToHashSet();
        int[] cost = new int[Drawing.Blocks], before = new int[Drawing.Blocks];
        Array.Fill(cost, WalkGraph.Unreachable);
        cost[_start] = 0;
        var frontier = new PriorityQueue<int, int>([(_start, 0)]);
        while (frontier.TryDequeue(out int block, out int spent) && block != _goal)
            if (spent == cost[block])
                foreach (int next in _lockedPlan[block])
                    if (spent + 1 + (guarded.Contains(next) ? FightDetour : 0) is var sum && sum < cost[next])
                    {
                        (cost[next], before[next]) = (sum, block);
                        frontier.Enqueue(next, sum);
                    }
        return cost[_goal] == WalkGraph.Unreachable ? _unlockedPlan.FindWay(_start, _goal) : WalkGraph.TraceWay(before, _start, _goal);
    }

    void MeasureWay()
    {
        var onWay = _way.ToHashSet();
        int fights = Blocks(Signs.Foes).Count(foe => _signs[foe] != Signs.Ambush && (onWay.Contains(foe) || Array.Exists(WalkGraph.SideSteps, step => onWay.Contains(foe + step))));
        int taps = fights; // and one for each stretch of the way that the player sees at once
        for (int at = 0; at < _way.Count - 1; taps++)
        {
            bool[] seen = VisibleFrom(_way[at]);
            int next = at + 1;
            while (next < _way.Count - 1 && !Signs.Transports.Contains(_signs[_way[next]]) && seen[_way[next + 1]] && WalkGraph.IsNear(_way[at], _way[next + 1], ScreenRadius))
                next++;
            at = next;
        }
        AddFinding(Limit.Way, _way.Count - 1);
        AddFinding(Limit.Taps, taps);
        AddFinding(Limit.Fights, fights);

        // Closes one spot of the way after another, and counts those with another way around them.
        var closedSpots = _way.Skip(8).SkipLast(8).Where(static (_, i) => i % 5 == 0).ToArray();
        int forks = closedSpots.Count(spot => _lockedPlan.StepsFrom(_start, BlocksClosedAround(spot, 3.6))[_goal] < _way.Count + OtherWayDetour);
        AddFinding(Limit.Forks, (double)forks / Math.Max(1, closedSpots.Length));
    }

    /// <summary>Measures the tour of a player who fetches everything.</summary>
    void MeasureTour()
    {
        int[] spots = [_start, .. _things.Where(thing => !(">^?D" + Signs.Transports).Contains(_signs[thing])), _goal];
        int[][] stepsFrom = [.. spots.Select(spot => _unlockedPlan.StepsFrom(spot))];
        int Steps(int from, int to) => stepsFrom[from][spots[to]];

        List<int> order = [0], left = [.. Enumerable.Range(1, spots.Length - 2)];
        while (left.Count > 0)
        {
            int next = left.MinBy(spot => Steps(order[^1], spot) - .3 * Steps(spot, spots.Length - 1)); // the nearest thing next, but those near the portal rather later
            order.Add(next);
            left.Remove(next);
        }
        order.Add(spots.Length - 1);
        for (int round = 0; round < 6; round++) // reverse parts of the tour where that makes it shorter
            for (int i = 1; i < order.Count - 2; i++)
                for (int j = i + 1; j < order.Count - 1; j++)
                    if (Steps(order[i - 1], order[j]) + Steps(order[i], order[j + 1]) < Steps(order[i - 1], order[i]) + Steps(order[j], order[j + 1]))
                        order.Reverse(i, j - i + 1);

        var (walked, tour, quiet, end) = (new HashSet<int>(), 0, 0, 0);
        foreach (var (from, to) in order.Zip(order.Skip(1)))
        {
            var leg = _unlockedPlan.FindWay(spots[from], spots[to]);
            walked.UnionWith(leg.Skip(1));
            tour += leg.Count - 1;
            if (leg.Count - 1 > quiet)
                (quiet, end) = (leg.Count - 1, spots[to]);
        }
        AddFinding(Limit.Tour, tour);
        AddFinding(Limit.Again, 1 - (double)walked.Count / Math.Max(1, tour));
        AddFinding(Limit.Quiet, quiet, end);
    }

    /// <summary>Measures what the hero sees on the way to the portal.</summary>
    void MeasureSights()
    {
        int[] goods = [.. _things.Where(thing => !"co+?^".Contains(_signs[thing]))];
        var early = new HashSet<int>();
        var teased = new HashSet<int>();
        for (int i = 0; i < _way.Count; i += 3)
        {
            bool[] seen = VisibleFrom(_way[i]);
            int[]? steps = null;
            foreach (int thing in goods)
                if (seen[thing] && WalkGraph.IsNear(thing, _way[i], ScreenRadius))
                {
                    if (i < 9)
                        early.Add(thing);
                    if ((steps ??= _lockedPlan.StepsFrom(_way[i]))[thing] >= ReturnDistance)
                        teased.Add(thing);
                }
        }
        AddFinding(Limit.Early, early.Count);
        AddFinding(Limit.Teased, teased.Count);

        var looks = _way.Where(static (_, i) => i % 10 == 0).Select(LookAround).ToArray();
        int same = looks.Zip(looks.Skip(1)).Count(static pair => pair.First.Keys.Union(pair.Second.Keys)
            .Sum(sign => Math.Min(3, Math.Abs(pair.First.GetValueOrDefault(sign) - pair.Second.GetValueOrDefault(sign)))) < 12);
        AddFinding(Limit.Alike, (double)same / Math.Max(1, looks.Length - 1));
    }

    Dictionary<char, int> LookAround(int at) => WalkGraph.BlocksWithin(at, LookRadius).Where(block => !Signs.Landings.Contains(_signs[block]))
        .CountBy(block => Signs.Walls.Contains(_signs[block]) ? '#' : Signs.Transports.Contains(_signs[block]) ? 'Q' : _signs[block]).ToDictionary();

    void MeasureContents()
    {
        int[] toNearest = WalkGraph.StepsFromNearest(_things.Append(_start), WalkGraph.SideSteps, block => !Signs.Walls.Contains(_signs[block]));
        int lonely = Enumerable.Range(0, Drawing.Blocks).Where(block => toNearest[block] < WalkGraph.Unreachable).MaxBy(block => toNearest[block]);
        AddFinding(Limit.Empty, toNearest[lonely], lonely);
        AddFinding(Limit.Foes, Blocks(Signs.Foes).Count());

        int[] side = new int[Drawing.Blocks]; // for each block the side of the largest bare square that ends there
        foreach (int block in Blocks(_bareFloor))
            side[block] = 1 + Math.Min(side[block - 1], Math.Min(side[block - Drawing.Size], side[block - Drawing.Size - 1]));
        int bare = Array.IndexOf(side, side.Max());
        AddFinding(Limit.Bare, side[bare], bare - side[bare] / 2 * (Drawing.Size + 1));
        var (depth, neck) = FindDeepestAlley();
        AddFinding(Limit.Blind, depth, neck);
        if (_region is null)
            return;
        AddFinding(Limit.Gilded, _signs.Count('g'));
        AddFinding(Limit.Own, Math.Min(1, _region.TypicalSigns.Min(known => _signs.Count(known.Signs.Contains) / (double)known.Count)));
    }

    /// <summary>Finds the deepest blind alley: closes one spot after another, and measures the part that this cuts off.</summary>
    (int Depth, int Neck) FindDeepestAlley()
    {
        int[] all = _lockedPlan.StepsFrom(_start);
        int[] floor = [.. Enumerable.Range(0, Drawing.Blocks).Where(block => all[block] < WalkGraph.Unreachable && !Signs.Solid.Contains(_signs[block]))];
        var deepest = (Depth: 0, Neck: 0);
        for (int i = 0; i < floor.Length; i += 13)
        {
            bool[] closed = BlocksClosedAround(floor[i], 2.3);
            if (closed[_start])
                continue;
            int[] steps = _lockedPlan.StepsFrom(_start, closed);
            int[] cutOff = [.. floor.Where(block => steps[block] == WalkGraph.Unreachable && !closed[block])];
            if (cutOff.Length == 0 || cutOff.Length >= floor.Length / 2)
                continue;
            int[] within = _lockedPlan.StepsFrom(floor[i]);
            int depth = cutOff.Max(block => within[block] == WalkGraph.Unreachable ? 0 : within[block]);
            if (depth > deepest.Depth)
                deepest = (depth, floor[i]);
        }
        return deepest;
    }

    /// <summary>Measures whether the hero sees where transports lead and how to get back, and reaches the portal without them.</summary>
    void MeasureTransports()
    {
        int[] boards = [.. Blocks(_transportSigns)];
        int[] astray = [.. boards.Where(board => !VisibleFrom(board)[_unlockedPlan[board][0]] || !boards.Any(back => back != board && WalkGraph.StepsBetween(back, _unlockedPlan[board][0]) <= 3))];
        AddFinding(Limit.Lost, astray.Length, astray.FirstOrDefault());
        int[] afoot = new WalkGraph([.. _signs.Select(static sign => Signs.Transports.Contains(sign) ? '#' : sign)], $"{Signs.Door}{Signs.Crack}").StepsFrom(_start);
        AddFinding(Limit.Afoot, afoot[_goal] < WalkGraph.Unreachable ? 1 : 0);
    }

    static bool[] BlocksClosedAround(int middle, double blocks)
    {
        bool[] closed = new bool[Drawing.Blocks];
        foreach (int block in WalkGraph.BlocksWithin(middle, blocks))
            closed[block] = true;
        return closed;
    }

    /// <summary>Returns which blocks the hero sees from a block in the dark, by the game's rule: over low walls, not through high ones.</summary>
    bool[] VisibleFrom(int at)
    {
        int[] steps = WalkGraph.StepsFromNearest([at], WalkGraph.SideSteps, block => !Signs.ViewBlockers.Contains(_signs[block]), SightSteps);
        bool[] seen = new bool[Drawing.Blocks];
        for (int block = 0; block < Drawing.Blocks; block++)
            if (steps[block] < WalkGraph.Unreachable)
            {
                seen[block] = true;
                foreach (int step in WalkGraph.NeighbourSteps)
                    seen[block + step] = true;
            }
        return seen;
    }
}
