namespace Gloamhold.Engine;

/// <summary>One request and, when it has ended, its answer.</summary>
public sealed class HttpCall
{
    readonly CancellationTokenSource _abort = new();
    long _received;
    volatile HttpState _state;

    internal HttpCall(string url, byte[]? body) => (Url, Body) = (url, body);

    public string Url { get; }

    public HttpState State { get => _state; internal set => _state = value; }

    /// <summary>The server answered, and with a status that means success.</summary>
    public bool Good => State == HttpState.Finished && Status is >= 200 and < 300 or 304;

    /// <summary>The status code of the answer, 0 without one.</summary>
    public int Status { get; internal set; }

    /// <summary>What the server wrote beside the status code, or what went wrong.</summary>
    public string Message { get; internal set; } = "";

    public byte[] Bytes { get; internal set; } = [];

    /// <summary>Bytes of the answer that are here.</summary>
    public long Received => Interlocked.Read(ref _received);

    /// <summary>How much of the answer is here, 0 to 1; 0 while its size is unknown.</summary>
    public float Progress => State == HttpState.Finished ? 1 : Expected > 0 ? Math.Min(1, (float)Received / Expected) : 0;

    internal byte[]? Body { get; }

    internal long Expected { get; set; }

    internal CancellationToken Aborted => _abort.Token;

    /// <summary>Ends the request; it still reports, as aborted.</summary>
    public void Abort() => _abort.Cancel();

    internal void Receive(int bytes) => Interlocked.Add(ref _received, bytes);
}
