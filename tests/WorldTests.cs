using Gloamhold.Server;

namespace Gloamhold.Tests;

/// <summary>Tests of the whole game with the world behind it, at a time of their own.</summary>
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

    /// <summary>Plays on until the world has answered all that it was asked, also what the game has asked by itself: answers are heard in the order of their questions.</summary>
    protected void HearAll()
    {
        bool heard = false;
        _game.Network!.RequestCheckStatus("test", _ => heard = true);
        Until(() => heard);
    }

    public override void Dispose()
    {
        base.Dispose();
        _server.Dispose();
    }
}
