namespace Gloamhold.Engine;

/// <summary>One request and, when it has ended, its answer.</summary>
public sealed class HttpCall
{
    readonly CancellationTokenSource _abort = new();
    volatile HttpState _state;

    internal HttpCall(string url, byte[] body) => (Url, Body) = (url, body);

    public string Url { get; }

    public HttpState State { get => _state; internal set => _state = value; }

    /// <summary>True if the server has answered with a status that means success.</summary>
    public bool IsSuccess => State == HttpState.Finished && Status is >= 200 and < 300 or 304;

    /// <summary>The status code of the answer, 0 without one.</summary>
    public int Status { get; internal set; }

    /// <summary>The server's text for the status code, or the error message.</summary>
    public string Message { get; internal set; } = "";

    public byte[] Bytes { get; internal set; } = [];

    internal byte[] Body { get; }

    internal CancellationToken Aborted => _abort.Token;

    /// <summary>Aborts the request. It still calls back, with <see cref="HttpState.Aborted"/>.</summary>
    public void Abort() => _abort.Cancel();
}
