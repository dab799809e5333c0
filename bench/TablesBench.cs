using System.Diagnostics;
using BenchmarkDotNet.Attributes;

namespace Gloamhold.Bench;

/// <summary>All tables and texts of the bundle, as the start of the game reads them. It should take less than 200 ms the first time, when the runtime knows nothing yet, and 60 MB.</summary>
[MemoryDiagnoser]
public class TablesBench : GameBench
{
    protected override void Begin()
    {
        long before = GC.GetTotalMemory(true);
        var first = Stopwatch.StartNew();
        var data = Load();
        first.Stop();
        Console.WriteLine($"// {data._arrItemData.Count} items, {data._arrMonsterData.Count} monsters and all else take {first.ElapsedMilliseconds} ms the first time, and hold {(GC.GetTotalMemory(true) - before) / 1e6:0.0} MB");
        GC.KeepAlive(data);
    }

    [Benchmark]
    public DataManager Load()
    {
        var data = new DataManager();
        while (!data.IsLoadingFinish())
            data.UpdateLoading();
        return data;
    }
}
