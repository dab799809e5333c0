using BenchmarkDotNet.Running;
using Gloamhold.Bench;

if (args is ["balance", .. var layers])
    BalanceRun.Print([.. layers.Select(int.Parse)]);
else if (args is ["builds", .. var grown])
    BuildTrial.Print([.. grown.Select(int.Parse)]);
else if (args is ["races"])
    RaceTrial.Print();
else if (args is ["duels", .. var stages])
    DuelTrial.Print([.. stages.Select(int.Parse)]);
else if (args is ["climbs", .. var depths])
    ClimbTrial.Print([.. depths.Select(int.Parse)]);
else if (args is ["day", .. var days])
    DayRun.Print([.. days.Select(int.Parse)]);
else if (args is ["journey", .. var wishes])
    JourneyRun.Print(wishes);
else if (args is ["descent", .. var steps])
    DescentRun.Print(steps.Length > 0 ? int.Parse(steps[0]) : 10);
else if (args is ["frames", .. var deep])
    FrameRun.Print(deep.Length > 0 ? int.Parse(deep[0]) : 30);
else // --inProcess, because a project that BenchmarkDotNet generates couldn't pack the assets
    BenchmarkSwitcher.FromAssembly(typeof(BalanceRun).Assembly).Run(["--inProcess", .. args]);
