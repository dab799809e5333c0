namespace Gloamhold.Engine;

/// <summary>The state of a request. The first two are temporary; every request ends in one of the others.</summary>
public enum HttpState
{
    /// <summary>The request waits for a free connection to its server.</summary>
    Queued,
    Running,

    /// <summary>The server has answered, with any status code.</summary>
    Finished,
    Failed,
    Aborted,
    ConnectTimedOut,
    TimedOut,
}
