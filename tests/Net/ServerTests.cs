/*
 * Checks that Network and GameServer understand each other, and that a bad database file doesn't
 * silence the server. The server serves as the handler of Http, so that these two need no socket,
 * and Check asks for the status and steps the scene until the callback tells whether an answer
 * came.
 */
using Gloamhold.Server;

namespace Gloamhold.Tests;

[Collection("game")]
public sealed class ServerTests : IDisposable
{
    readonly RealGame _real = new();
    readonly GameServer _server = new(new(GameAssets.All));
    readonly Network _network;

    public ServerTests() => _network = new(new(_real.Game.Scene.Post, server: _server), new(GameAssets.All), "http://server");

    public void Dispose()
    {
        _server.Dispose();
        _real.Dispose();
    }

    [Fact]
    public void A_request_is_answered_and_a_missing_answer_is_reported()
    {
        Assert.True(Check(_network));
        // With another key the two sides can't read each other, which counts as no answer.
        Assert.False(Check(new(new(_real.Game.Scene.Post, server: _server), new("another key"u8.ToArray()), "http://server")));
        Assert.False(Check(new(new(_real.Game.Scene.Post), new(GameAssets.All), $"http://127.0.0.1:{LocalWebServer.FreePort()}")));
    }

    [Fact]
    public void The_server_answers_even_if_its_database_is_unusable()
    {
        string damaged = DataFolder.File("world.db"), impossible = DataFolder.File("folder");
        File.WriteAllText(damaged, string.Concat(Enumerable.Repeat("This is no database. ", 500)));
        Directory.CreateDirectory(impossible);
        // The first server puts the damaged file aside. The second must have no reason to do so
        // again, as Single checks below.
        foreach (string file in new[] { damaged, damaged, impossible })
            using (var server = new GameServer(new(GameAssets.All), file))
                Assert.True(Check(new(new(_real.Game.Scene.Post, server: server), new(GameAssets.All), "http://server")));
        Assert.StartsWith("This is no database.", File.ReadAllText(Assert.Single(Directory.GetFiles(DataFolder.Path, "world.db.damaged-*"))));
    }

    bool Check(Network network)
    {
        bool? answer = null;
        network.RequestCheckStatus("OnTrial", good => answer = good);
        Patience.Until(() => answer is not null, () =>
        {
            _real.Game.Scene.Step(.01f);
            Thread.Sleep(5);
        });
        return answer!.Value;
    }
}
