using System.Diagnostics;
using System.Runtime;
using System.Runtime.InteropServices;

namespace Gloamhold.Bench;

/// <summary>Measures how long the main thread works in each frame, and remembers the slow ones.</summary>
sealed partial class FrameMeter
{
    public const double FrameTimeLimit = 4; // milliseconds

    const int MaxPrintedFrames = 40;
    const int ThreadTimeClock = 3; // CLOCK_THREAD_CPUTIME_ID: the time for which this thread has run

    readonly List<float> _frameTimes = [];
    readonly List<FrameTimes> _slowFrames = [];
    readonly double[] _partTimes = new double[3];
    double _partStart, _lastJitTime, _nextFrameTime;
    long _lastBytes;
    int _currentPart, _lastCollections;

    /// <summary>Starts to measure a part of the frame: the player's input (0), the game (1) or the drawing (2).</summary>
    public void Begin(int part)
    {
        Stop();
        (_currentPart, _partStart) = (part, GetThreadTime());
    }

    public void Stop()
    {
        if (_partStart > 0)
            _partTimes[_currentPart] += GetThreadTime() - _partStart;
        _partStart = 0;
    }

    /// <summary>Does work now that belongs to the next frame, and counts its time there.</summary>
    public void Advance(Action work)
    {
        Stop();
        double since = GetThreadTime();
        work();
        _nextFrameTime += GetThreadTime() - since;
    }

    public void EndFrame(Func<string> describe)
    {
        Stop();
        double jit = JitInfo.GetCompilationTime(currentThread: true).TotalMilliseconds;
        long bytes = GC.GetAllocatedBytesForCurrentThread();
        int collections = GC.CollectionCount(0);
        var moment = new FrameTimes(_frameTimes.Count, _partTimes[0], _partTimes[1], _partTimes[2], jit - _lastJitTime, (bytes - _lastBytes) / 1024, collections == _lastCollections ? -1 : GC.GetGCMemoryInfo(GCKind.Any).Generation, "");
        _frameTimes.Add((float)moment.Total);
        string happened = describe();
        if (moment.Total > FrameTimeLimit / 2)
            _slowFrames.Add(moment with { Events = happened });
        Array.Clear(_partTimes);
        (_partTimes[1], _nextFrameTime) = (_nextFrameTime, 0);
        (_lastJitTime, _lastCollections, _lastBytes) = (jit, collections, GC.GetAllocatedBytesForCurrentThread());
    }

    public void Print(string title)
    {
        Stop();
        var sorted = _frameTimes.Order().ToArray();
        Console.WriteLine($"{title}: {sorted.Length} frames, {_frameTimes.Count(static own => own > FrameTimeLimit)} over {FrameTimeLimit} ms, {_slowFrames.Count(static slow => slow.Total - slow.Jit > FrameTimeLimit)} without first use");
        Console.WriteLine($"  half {At(.5)}   99% {At(.99)}   99.9% {At(.999)}   99.99% {At(.9999)}   worst {At(1)} ms");
        Console.WriteLine("   frame    own   hand   game   draw    jit     KB gc");
        foreach (var slow in _slowFrames.OrderByDescending(static slow => slow.Total).Take(MaxPrintedFrames))
            Console.WriteLine($"{slow.Frame,8} {slow.Total,6:0.00} {slow.Input,6:0.00} {slow.Game,6:0.00} {slow.Draw,6:0.00} {slow.Jit,6:0.00} {slow.Kilobytes,6} {(slow.Collected < 0 ? "" : slow.Collected),2} {slow.Events}");
        _frameTimes.Clear();
        _slowFrames.Clear();

        string At(double share) => $"{sorted[(int)((sorted.Length - 1) * share)]:0.00}";
    }

    /// <summary>The time for which this thread has run, in milliseconds, without that of other programs. Systems other than Linux return the elapsed time.</summary>
    static unsafe double GetThreadTime()
    {
        if (!OperatingSystem.IsLinux())
            return Stopwatch.GetTimestamp() * 1000.0 / Stopwatch.Frequency;
        long* time = stackalloc long[2]; // seconds, nanoseconds
        _ = Clock(ThreadTimeClock, time);
        return time[0] * 1e3 + time[1] / 1e6;
    }

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static unsafe partial int Clock(int clock, long* time);
}
