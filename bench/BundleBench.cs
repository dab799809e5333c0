using BenchmarkDotNet.Attributes;

namespace Gloamhold.Bench;

/// <summary>Measures how long it takes to open an asset bundle of 60 MB with 1,500 entries, and to check it for damage.</summary>
public class BundleBench
{
    readonly string _path = Path.Combine(Path.GetTempPath(), "gloamhold-bench.bundle");

    [GlobalSetup]
    public void Write()
    {
        var chance = new Random(1);
        Bundle.Write(_path, Enumerable.Range(0, 1500).Select(i =>
        {
            byte[] data = new byte[40_000];
            chance.NextBytes(data);
            return KeyValuePair.Create($"sounds/{i}.qoa", data);
        }));
    }

    [GlobalCleanup]
    public void Delete() => File.Delete(_path);

    [Benchmark]
    public void Open() => Assets.Open(_path).Dispose();

    [Benchmark]
    public void OpenAndCheckAll()
    {
        using var bundle = Bundle.Open(_path);
        bundle.Check();
    }
}
