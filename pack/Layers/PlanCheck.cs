namespace Gloamhold.Pack;

/// <summary>Checks a floor plan for what would break the game's rules or leave the hero stuck.</summary>
sealed class PlanCheck(Drawing plan)
{
    const string UniqueSigns = "K!BD"; // signs that a plan has at most once: the game keeps one key, and a second lever would close what the first has opened

    int[] _openSteps = [];

    /// <summary>True if the hero can reach a block without a key and without pulling the lever.</summary>
    public bool IsOpen(int block) => _openSteps.Length > 0 && _openSteps[block] < WalkGraph.Unreachable;

    /// <summary>Returns the faults of a layer's plan, each with its block, or 0 for the whole plan.</summary>
    public IEnumerable<(int Block, string What)> CheckLayer()
    {
        var faults = CheckCount(Signs.Arrival, 1, 1).Concat(CheckCount(Signs.Portal, 1, 1)).Concat(UniqueSigns.SelectMany(sign => CheckCount(sign, 0, 1)))
            .Concat((Signs.Targets + Signs.LaterArrivals).SelectMany(sign => CheckCount(sign, 0, 1)))
            .Concat(Signs.Transports.Where((sign, i) => plan.Find(sign).Any() && !plan.Find(Signs.Targets[i]).Any()).Select(sign => (plan.Find(sign).First(), $"the transport {sign} leads nowhere"))).ToList();
        if (faults.Count > 0)
            return faults;

        int portal = plan.Find(Signs.Portal).First();
        _openSteps = StepsFromArrival($"{Signs.Door}{Signs.Crack}");
        int[] noDoor = StepsFromArrival($"{Signs.Door}"), noCrack = StepsFromArrival($"{Signs.Crack}"), all = StepsFromArrival("");
        bool hasKey = CanReach(_openSteps, Signs.KeyBearer), hasLever = CanReach(_openSteps, Signs.Lever);
        if (plan.Find(Signs.Door).Any() && !hasKey && !(hasLever && CanReach(noDoor, Signs.KeyBearer)))
            faults.Add((plan.Find(Signs.Door).First(), "its key is out of reach"));
        if (plan.Find(Signs.Crack).Any() && !hasLever && !(hasKey && CanReach(noCrack, Signs.Lever)))
            faults.Add((plan.Find(Signs.Crack).First(), "its lever is out of reach"));
        if (all[portal] == WalkGraph.Unreachable)
            faults.Add((portal, "the portal is out of reach"));
        if (FloorBlocks().FirstOrDefault(block => all[block] == WalkGraph.Unreachable) is > 0 and int lost)
            faults.Add((lost, $"{plan[lost]} is out of reach"));

        // Once all floor that falls has fallen, every other floor must still lead to the portal.
        var leadsToPortal = BlocksLeadingTo(portal);
        if (FloorBlocks().FirstOrDefault(block => all[block] < WalkGraph.Unreachable && plan[block] != Signs.Falling && !Signs.Solid.Contains(plan[block]) && !leadsToPortal.Contains(block)) is > 0 and int stuck)
            faults.Add((stuck, "nobody gets away from here once the floor has fallen"));
        return faults;
    }

    /// <summary>Returns the faults of a race's plan, which only has floor, packets and tools such as speed.</summary>
    public IEnumerable<(int Block, string What)> CheckRace()
    {
        var faults = CheckCount(Signs.Arrival, 1, 1).Concat(CheckCount(Signs.Packet, 1, Drawing.Blocks)).Concat(CheckCount('.', 1, Drawing.Blocks)).ToList();
        if (faults.Count > 0)
            return faults;
        _openSteps = StepsFromArrival($"{Signs.Falling}");
        return FloorBlocks().Where(block => plan[block] != Signs.Falling && !IsOpen(block)).Take(1).Select(block => (block, $"{plan[block]} is out of reach"));
    }

    IEnumerable<(int Block, string What)> CheckCount(char sign, int least, int most)
    {
        int[] found = [.. plan.Find(sign)];
        if (found.Length < least || found.Length > most)
            yield return (found.LastOrDefault(), $"has {found.Length} of {sign} instead of {(found.Length < least ? least : most)}");
    }

    IEnumerable<int> FloorBlocks() => Enumerable.Range(0, Drawing.Blocks).Where(block => !Signs.Walls.Contains(plan[block]));

    /// <summary>Returns the number of steps from the arrival to each block, as if all monsters were beaten.</summary>
    int[] StepsFromArrival(string shut) => new WalkGraph(plan.AllSigns, shut).StepsFrom(plan.Find(Signs.Arrival).First());

    bool CanReach(int[] steps, char sign) => plan.Find(sign).Any(block => steps[block] < WalkGraph.Unreachable);

    /// <summary>Returns all blocks from which the hero can reach the goal over floor that does not fall.</summary>
    HashSet<int> BlocksLeadingTo(int goal)
    {
        var graph = new WalkGraph(plan.AllSigns);
        var before = FloorBlocks().Where(block => plan[block] != Signs.Falling).SelectMany(block => graph[block].Select(next => (next, block))).ToLookup(static way => way.next, static way => way.block);
        HashSet<int> seen = [goal];
        var frontier = new Queue<int>(seen);
        while (frontier.TryDequeue(out int block))
            foreach (int other in before[block])
                if (seen.Add(other))
                    frontier.Enqueue(other);
        return seen;
    }
}
