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

/// <summary>Prints the name of a test that still runs after three minutes, and ends the run after half an hour. Otherwise a test that never ends would block it without a word.</summary>
[AttributeUsage(AttributeTargets.Assembly)]
sealed class TellsWhoHangsAttribute : BeforeAfterTestAttribute
{
    static readonly TimeSpan _reportInterval = TimeSpan.FromMinutes(3), _limit = TimeSpan.FromMinutes(30);

    readonly ConcurrentDictionary<IXunitTest, Timer> _running = [];

    public override void Before(MethodInfo methodUnderTest, IXunitTest test)
    {
        int reports = 0;
        _running[test] = new(_ => ReportRunning(test.TestDisplayName, ++reports * _reportInterval), null, _reportInterval, _reportInterval);
    }

    public override void After(MethodInfo methodUnderTest, IXunitTest test)
    {
        if (_running.TryRemove(test, out var timer))
            timer.Dispose();
    }

    // Writes to the real error stream, because the captured console shows nothing before a test has ended.
    static void ReportRunning(string test, TimeSpan duration)
    {
        using (var screen = Console.OpenStandardError())
            screen.Write(Encoding.UTF8.GetBytes($"{test} still runs after {duration.TotalMinutes} minutes.{(duration < _limit ? "" : " The run ends here.")}\n"));
        if (duration >= _limit)
            Environment.Exit(1);
    }
}
