namespace Gloamhold.Engine;

/// <summary>Collects garbage while a finished frame waits for the screen, so that later frames don't have to stop for it.</summary>
static class IdleCollector
{
    const long MinAllocated = 2 << 20; // bytes since the last collection: so few that collecting them takes no longer than the wait for the screen

    static readonly SemaphoreSlim _requested = new(0);
    static long _lastAllocated;

    static IdleCollector() => new Thread(Work) { Name = "broom", IsBackground = true, Priority = ThreadPriority.AboveNormal }.Start();

    /// <summary>Collects garbage if there is enough of it. Called when a frame has nothing left to do.</summary>
    public static void CollectIfNeeded()
    {
        long made = GC.GetTotalAllocatedBytes();
        if (made - _lastAllocated < MinAllocated)
            return;
        _lastAllocated = made;
        _requested.Release();
    }

    static void Work()
    {
        while (true)
        {
            _requested.Wait();
            GC.Collect(0);
        }
    }
}
