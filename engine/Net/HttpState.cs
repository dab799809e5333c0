namespace Gloamhold.Engine;

/// <summary>The life of a request. The first two pass; every request ends in one of the others.</summary>
public enum HttpState
{
    /// <summary>Waits until one of the connections to its server is free.</summary>
    Queued,
    Running,

    /// <summary>The server answered, whatever its status code says.</summary>
    Finished,
    Failed,
    Aborted,
    ConnectTimedOut,
    TimedOut,
}
