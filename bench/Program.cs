using BenchmarkDotNet.Running;

// In this process: a project made by the measuring tool could not pack the assets.
BenchmarkSwitcher.FromAssembly(typeof(Program).Assembly).Run(["--inProcess", .. args]);
