/*
 * Parses a plan's text, checks it, and measures it if the check finds nothing wrong. The
 * constructor does all this in a fixed order, since each step needs the result of the one before.
 * Text that can't be read becomes a single fault instead of an exception, and leaves the plan and
 * its outline null.
 */
namespace Gloamhold.Pack;

/// <summary>A floor plan from a file, with its faults and measurements.</summary>
sealed class Judged
{
    readonly int[] _broken = [];

    public Judged(string file, string text, Region? region)
    {
        (File, Text, Region) = (file, text, region);
        try
        {
            Plan = new(text);
            Outline = new(Plan);
            var faults = new PlanCheck(Plan).Layer().ToArray();
            // Block 0 stands for the whole plan, so such a fault gets no place.
            Faults = [.. faults.Select(fault => fault.Block > 0 ? $"{Place(fault.Block)}: {fault.What}" : fault.What)];
            _broken = [.. faults.Select(static fault => fault.Block).Where(static block => block > 0)];
            if (IsSound)
                Findings = new PlanJudge(Plan, region).Findings;
        }
        catch (FormatException fault)
        {
            Faults = [fault.Message];
        }
    }

    /// <summary>
    /// GetFullPath gives even a bare file name a folder to compare. The region is null if none is
    /// named like that folder.
    /// </summary>
    public static Judged Read(string file) => new(file, System.IO.File.ReadAllText(file), Array.Find(Region.All, region => region.Name == Path.GetFileName(Path.GetDirectoryName(Path.GetFullPath(file)))));

    public string File { get; }

    public string Text { get; }

    public Region? Region { get; }

    public string Name => $"{Path.GetFileName(Path.GetDirectoryName(Path.GetFullPath(File)))}/{Path.GetFileNameWithoutExtension(File)}";

    /// <summary>The plan, or null if its text can't be read.</summary>
    public Drawing? Plan { get; }

    /// <summary>
    /// Null, in spite of its type, if the text can't be read.
    /// </summary>
    public Outline Outline { get; } = null!;

    /// <summary>Why the plan can't be finished; empty if it can.</summary>
    public string[] Faults { get; }

    public bool IsSound => Faults.Length == 0;

    public IReadOnlyList<Finding> Findings { get; } = [];

    public double Loss => Findings.Sum(static finding => finding.Loss);

    /// <summary>
    /// The same block can occur more than once.
    /// </summary>
    public int[] Spots => [.. _broken, .. Findings.Where(static finding => finding.Fault is not null && finding.Block > 0).Select(static finding => finding.Block)];

    public string Place(int block) => $"line {Plan!.Line(block)}, column {Plan.Column(block)}";
}
