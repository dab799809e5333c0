/*
 * Runs the command line: patch, judge, table and draw go to their own tools, and any other two
 * arguments pack an assets folder into a bundle. Packing exits with 0, or 1 if there are faults.
 */
using System.Diagnostics;
using Gloamhold.Pack;

// The packers run in parallel, so their order does not matter.
IPacker[] packers =
[
    new PlainPacker(),
    new TablePacker(new()),
    new FontPacker(),
    new IconPacker(),
    new PicturePacker(),
    new InterfacePacker(),
    new CreditPacker(),
    new SoundPacker(),
    new ModelPacker(),
    new PortraitPacker(),
    new WorldPacker(),
    new LayerPacker(),
];

// Commands are matched before the plain form, since "table x" would also pass for a folder and a
// bundle.
if (args is ["patch", var folder, var archive, var key, var password])
    return PatchMaker.Run(folder, archive, key, password);
if (args is ["judge", .. var plans])
    return PlanWorkshop.Judge(plans);
if (args is ["table", var drawing])
    return PlanWorkshop.PrintTable(drawing);
if (args is ["draw", var region, .. var how])
    return PlanWorkshop.Draw(region, how);
if (args is not [var assets, var bundle])
{
    Console.Error.WriteLine($"Usage: dotnet run --project pack -- ASSETS BUNDLE\n{PatchMaker.Usage}\n{PlanWorkshop.Usage}");
    return 2;
}
var watch = Stopwatch.StartNew();
// Empty if the bundle was written or already up to date; with faults, an earlier bundle stays
// untouched.
var faults = new Run(packers, assets, bundle).PackIfChanged();
foreach (string fault in faults)
    Console.Error.WriteLine(fault);
if (faults.Count > 0)
    return 1;
Console.WriteLine($"{bundle}: {new FileInfo(bundle).Length / 1e6:0.0} MB in {watch.Elapsed.TotalSeconds:0.00} s");
return 0;
