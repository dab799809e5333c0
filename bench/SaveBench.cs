using BenchmarkDotNet.Attributes;
using Gloamhold.Engine;

namespace Gloamhold.Bench;

/// <summary>Saving a hero whose bag and storage are full. The frame may wait half a millisecond for it; the rest is done on another thread.</summary>
[MemoryDiagnoser]
public class SaveBench
{
    readonly string _folder = Directory.CreateTempSubdirectory("gloamhold-bench-").FullName;

    Assets _assets = null!;
    GameApplication _game = null!;

    [GlobalSetup]
    public void Begin()
    {
        DataFolder.Path = _folder;
        _assets = Assets.Open(Path.Combine(AppContext.BaseDirectory, "../../../../build/gloamhold.bundle"));
        _game = new(_assets, new(DataFolder.File("preferences.json")));
        _game.BeginAtOnce();
        var hero = SampleHero.Enter(_game);
        hero.ExtendItempackage(true, CommonDefine._packageSize);
        hero.ExtendItempackage(false, CommonDefine._storeSize);
        SampleHero.FillBag(hero, _game.Data);
        hero.ResetPackageOpenFlag(true);
        SampleHero.FillBag(hero, _game.Data);
    }

    [GlobalCleanup]
    public void End()
    {
        _game.Dispose();
        _assets.Dispose();
        Directory.Delete(_folder, true);
    }

    /// <summary>What the frame waits for, after one thing has changed.</summary>
    [Benchmark]
    public Func<byte[]>? Take()
    {
        _game.Data.Hero!.GetItemPackage().Items[3]._nEquitLock ^= 1;
        return _game.Data.GetUserData()!.Pack();
    }

    /// <summary>What the other thread does.</summary>
    [Benchmark]
    public byte[] Write() => _game.Data.GetUserData()!.Pack()!();
}
