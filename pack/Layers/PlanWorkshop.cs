/*
 * Runs the plan commands and turns their outcome into exit codes: 0 for success, 1 when plans are
 * unsound or none could be kept, 2 for wrong input or a plan that gives no table. Judge reads
 * existing plans, while Draw makes many from seeds, filters them and picks a varied few; both hand
 * their plans to Report, which prints a line for each, has PlanPicture paint them and decides the
 * exit code. PrintTable stands apart and checks a single file without Report.
 */
using System.Diagnostics;

namespace Gloamhold.Pack;

/// <summary>The designer's commands, which judge floor plans, draw new ones, and turn one into a table. See docs/layers.md.</summary>
static class PlanWorkshop
{
    public const string Usage = """
               dotnet run --project pack -- judge [REGION | FILES]
        measures floor plans and says what is wrong with them.
               dotnet run --project pack -- draw REGION [COUNT | seed SEED]
        draws so many floor plans and keeps the six best, or draws one.
        """;

    /// <summary>
    /// These paths are relative, so the commands must run in the folder that holds assets and
    /// build.
    /// </summary>
    const string PlansFolder = "assets/layers/regions", DrawnFolder = "build/plans", FontFile = "assets/node_modules/@expo-google-fonts/fira-sans/700Bold/FiraSans_700Bold.ttf";
    const int KeptPlans = 6, DefaultTries = 2000;
    const double LikenessPenalty = 20; // for a plan that looks like a better one; counts below a difference of .17

    /// <summary>Measures the plans of all regions, of some regions, or in some files, and prints the results.</summary>
    public static int Judge(string[] what)
    {
        // Arguments count as files only if all of them exist; otherwise they are region names, and
        // a word that matches no region is reported only when nothing else matches. The length is
        // tested first because All is true for an empty array.
        string[] files = what.Length > 0 && what.All(File.Exists) ? what
            : [.. Region.All.Where(region => what.Length == 0 || what.Contains(region.Name)).SelectMany(static region => Directory.GetFiles($"{PlansFolder}/{region.Name}", "*.txt").Order())];
        if (files.Length == 0)
            return PrintError($"There is neither a region nor a file {string.Join(' ', what)}.");
        // AsOrdered keeps the order of the files although they are read in parallel.
        return Report([.. files.AsParallel().AsOrdered().Select(JudgedPlan.Read)], $"{DrawnFolder}/judged.png");
    }

    /// <summary>Prints a plan as the table that the game reads, or its faults. The running game calls this to show a new drawing.</summary>
    public static int PrintTable(string file)
    {
        try
        {
            var plan = new Drawing(File.ReadAllText(file));
            var check = new PlanCheck(plan);
            string[] faults = [.. check.CheckLayer().Select(fault => $"{file}({(fault.Block > 0 ? plan.LineOf(fault.Block) : 0)}): {fault.What}")];
            if (faults.Length > 0)
                return PrintError(string.Join('\n', faults));
            // Reached only without faults, so standard output gets either the table or nothing
            // from here; faults go to the error stream.
            Console.Write(plan.ToTable(check.IsOpen));
            return 0;
        }
        catch (Exception fault) when (fault is FormatException or IOException or UnauthorizedAccessException)
        {
            return PrintError($"{file}: {fault.Message}");
        }
    }

    /// <summary>Draws plans from a region's recipe, and writes the best ones to files.</summary>
    public static int Draw(string name, string[] how)
    {
        if (Array.Find(Region.All, region => region.Name == name) is not { } region)
            return PrintError($"There is no region {name}. There are {string.Join(", ", Region.All.Select(static region => region.Name))}.");
        int first = 0, count = DefaultTries;
        // Accepts nothing, one count of at least 1, or the word seed and a number. Two arguments
        // get past this only in the seed form, which is why a length of 2 means a single seed
        // below.
        if (how is ["seed", var seed] ? !int.TryParse(seed, out first) : how.Length > 0 && (how.Length > 1 || !int.TryParse(how[0], out count) || count < 1))
            return PrintError(Usage);
        if (how.Length == 2)
            count = 1;

        var watch = Stopwatch.StartNew();
        // Seeds run from first upwards, 0 to 1999 by default. Each seed becomes the file's name,
        // so it can be passed to the seed form later.
        var tried = Enumerable.Range(first, count).AsParallel().AsOrdered().Select(seed => Sketch.Draw(region, seed) is { } text ? new JudgedPlan($"{DrawnFolder}/{name}/{seed}.txt", text, region) : null).ToArray();
        var sound = tried.OfType<JudgedPlan>().Where(static plan => plan.Faults.Length == 0).ToList();
        Console.WriteLine($"{count} drawn in {watch.Elapsed.TotalSeconds:0.0} s: {tried.Count(static plan => plan is null)} had rooms that allow no story, {tried.OfType<JudgedPlan>().Count() - sound.Count} can't be finished, "
            + $"{sound.Count(static plan => plan.Penalty > 0)} miss a limit, {sound.Count(static plan => plan.Penalty == 0)} are good.");
        // A single seed is still reported, so that its faults can be seen, but its plan is not
        // written to a file.
        if (sound.Count == 0)
            return how.Length == 2 && tried[0] is { } only ? Report([only], $"{DrawnFolder}/{name}.png") : 1;

        // With six plans free of penalty, the others must go, or the penalty for likeness could
        // let one of them win. With fewer, they stay to fill the places.
        if (sound.Count(static plan => plan.Penalty == 0) >= KeptPlans)
            sound.RemoveAll(static plan => plan.Penalty > 0);
        var best = new List<JudgedPlan>();
        while (sound.Count > 0 && best.Count < KeptPlans)
        {
            // The first pick has nothing to resemble, so the lowest penalty wins. Later ones pay
            // for each chosen plan they are close to: a difference of .07 adds 20 * (.17 - .07) =
            // 2. The sums change with each pick, so sorting once would not do.
            best.Add(sound.MinBy(plan => plan.Penalty + best.Sum(other => LikenessPenalty * Math.Max(0, .17 - plan.FloorGrid.DifferenceTo(other.FloorGrid))))!);
            sound.Remove(best[^1]);
        }
        Directory.CreateDirectory($"{DrawnFolder}/{name}");
        foreach (var plan in best)
            File.WriteAllText(plan.File, plan.Text);
        return Report(best, $"{DrawnFolder}/{name}.png");
    }

    /// <summary>
    /// Needs at least one plan, as Max throws on an empty list.
    /// </summary>
    static int Report(IReadOnlyList<JudgedPlan> plans, string picture)
    {
        int wide = plans.Max(static plan => plan.Name.Length);
        // Each heading takes eight characters, as does each value with its blank or exclamation
        // mark below, so the columns line up.
        if (plans.FirstOrDefault(static plan => plan.Findings.Count > 0) is { } measured)
            Console.WriteLine(new string(' ', wide) + string.Concat(measured.Findings.Select(static finding => $"{finding.Limit.Name,7} ")));
        foreach (var plan in plans)
        {
            var faults = plan.Faults.ToList();
            foreach (var finding in plan.Findings)
                if (finding.Fault is { } fault)
                    faults.Add(finding.Block > 0 ? $"{plan.DescribePlace(finding.Block)}: {fault}" : fault);
            // Only sound plans of the same region are compared. The remark is printed but does not
            // change the exit code.
            if (plans.FirstOrDefault(other => other != plan && other.Region == plan.Region && plan.IsSound && other.IsSound && plan.FloorGrid.DifferenceTo(other.FloorGrid) < FloorGrid.MinDifference) is { } twin)
                faults.Add($"looks much like {twin.Name}");
            Console.WriteLine(plan.Name.PadRight(wide) + string.Concat(plan.Findings.Select(static finding => $"{finding.Limit.Format(finding.Value),7}{(finding.Fault is null ? ' ' : '!')}"))
                + (faults.Count == 0 ? " good" : " " + string.Join("; ", faults)));
        }
        // A plan whose text gave no drawing has its line above but is left out of the picture.
        PlanPicture.Save(picture, [.. plans.Where(static plan => plan.Plan is not null).Select(static plan => (plan.Name, plan.Plan!, plan.FaultyBlocks))], FontFile);
        Console.WriteLine($"{picture} shows them; a red ring is where something is wrong.");
        return plans.All(static plan => plan.IsSound) ? 0 : 1;
    }

    /// <summary>
    /// Returns the exit code so that callers can print and leave in one statement.
    /// </summary>
    static int PrintError(string why)
    {
        Console.Error.WriteLine(why);
        return 2;
    }
}
