using System.Diagnostics;

namespace Gloamhold.Tests;

/// <summary>Waits for what another thread does in its own time. Nobody waits longer than it takes, also on a busy machine.</summary>
static class Patience
{
    static readonly TimeSpan _limit = TimeSpan.FromMinutes(1);

    /// <param name="frame">What goes on meanwhile.</param>
    public static void Until(Func<bool> come, Action frame)
    {
        for (var since = Stopwatch.StartNew(); !come(); frame())
            Assert.True(since.Elapsed < _limit, "It never came.");
    }
}
