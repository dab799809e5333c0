using Gloamhold.Server;

namespace Gloamhold.Tests;

/// <summary>Base of tests that need the whole game with its server, at a time that the test sets.</summary>
public abstract class WorldTests : GameTests
{
    readonly GameServer _server;
    protected DateTimeOffset _now;

    protected WorldTests(DateTimeOffset now)
    {
        _now = now;
        _server = new(new(_game.Assets)) { Clock = () => _now };
        _game.Connect(_server);
    }

    /// <summary>Plays until the server has answered all requests, also those that the game sends by itself. Answers come in the order of the requests.</summary>
    protected void AwaitAnswers()
    {
        bool heard = false;
        _game.Network!.RequestCheckStatus("test", _ => heard = true);
        PlayUntil(() => heard);
    }

    public override void Dispose()
    {
        base.Dispose();
        _server.Dispose();
    }
}
