namespace Gloamhold.Pack;

/// <summary>Checks a floor plan for what would break the game's rules or leave the hero stuck.</summary>
sealed class PlanCheck(Drawing plan)
{
    const string Once = "K!BD"; // signs that a plan has at most once: the game keeps one key, and a second lever would close what the first has opened

    int[] _open = [];

    /// <summary>True if the hero can reach a block without a key and without pulling the lever.</summary>
    public bool IsOpen(int block) => _open.Length > 0 && _open[block] < Net.Never;

    /// <summary>Returns what is wrong with a layer's plan, each with its block, or 0.</summary>
    public IEnumerable<(int Block, string What)> Layer()
    {
        var faults = Count(Signs.Arrival, 1, 1).Concat(Count(Signs.Portal, 1, 1)).Concat(Once.SelectMany(sign => Count(sign, 0, 1)))
            .Concat((Signs.Targets + Signs.LaterArrivals).SelectMany(sign => Count(sign, 0, 1)))
            .Concat(Signs.Transports.Where((sign, i) => plan.Find(sign).Any() && !plan.Find(Signs.Targets[i]).Any()).Select(sign => (plan.Find(sign).First(), $"the transport {sign} leads nowhere"))).ToList();
        if (faults.Count > 0)
            return faults;

        int portal = plan.Find(Signs.Portal).First();
        _open = Walk($"{Signs.Door}{Signs.Crack}");
        int[] noDoor = Walk($"{Signs.Door}"), noCrack = Walk($"{Signs.Crack}"), all = Walk("");
        bool hasKey = Finds(_open, Signs.KeyBearer), hasLever = Finds(_open, Signs.Lever);
        if (plan.Find(Signs.Door).Any() && !hasKey && !(hasLever && Finds(noDoor, Signs.KeyBearer)))
            faults.Add((plan.Find(Signs.Door).First(), "its key is out of reach"));
        if (plan.Find(Signs.Crack).Any() && !hasLever && !(hasKey && Finds(noCrack, Signs.Lever)))
            faults.Add((plan.Find(Signs.Crack).First(), "its lever is out of reach"));
        if (all[portal] == Net.Never)
            faults.Add((portal, "the portal is out of reach"));
        if (Floor().FirstOrDefault(block => all[block] == Net.Never) is > 0 and int lost)
            faults.Add((lost, $"{plan[lost]} is out of reach"));

        // Once all floor that falls has fallen, every other floor must still lead to the portal.
        var home = Return(portal);
        if (Floor().FirstOrDefault(block => all[block] < Net.Never && plan[block] != Signs.Falling && !Signs.Solid.Contains(plan[block]) && !home.Contains(block)) is > 0 and int stuck)
            faults.Add((stuck, "nobody gets away from here once the floor has fallen"));
        return faults;
    }

    /// <summary>Returns what is wrong with a race's plan, which only has floor, packets and tools such as speed.</summary>
    public IEnumerable<(int Block, string What)> Race()
    {
        var faults = Count(Signs.Arrival, 1, 1).Concat(Count(Signs.Packet, 1, Drawing.Blocks)).Concat(Count('.', 1, Drawing.Blocks)).ToList();
        if (faults.Count > 0)
            return faults;
        _open = Walk($"{Signs.Falling}");
        return Floor().Where(block => plan[block] != Signs.Falling && !IsOpen(block)).Take(1).Select(block => (block, $"{plan[block]} is out of reach"));
    }

    IEnumerable<(int Block, string What)> Count(char sign, int least, int most)
    {
        int[] found = [.. plan.Find(sign)];
        if (found.Length < least || found.Length > most)
            yield return (found.LastOrDefault(), $"has {found.Length} of {sign} instead of {(found.Length < least ? least : most)}");
    }

    IEnumerable<int> Floor() => Enumerable.Range(0, Drawing.Blocks).Where(block => !Signs.Walls.Contains(plan[block]));

    /// <summary>Returns the number of steps from the arrival to each block, as if all monsters were beaten.</summary>
    int[] Walk(string shut) => new Net(plan.All, shut).From(plan.Find(Signs.Arrival).First());

    bool Finds(int[] steps, char sign) => plan.Find(sign).Any(block => steps[block] < Net.Never);

    /// <summary>Returns all blocks from which the hero can reach the goal over floor that does not fall.</summary>
    HashSet<int> Return(int goal)
    {
        var net = new Net(plan.All);
        var before = Floor().Where(block => plan[block] != Signs.Falling).SelectMany(block => net[block].Select(next => (next, block))).ToLookup(static way => way.next, static way => way.block);
        HashSet<int> seen = [goal];
        var edge = new Queue<int>(seen);
        while (edge.TryDequeue(out int block))
            foreach (int other in before[block])
                if (seen.Add(other))
                    edge.Enqueue(other);
        return seen;
    }
}
