using BenchmarkDotNet.Attributes;
using Gloamhold.Server;

namespace Gloamhold.Bench;

/// <summary>Requests from the game to its own server, with the database on the disk.</summary>
public class SessionBench : GameBench
{
    GameServer _server = null!;
    Wire _wire = null!;

    public override void Close()
    {
        base.Close();
        _server.Dispose();
    }

    /// <summary>Logs in a hero whom the server doesn't know, until it has sent its news and has a copy of him. The game doesn't wait for this, but it should take less than 100 ms.</summary>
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

    /// <summary>The part of copying the hero to the server for which the frame waits.</summary>
    [Benchmark]
    public byte[] Copy() => _wire.Pack(new() { ["data"] = Game.Data.Hero!.PackToJsonData(bSynch: false) });

    protected override void Prepare()
    {
        _wire = new(Game.Assets);
        Game.Connect(_server = new(_wire, DataFolder.File("world.db")));
        Game.BeginAtOnce();
        SampleHero.FillBag(SampleHero.Enter(Game), Game.Data);
    }
}
