using BenchmarkDotNet.Attributes;

namespace Gloamhold.Bench;

/// <summary>Base of the benchmarks that need the whole game. Opens it with its real assets and an empty data folder.</summary>
public abstract class GameBench
{
    readonly string _folder = Directory.CreateTempSubdirectory("gloamhold-bench-").FullName;

    Assets _assets = null!;

    protected GameApplication Game { get; private set; } = null!;

    [GlobalSetup]
    public void Open()
    {
        DataFolder.Path = _folder;
        _assets = Desktop.Program.OpenAssets();
        Game = new(_assets, new(DataFolder.File("preferences.json")));
        Prepare();
    }

    [GlobalCleanup]
    public virtual void Close()
    {
        Game.Dispose();
        _assets.Dispose();
        Directory.Delete(_folder, true);
    }

    protected abstract void Prepare();
}
