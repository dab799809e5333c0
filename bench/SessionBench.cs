using BenchmarkDotNet.Attributes;
using Gloamhold.Server;

namespace Gloamhold.Bench;

/// <summary>How the game and its own server talk, with the database on the disk.</summary>
public class SessionBench : GameBench
{
    GameServer _server = null!;
    Wire _wire = null!;

    public override void Close()
    {
        base.Close();
        _server.Dispose();
    }

    /// <summary>A hero whom the world has never seen comes in, until it has told him its news and has a copy of him. The game waits for none of it, yet it should take less than 100 ms.</summary>
    [Benchmark]
    public void Login()
    {
        string before = Network.RecoveryCode;
        UserData.RefreshUUID();
        Game.Network!.RequestWorldLogin();
        while (Network.RecoveryCode == before)
        {
            Game.Scene.Step(0);
            Thread.Yield();
        }
    }

    /// <summary>What a frame waits for when the hero is copied.</summary>
    [Benchmark]
    public byte[] Copy() => _wire.Pack(new() { ["data"] = Game.Data.Hero!.PackToJsonData(false) });

    protected override void Begin()
    {
        _wire = new(Game.Assets);
        Game.Connect(_server = new(_wire, DataFolder.File("world.db")));
        Game.BeginAtOnce();
        SampleHero.FillBag(SampleHero.Enter(Game), Game.Data);
    }
}
