using System.Diagnostics;
using System.Runtime;
using System.Runtime.InteropServices;

namespace Gloamhold.Bench;

/// <summary>Measures how long the main thread works in each frame, and remembers the slow ones.</summary>
sealed partial class FrameMeter
{
    public const double Limit = 4; // milliseconds

    const int Shown = 40;
    const int ThreadTime = 3; // CLOCK_THREAD_CPUTIME_ID: the time for which this thread has run

    readonly List<float> _all = [];
    readonly List<Moment> _slow = [];
    readonly double[] _parts = new double[3];
    double _since, _jit, _later;
    long _bytes;
    int _part, _collections;

    /// <summary>Starts to measure a part of the frame: the player's input (0), the game (1) or the drawing (2).</summary>
    public void Begin(int part)
    {
        Rest();
        (_part, _since) = (part, Now());
    }

    /// <summary>Stops measuring until the next <see cref="Begin"/>.</summary>
    public void Rest()
    {
        if (_since > 0)
            _parts[_part] += Now() - _since;
        _since = 0;
    }

    /// <summary>Does work now that belongs to the next frame, and counts its time there.</summary>
    public void Advance(Action work)
    {
        Rest();
        double since = Now();
        work();
        _later += Now() - since;
    }

    /// <summary>Ends a frame and records its times.</summary>
    public void Note(Func<string> what)
    {
        Rest();
        double jit = JitInfo.GetCompilationTime(currentThread: true).TotalMilliseconds;
        long bytes = GC.GetAllocatedBytesForCurrentThread();
        int collections = GC.CollectionCount(0);
        var moment = new Moment(_all.Count, _parts[0], _parts[1], _parts[2], jit - _jit, (bytes - _bytes) / 1024, collections == _collections ? -1 : GC.GetGCMemoryInfo(GCKind.Any).Generation, "");
        _all.Add((float)moment.Own);
        string happened = what();
        if (moment.Own > Limit / 2)
            _slow.Add(moment with { What = happened });
        Array.Clear(_parts);
        (_parts[1], _later) = (_later, 0);
        (_jit, _collections, _bytes) = (jit, collections, GC.GetAllocatedBytesForCurrentThread());
    }

    public void Print(string title)
    {
        Rest();
        var sorted = _all.Order().ToArray();
        Console.WriteLine($"{title}: {sorted.Length} frames, {_all.Count(static own => own > Limit)} over {Limit} ms, {_slow.Count(static slow => slow.Own - slow.Jit > Limit)} without first use");
        Console.WriteLine($"  half {At(.5)}   99% {At(.99)}   99.9% {At(.999)}   99.99% {At(.9999)}   worst {At(1)} ms");
        Console.WriteLine("   frame    own   hand   game   draw    jit     KB gc");
        foreach (var slow in _slow.OrderByDescending(static slow => slow.Own).Take(Shown))
            Console.WriteLine($"{slow.Frame,8} {slow.Own,6:0.00} {slow.Hand,6:0.00} {slow.Game,6:0.00} {slow.Draw,6:0.00} {slow.Jit,6:0.00} {slow.Kilobytes,6} {(slow.Collected < 0 ? "" : slow.Collected),2} {slow.What}");
        _all.Clear();
        _slow.Clear();

        string At(double share) => $"{sorted[(int)((sorted.Length - 1) * share)]:0.00}";
    }

    /// <summary>The time for which this thread has run, in milliseconds, without that of other programs. Systems other than Linux return the elapsed time.</summary>
    static unsafe double Now()
    {
        if (!OperatingSystem.IsLinux())
            return Stopwatch.GetTimestamp() * 1000.0 / Stopwatch.Frequency;
        long* time = stackalloc long[2]; // seconds, nanoseconds
        _ = Clock(ThreadTime, time);
        return time[0] * 1e3 + time[1] / 1e6;
    }

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static unsafe partial int Clock(int clock, long* time);
}
