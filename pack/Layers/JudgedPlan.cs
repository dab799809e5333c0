/*
 * Holds what is known about one plan file: its text, region, grid, faults and findings. The
 * constructor fills everything in, and the other members derive their results from that on each
 * call. Findings exist only for a plan without faults, because the judge needs an arrival and a
 * portal that can be reached.
 */
namespace Gloamhold.Pack;

/// <summary>A floor plan from a file, with its faults and measurements.</summary>
sealed class JudgedPlan
{
    readonly int[] _faultBlocks = [];

    public JudgedPlan(string file, string text, Region? region)
    {
        (File, Text, Region) = (file, text, region);
        try
        {
            Plan = new(text);
            FloorGrid = new(Plan);
            // ToArray runs the check once, as its result is used twice below.
            var faults = new PlanCheck(Plan).CheckLayer().ToArray();
            Faults = [.. faults.Select(fault => fault.Block > 0 ? $"{DescribePlace(fault.Block)}: {fault.What}" : fault.What)];
            _faultBlocks = [.. faults.Select(static fault => fault.Block).Where(static block => block > 0)];
            if (IsSound)
                Findings = new PlanJudge(Plan, region).Findings;
        }
        catch (FormatException fault)
        {
            Faults = [fault.Message];
        }
    }

    /// <summary>
    /// The property File hides the class of that name, hence System.IO.
    /// </summary>
    public static JudgedPlan Read(string file) => new(file, System.IO.File.ReadAllText(file), Array.Find(Region.All, region => region.Name == Path.GetFileName(Path.GetDirectoryName(Path.GetFullPath(file)))));

    public string File { get; }

    public string Text { get; }

    public Region? Region { get; }

    public string Name => $"{Path.GetFileName(Path.GetDirectoryName(Path.GetFullPath(File)))}/{Path.GetFileNameWithoutExtension(File)}";

    /// <summary>The plan, or null if its text can't be read.</summary>
    public Drawing? Plan { get; }

    public FloorGrid FloorGrid { get; } = null!;

    /// <summary>Why the plan can't be finished; empty if it can.</summary>
    public string[] Faults { get; }

    public bool IsSound => Faults.Length == 0;

    public IReadOnlyList<Finding> Findings { get; } = [];

    /// <summary>
    /// For example, a way of 36 steps adds 3 × (45 - 36) / 45 = 0.6. A plan with faults also gets
    /// 0, so look at IsSound before comparing.
    /// </summary>
    public double Penalty => Findings.Sum(static finding => finding.Penalty);

    public int[] FaultyBlocks => [.. _faultBlocks, .. Findings.Where(static finding => finding.Fault is not null && finding.Block > 0).Select(static finding => finding.Block)];

    public string DescribePlace(int block) => $"line {Plan!.LineOf(block)}, column {Plan.ColumnOf(block)}";
}
