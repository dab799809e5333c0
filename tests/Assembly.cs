using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text;
using Xunit.v3;

[assembly: CaptureConsole] // what a test writes shows only if it fails
[assembly: Gloamhold.Tests.TellsWhoHangs]

namespace Gloamhold.Tests;

static class TestClock
{
    /// <summary>Sets the time zone of all tests to UTC+8, on every machine.</summary>
    [ModuleInitializer]
    internal static void Set() => Calendar.ClockOffset = 8 * (int)Calendar.Hour;
}

/// <summary>Prints the name of a test that still runs after three minutes. A test that never ends isn't reported otherwise.</summary>
[AttributeUsage(AttributeTargets.Assembly)]
sealed class TellsWhoHangsAttribute : BeforeAfterTestAttribute
{
    static readonly TimeSpan _reportDelay = TimeSpan.FromMinutes(3);

    readonly ConcurrentDictionary<IXunitTest, Timer> _running = [];

    public override void Before(MethodInfo methodUnderTest, IXunitTest test) => _running[test] = new(ReportRunning, test.TestDisplayName, _reportDelay, Timeout.InfiniteTimeSpan);

    public override void After(MethodInfo methodUnderTest, IXunitTest test)
    {
        if (_running.TryRemove(test, out var timer))
            timer.Dispose();
    }

    // Writes to the real error stream, because the captured console shows nothing before a test has ended.
    static void ReportRunning(object? test)
    {
        using var screen = Console.OpenStandardError();
        screen.Write(Encoding.UTF8.GetBytes($"{test} still runs after {_reportDelay.TotalMinutes} minutes.\n"));
    }
}
