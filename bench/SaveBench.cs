using BenchmarkDotNet.Attributes;

namespace Gloamhold.Bench;

/// <summary>Saving a hero whose bag and storage are full. The frame may wait half a millisecond for it; the rest is done on another thread.</summary>
[MemoryDiagnoser]
public class SaveBench : GameBench
{
    GameMap _layer = null!;

    protected override void Prepare()
    {
        Game.BeginAtOnce();
        var hero = SampleHero.Enter(Game);
        hero.ExtendItempackage(bItempackage: true, CommonDefine._packageSize);
        hero.ExtendItempackage(bItempackage: false, CommonDefine._storeSize);
        SampleHero.FillBag(hero, Game.Data);
        hero.ResetPackageOpenFlag(bInGame: true);
        SampleHero.FillBag(hero, Game.Data);
        _layer = new(layer: 70, earlierEntries: 0);
    }

    /// <summary>The part of saving for which the frame waits, after one item has changed.</summary>
    [Benchmark]
    public Func<byte[]>? Take()
    {
        Game.Data.Hero!.GetItemPackage().Items[3]._nEquitLock ^= 1;
        return Game.Data.GetUserData()!.Pack();
    }

    /// <summary>The part of saving for which the frame waits, after all items have changed, as when a bag is sorted.</summary>
    [Benchmark]
    public Func<byte[]>? TakeAll()
    {
        foreach (var item in Game.Data.Hero!.GetItemPackage().Items)
            item._nEquitLock ^= 1;
        return Game.Data.GetUserData()!.Pack();
    }

    /// <summary>Packs the current layer, which is saved too while the hero is on one.</summary>
    [Benchmark]
    public string TakeLayer() => _layer.Pack(_layer.Start);

    /// <summary>The part of saving that runs on another thread.</summary>
    [Benchmark]
    public byte[] Write() => Game.Data.GetUserData()!.Pack()!();
}
