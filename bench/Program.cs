using BenchmarkDotNet.Running;
using Gloamhold.Bench;

if (args is ["debug", var l, var r, var c])
{
    DebugRun.Print(int.Parse(l), uint.Parse(r), int.Parse(c));
    return;
}
if (args is ["balance", .. var layers])
{
    BalanceRun.Print(layers);
    return;
}
// In this process: a project made by the measuring tool could not pack the assets.
BenchmarkSwitcher.FromAssembly(typeof(BalanceRun).Assembly).Run(["--inProcess", .. args]);
