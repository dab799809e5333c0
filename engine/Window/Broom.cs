namespace Gloamhold.Engine;

/// <summary>Collects garbage while a finished frame waits for the screen, so that later frames don't have to stop for it.</summary>
static class Broom
{
    const long Heap = 2 << 20; // bytes allocated since the last collection; a small heap is collected within the wait

    static readonly SemaphoreSlim _due = new(0);
    static long _swept;

    static Broom() => new Thread(Work) { Name = "broom", IsBackground = true, Priority = ThreadPriority.AboveNormal }.Start();

    /// <summary>Collects garbage if there is enough of it. Called when a frame has nothing left to do.</summary>
    public static void Sweep()
    {
        long made = GC.GetTotalAllocatedBytes();
        if (made - _swept < Heap)
            return;
        _swept = made;
        _due.Release();
    }

    static void Work()
    {
        while (true)
        {
            _due.Wait();
            GC.Collect(0);
        }
    }
}
