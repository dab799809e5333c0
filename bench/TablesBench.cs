using System.Diagnostics;
using BenchmarkDotNet.Attributes;

namespace Gloamhold.Bench;

/// <summary>Reads all tables and texts, as the game does at its start. Before any code is compiled this should take less than 200 ms, and the data less than 60 MB.</summary>
[MemoryDiagnoser]
public class TablesBench : GameBench
{
    protected override void Prepare()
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
