using System.Collections.Concurrent;

namespace Gloamhold.Engine;

/// <summary>
/// Sends requests to servers while the game goes on. Each request calls back exactly once, on the game's thread, whatever happens, and never before earlier requests:
/// so an old answer is never taken for the latest one. Only an aborted request calls back at once.
/// </summary>
public sealed class Http : IDisposable
{
    public const int ConnectionsPerServer = 4;

    const long LongestAnswer = 1 << 28; // bytes; an endless answer must not fill the memory

    readonly Action<Action> _post;
    readonly HttpClient _client;
    readonly ConcurrentDictionary<string, SemaphoreSlim> _servers = new();
    readonly CancellationTokenSource _closing = new();
    Task _lastSent = Task.CompletedTask, _lastReported = Task.CompletedTask;

    /// <param name="post">Runs an action on the game's thread, such as <see cref="Scene.Post"/>.</param>
    /// <param name="connectLimit">Seconds that a server may take to accept a connection.</param>
    /// <param name="silenceLimit">Seconds that a server may stay silent before and during its answer.</param>
    /// <param name="server">Answers all requests within this process, instead of the network.</param>
    public Http(Action<Action> post, float connectLimit = 20, float silenceLimit = 60, HttpMessageHandler? server = null)
    {
        (_post, ConnectLimit, SilenceLimit) = (post, TimeSpan.FromSeconds(connectLimit), TimeSpan.FromSeconds(silenceLimit));
        _client = new HttpClient(server ?? new SocketsHttpHandler
        {
            AllowAutoRedirect = false, // an answer can't send the player's data on to another address
            UseCookies = false,
            ConnectTimeout = ConnectLimit,
        }, disposeHandler: server is null)
        { Timeout = Timeout.InfiniteTimeSpan };
    }

    public TimeSpan ConnectLimit { get; }

    public TimeSpan SilenceLimit { get; }

    /// <param name="read">Reads the answer on another thread, before <paramref name="done"/> is called.</param>
    public HttpCall Post(string url, byte[] body, Action<HttpCall>? done = null, Action<HttpCall>? read = null) => Start(new HttpCall(url, body), done, read);

    /// <summary>Waits until all requests are answered. The next frame gets the answers.</summary>
    public void WaitForAnswers() => _lastReported.Wait();

    /// <summary>Aborts all requests that still run.</summary>
    public void Dispose()
    {
        _closing.Cancel();
        _client.Dispose();
    }

    HttpCall Start(HttpCall call, Action<HttpCall>? done, Action<HttpCall>? read = null)
    {
        var (lastSent, lastReported) = (_lastSent, _lastReported);
        var sent = Task.Run(async () =>
        {
            await lastSent; // requests start in the order in which they were made: no duel may end before it has begun
            return Run(call);
        });
        _lastSent = sent;
        _lastReported = Task.WhenAll(lastReported, Report());
        return call;

        async Task Report()
        {
            try
            {
                var state = await sent.Unwrap().WaitAsync(call.Aborted);
                await lastReported.WaitAsync(call.Aborted);
                call.State = state;
            }
            catch (OperationCanceledException) // aborted while it waited in the queue, or while the server was busy
            {
                call.State = HttpState.Aborted;
            }
            try
            {
                read?.Invoke(call);
            }
            catch (Exception fault)
            {
                Log.Error($"What {call.Url} answered could not be read", fault);
            }
            _post(() => done?.Invoke(call));
        }
    }

    async Task<HttpState> Run(HttpCall call)
    {
        using var stop = CancellationTokenSource.CreateLinkedTokenSource(call.Aborted, _closing.Token);
        SemaphoreSlim? takenSlot = null;
        try
        {
            var address = new Uri(call.Url);
            var server = _servers.GetOrAdd(address.Authority, _ => new SemaphoreSlim(ConnectionsPerServer));
            await server.WaitAsync(stop.Token);
            takenSlot = server;
            call.State = HttpState.Running;
            await Exchange(call, address, stop);
            return HttpState.Finished;
        }
        catch (Exception fault)
        {
            call.Message = fault.Message;
            return call.Aborted.IsCancellationRequested || _closing.IsCancellationRequested ? HttpState.Aborted
                : stop.IsCancellationRequested ? HttpState.TimedOut
                : fault.InnerException is TimeoutException ? HttpState.ConnectTimedOut
                : HttpState.Failed;
        }
        finally
        {
            takenSlot?.Release();
        }
    }

    async Task Exchange(HttpCall call, Uri address, CancellationTokenSource stop)
    {
        stop.CancelAfter(ConnectLimit + SilenceLimit);
        using var request = new HttpRequestMessage(HttpMethod.Post, address) { Content = new ByteArrayContent(call.Body) };
        using var answer = await _client.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, stop.Token);
        (call.Status, call.Message) = ((int)answer.StatusCode, answer.ReasonPhrase ?? "");
        await using var stream = await answer.Content.ReadAsStreamAsync(stop.Token);
        var whole = new MemoryStream();
        byte[] part = new byte[1 << 16];
        int got;
        do
        {
            stop.CancelAfter(SilenceLimit);
            got = await stream.ReadAsync(part, stop.Token);
            whole.Write(part, 0, got);
            if (whole.Length > LongestAnswer)
                throw new HttpRequestException("The answer is too long.");
        }
        while (got > 0);
        call.Bytes = whole.ToArray();
    }
}
