using BenchmarkDotNet.Running;
using Gloamhold.Bench;

if (args is ["balance", .. var balanceLayers])
    BalanceRun.Print([.. balanceLayers.Select(int.Parse)]);
else if (args is ["builds", .. var buildLayers])
    BuildTrial.Print([.. buildLayers.Select(int.Parse)]);
else if (args is ["races"])
    RaceTrial.Print();
else if (args is ["duels", .. var duelLayers])
    DuelTrial.Print([.. duelLayers.Select(int.Parse)]);
else if (args is ["climbs", .. var climbLayers])
    ClimbTrial.Print([.. climbLayers.Select(int.Parse)]);
else if (args is ["day", .. var dayLayers])
    DayRun.Print([.. dayLayers.Select(int.Parse)]);
else if (args is ["journey", .. var journeyArgs])
    JourneyRun.Print(journeyArgs);
else if (args is ["descent", .. var descentArgs])
    DescentRun.Print(descentArgs.Length > 0 ? int.Parse(descentArgs[0]) : 10);
else if (args is ["frames", .. var frameArgs])
    FrameRun.Print(frameArgs.Length > 0 ? int.Parse(frameArgs[0]) : 30);
else // --inProcess, because a project that BenchmarkDotNet generates couldn't pack the assets
    BenchmarkSwitcher.FromAssembly(typeof(BalanceRun).Assembly).Run(["--inProcess", .. args]);
