namespace Gloamhold.Engine;

/// <summary>One request and, when it has ended, its answer.</summary>
public sealed class HttpCall
{
    readonly CancellationTokenSource _abort = new();
    volatile HttpState _state;

    internal HttpCall(string url, byte[] body) => (Url, Body) = (url, body);

    public string Url { get; }

    public HttpState State { get => _state; internal set => _state = value; }

    /// <summary>The server answered, and with a status that means success.</summary>
    public bool Good => State == HttpState.Finished && Status is >= 200 and < 300 or 304;

    /// <summary>The status code of the answer, 0 without one.</summary>
    public int Status { get; internal set; }

    /// <summary>What the server wrote beside the status code, or what went wrong.</summary>
    public string Message { get; internal set; } = "";

    public byte[] Bytes { get; internal set; } = [];

    internal byte[] Body { get; }

    internal CancellationToken Aborted => _abort.Token;

    /// <summary>Ends the request; it still reports, as aborted.</summary>
    public void Abort() => _abort.Cancel();
}
