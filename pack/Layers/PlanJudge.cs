using System.Buffers;

namespace Gloamhold.Pack;

/// <summary>Walks a floor plan as players do, and measures what makes it good or dull. See docs/layers.md.</summary>
sealed class PlanJudge
{
    const double Screen = 7, Look = 5; // blocks around the hero: on the screen, however the plan is turned; near enough to catch the eye
    const int Eyes = 8; // steps that the hero sees ahead in the dark
    const int Dodge = 5, Detour = 20; // extra steps that a player accepts to avoid a fight, and to take another way
    const int Later = 18; // steps; a player has to come back for what is farther away

    static readonly SearchValues<char> _plain = SearchValues.Create(".:_"), _boards = SearchValues.Create(Signs.Transports);

    readonly char[] _signs;
    readonly Region? _region;
    readonly int _start, _goal;
    readonly Net _free, _shut; // the plan with and without key and lever
    readonly List<int> _way;
    readonly int[] _things; // the blocks with something that a player wants
    readonly List<Finding> _findings = [];

    /// <param name="plan">A plan that can be finished.</param>
    /// <param name="region">The region of the plan, or null if it is unknown.</param>
    public PlanJudge(Drawing plan, Region? region)
    {
        (_signs, _region) = (plan.All.ToArray(), region);
        (_start, _goal) = (Array.IndexOf(_signs, Signs.Arrival), Array.IndexOf(_signs, Signs.Portal));
        (_free, _shut) = (new(_signs), new(_signs, $"{Signs.Door}{Signs.Crack}"));
        _things = [.. Blocks(Signs.Things)];
        _way = Direct();
        Walk();
        Fetch();
        Watch();
        Furniture();
        Transports();
    }

    public IReadOnlyList<Finding> Findings => _findings;

    void Note(Limit limit, double value, int block = 0) => _findings.Add(new(limit, value, block));

    IEnumerable<int> Blocks(SearchValues<char> signs) => Enumerable.Range(0, Drawing.Blocks).Where(block => signs.Contains(_signs[block]));

    /// <summary>Returns the way to the portal for a player who prefers small detours to fights.</summary>
    List<int> Direct()
    {
        var guarded = Blocks(Signs.Foes).Where(foe => _signs[foe] != Signs.Ambush).SelectMany(static foe => Net.Beside.Select(step => foe + step).Append(foe)).ToHashSet();
        int[] cost = new int[Drawing.Blocks], before = new int[Drawing.Blocks];
        Array.Fill(cost, Net.Never);
        cost[_start] = 0;
        var edge = new PriorityQueue<int, int>([(_start, 0)]);
        while (edge.TryDequeue(out int block, out int spent) && block != _goal)
            if (spent == cost[block])
                foreach (int next in _shut[block])
                    if (spent + 1 + (guarded.Contains(next) ? Dodge : 0) is var sum && sum < cost[next])
                    {
                        (cost[next], before[next]) = (sum, block);
                        edge.Enqueue(next, sum);
                    }
        return cost[_goal] == Net.Never ? _free.Way(_start, _goal) : Net.Trace(before, _start, _goal);
    }

    void Walk()
    {
        var on = _way.ToHashSet();
        int fights = Blocks(Signs.Foes).Count(foe => _signs[foe] != Signs.Ambush && (on.Contains(foe) || Array.Exists(Net.Beside, step => on.Contains(foe + step))));
        int taps = fights;
        for (int at = 0; at < _way.Count - 1; taps++)
        {
            bool[] seen = Sees(_way[at]);
            int next = at + 1;
            while (next < _way.Count - 1 && !Signs.Transports.Contains(_signs[_way[next]]) && seen[_way[next + 1]] && Net.IsNear(_way[at], _way[next + 1], Screen))
                next++;
            at = next;
        }
        Note(Limit.Way, _way.Count - 1);
        Note(Limit.Taps, taps);
        Note(Limit.Fights, fights);

        var marks = _way.Skip(8).SkipLast(8).Where(static (_, i) => i % 5 == 0).ToArray();
        int forks = marks.Count(mark => _shut.From(_start, Closed(mark, 3.6))[_goal] < _way.Count + Detour);
        Note(Limit.Forks, (double)forks / Math.Max(1, marks.Length));
    }

    /// <summary>Measures the tour of a player who fetches everything.</summary>
    void Fetch()
    {
        int[] spots = [_start, .. _things.Where(thing => !(">^?D" + Signs.Transports).Contains(_signs[thing])), _goal];
        int[][] far = [.. spots.Select(spot => _free.From(spot))];
        int Steps(int from, int to) => far[from][spots[to]];

        List<int> order = [0], left = [.. Enumerable.Range(1, spots.Length - 2)];
        while (left.Count > 0)
        {
            int next = left.MinBy(spot => Steps(order[^1], spot) - .3 * Steps(spot, spots.Length - 1));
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
            var leg = _free.Way(spots[from], spots[to]);
            walked.UnionWith(leg.Skip(1));
            tour += leg.Count - 1;
            if (leg.Count - 1 > quiet)
                (quiet, end) = (leg.Count - 1, spots[to]);
        }
        Note(Limit.Tour, tour);
        Note(Limit.Again, 1 - (double)walked.Count / Math.Max(1, tour));
        Note(Limit.Quiet, quiet, end);
    }

    /// <summary>Measures what the hero sees on the way to the portal.</summary>
    void Watch()
    {
        int[] goods = [.. _things.Where(thing => !"co+?^".Contains(_signs[thing]))];
        var early = new HashSet<int>();
        var teased = new HashSet<int>();
        for (int i = 0; i < _way.Count; i += 3)
        {
            bool[] seen = Sees(_way[i]);
            int[]? steps = null;
            foreach (int thing in goods)
                if (seen[thing] && Net.IsNear(thing, _way[i], Screen))
                {
                    if (i < 9)
                        early.Add(thing);
                    if ((steps ??= _shut.From(_way[i]))[thing] >= Later)
                        teased.Add(thing);
                }
        }
        Note(Limit.Early, early.Count);
        Note(Limit.Teased, teased.Count);

        var looks = _way.Where(static (_, i) => i % 10 == 0).Select(LookAround).ToArray();
        int same = looks.Zip(looks.Skip(1)).Count(static pair => pair.First.Keys.Union(pair.Second.Keys)
            .Sum(sign => Math.Min(3, Math.Abs(pair.First.GetValueOrDefault(sign) - pair.Second.GetValueOrDefault(sign)))) < 12);
        Note(Limit.Alike, (double)same / Math.Max(1, looks.Length - 1));
    }

    Dictionary<char, int> LookAround(int at) => Net.Disc(at, Look).Where(block => !Signs.Landings.Contains(_signs[block]))
        .CountBy(block => Signs.Walls.Contains(_signs[block]) ? '#' : Signs.Transports.Contains(_signs[block]) ? 'Q' : _signs[block]).ToDictionary();

    void Furniture()
    {
        int[] far = Net.Spread(_things.Append(_start), Net.Beside, block => !Signs.Walls.Contains(_signs[block]));
        int lonely = Enumerable.Range(0, Drawing.Blocks).Where(block => far[block] < Net.Never).MaxBy(block => far[block]);
        Note(Limit.Empty, far[lonely], lonely);
        Note(Limit.Foes, Blocks(Signs.Foes).Count());

        int[] side = new int[Drawing.Blocks]; // for each block the side of the largest bare square that ends there
        foreach (int block in Blocks(_plain))
            side[block] = 1 + Math.Min(side[block - 1], Math.Min(side[block - Drawing.Size], side[block - Drawing.Size - 1]));
        int bare = Array.IndexOf(side, side.Max());
        Note(Limit.Bare, side[bare], bare - side[bare] / 2 * (Drawing.Size + 1));
        var (depth, neck) = Alley();
        Note(Limit.Blind, depth, neck);
        if (_region is null)
            return;
        Note(Limit.Gilded, _signs.Count('g'));
        Note(Limit.Own, Math.Min(1, _region.Known.Min(known => _signs.Count(known.Signs.Contains) / (double)known.Count)));
    }

    /// <summary>Finds the deepest blind alley: closes one spot after another, and measures the part that this cuts off.</summary>
    (int Depth, int Neck) Alley()
    {
        int[] all = _shut.From(_start);
        int[] floor = [.. Enumerable.Range(0, Drawing.Blocks).Where(block => all[block] < Net.Never && !Signs.Solid.Contains(_signs[block]))];
        var deepest = (Depth: 0, Neck: 0);
        for (int i = 0; i < floor.Length; i += 13)
        {
            bool[] closed = Closed(floor[i], 2.3);
            if (closed[_start])
                continue;
            int[] steps = _shut.From(_start, closed);
            int[] off = [.. floor.Where(block => steps[block] == Net.Never && !closed[block])];
            if (off.Length == 0 || off.Length >= floor.Length / 2)
                continue;
            int[] within = _shut.From(floor[i]);
            int depth = off.Max(block => within[block] == Net.Never ? 0 : within[block]);
            if (depth > deepest.Depth)
                deepest = (depth, floor[i]);
        }
        return deepest;
    }

    /// <summary>Measures whether the hero sees where transports lead and how to get back, and reaches the portal without them.</summary>
    void Transports()
    {
        int[] boards = [.. Blocks(_boards)];
        int[] astray = [.. boards.Where(board => !Sees(board)[_free[board][0]] || !boards.Any(back => back != board && Net.Apart(back, _free[board][0]) <= 3))];
        Note(Limit.Lost, astray.Length, astray.FirstOrDefault());
        int[] afoot = new Net([.. _signs.Select(static sign => Signs.Transports.Contains(sign) ? '#' : sign)], $"{Signs.Door}{Signs.Crack}").From(_start);
        Note(Limit.Afoot, afoot[_goal] < Net.Never ? 1 : 0);
    }

    static bool[] Closed(int middle, double blocks)
    {
        bool[] closed = new bool[Drawing.Blocks];
        foreach (int block in Net.Disc(middle, blocks))
            closed[block] = true;
        return closed;
    }

    /// <summary>Returns which blocks the hero sees from a block in the dark, by the game's rule: over low walls, not through high ones.</summary>
    bool[] Sees(int at)
    {
        int[] steps = Net.Spread([at], Net.Beside, block => !Signs.Screens.Contains(_signs[block]), Eyes);
        bool[] seen = new bool[Drawing.Blocks];
        for (int block = 0; block < Drawing.Blocks; block++)
            if (steps[block] < Net.Never)
            {
                seen[block] = true;
                foreach (int step in Net.Around)
                    seen[block + step] = true;
            }
        return seen;
    }
}
