using System.Runtime.CompilerServices;

[assembly: CaptureConsole] // what a test writes shows only if it fails

namespace Gloamhold.Tests;

static class TownClock
{
    /// <summary>All tests live by one clock, wherever they run.</summary>
    [ModuleInitializer]
    internal static void Set() => Calendar.Ahead = 8 * (int)Calendar.Hour;
}
