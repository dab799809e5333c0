using System.Diagnostics;

namespace Gloamhold.Tests;

/// <summary>Waits for another thread, no longer than necessary, and up to a minute on a busy machine.</summary>
static class Patience
{
    static readonly TimeSpan _limit = TimeSpan.FromMinutes(1);

    /// <param name="frame">Called again and again while waiting.</param>
    public static void Until(Func<bool> condition, Action frame)
    {
        for (var since = Stopwatch.StartNew(); !condition(); frame())
            Assert.True(since.Elapsed < _limit, "It never came.");
    }
}
