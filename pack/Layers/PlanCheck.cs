namespace Gloamhold.Pack;

/// <summary>Walks a floor plan by the game's rules and says what would break them or leave the hero stuck.</summary>
sealed class PlanCheck(Drawing plan)
{
    const string Once = "K!BD"; // the game keeps one key, and a second lever would close what the first has opened

    /// <summary>Where the hero gets before he has a key or has pulled the lever.</summary>
    public HashSet<int> Open { get; } = [];

    /// <summary>What is wrong, with the block where it shows.</summary>
    public IEnumerable<(int Block, string What)> Layer()
    {
        var faults = Count(Signs.Arrival, 1, 1).Concat(Count(Signs.Portal, 1, 1)).Concat(Once.SelectMany(sign => Count(sign, 0, 1)))
            .Concat((Signs.Targets + Signs.LaterArrivals).SelectMany(sign => Count(sign, 0, 1)))
            .Concat(Signs.Transports.Where((sign, i) => plan.Find(sign).Any() && !plan.Find(Signs.Targets[i]).Any()).Select(sign => (plan.Find(sign).First(), $"the transport {sign} leads nowhere"))).ToList();
        if (faults.Count > 0)
            return faults;

        int arrival = plan.Find(Signs.Arrival).First(), portal = plan.Find(Signs.Portal).First();
        Open.UnionWith(Walk(arrival, static sign => sign is not (Signs.Door or Signs.Crack)));
        var noDoor = Walk(arrival, static sign => sign != Signs.Door);
        var noCrack = Walk(arrival, static sign => sign != Signs.Crack);
        bool hasKey = plan.Find(Signs.KeyBearer).Any(Open.Contains), hasLever = plan.Find(Signs.Lever).Any(Open.Contains);
        if (plan.Find(Signs.Door).Any() && !hasKey && !(hasLever && plan.Find(Signs.KeyBearer).Any(noDoor.Contains)))
            faults.Add((plan.Find(Signs.Door).First(), "its key is out of reach"));
        if (plan.Find(Signs.Crack).Any() && !hasLever && !(hasKey && plan.Find(Signs.Lever).Any(noCrack.Contains)))
            faults.Add((plan.Find(Signs.Crack).First(), "its lever is out of reach"));
        var all = Walk(arrival, static _ => true);
        if (!all.Contains(portal))
            faults.Add((portal, "the portal is out of reach"));
        if (Enumerable.Range(0, Drawing.Blocks).FirstOrDefault(block => !IsWall(block) && !all.Contains(block)) is > 0 and int lost)
            faults.Add((lost, $"{plan[lost]} is out of reach"));

        // Once all floor that falls has fallen, every other floor must still lead to the portal.
        var home = Return(portal);
        if (all.Where(block => plan[block] != Signs.Falling && !IsSolid(block) && !home.Contains(block)).Order().FirstOrDefault() is > 0 and int stuck)
            faults.Add((stuck, "nobody gets away from here once the floor has fallen"));
        return faults;
    }

    /// <summary>The same for a race, which only has floor, packets and tools.</summary>
    public IEnumerable<(int Block, string What)> Race()
    {
        var faults = Count(Signs.Arrival, 1, 1).Concat(Count(Signs.Packet, 1, Drawing.Blocks)).Concat(Count('.', 1, Drawing.Blocks)).ToList();
        if (faults.Count > 0)
            return faults;
        Open.UnionWith(Walk(plan.Find(Signs.Arrival).First(), static sign => sign != Signs.Falling));
        return Enumerable.Range(0, Drawing.Blocks).Where(block => !IsWall(block) && plan[block] != Signs.Falling && !Open.Contains(block))
            .Take(1).Select(block => (block, $"{plan[block]} is out of reach"));
    }

    IEnumerable<(int Block, string What)> Count(char sign, int least, int most)
    {
        int[] found = [.. plan.Find(sign)];
        if (found.Length < least || found.Length > most)
            yield return (found.LastOrDefault(), $"has {found.Length} of {sign} instead of {(found.Length < least ? least : most)}");
    }

    bool IsWall(int block) => Signs.Walls.Contains(plan[block]);

    bool IsSolid(int block) => Signs.Solid.Contains(plan[block]);

    /// <summary>Everything that can be reached from a block, with all monsters beaten.</summary>
    HashSet<int> Walk(int start, Func<char, bool> enters) => Spread(start, block => Next(block).Where(next => enters(plan[next])));

    /// <summary>All firm floor from which a block can be reached.</summary>
    HashSet<int> Return(int goal)
    {
        var before = Enumerable.Range(0, Drawing.Blocks).Where(block => !IsWall(block) && plan[block] != Signs.Falling)
            .SelectMany(block => Next(block).Select(next => (next, block))).ToLookup(static way => way.next, static way => way.block);
        return Spread(goal, block => before[block]);
    }

    IEnumerable<int> Next(int block) =>
        IsSolid(block) ? []
        : Signs.Transports.IndexOf(plan[block]) is >= 0 and int k ? plan.Find(Signs.Targets[k])
        : new[] { block - Drawing.Size, block + Drawing.Size, block - 1, block + 1 }.Where(next => !IsWall(next));

    static HashSet<int> Spread(int start, Func<int, IEnumerable<int>> next)
    {
        HashSet<int> seen = [start];
        var edge = new Queue<int>(seen);
        while (edge.TryDequeue(out int block))
            foreach (int other in next(block))
                if (seen.Add(other))
                    edge.Enqueue(other);
        return seen;
    }
}
