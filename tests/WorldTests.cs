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

    public override void Dispose()
    {
        base.Dispose();
        _server.Dispose();
    }
}
