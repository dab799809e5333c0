/*
 * Hosts an HttpListener on a free loopback port and passes each call to the test's function on the
 * thread pool, until Dispose closes the listener and thereby ends the loop.
 */
using System.Net;
using System.Net.Sockets;

namespace Gloamhold.Tests;

/// <summary>A local web server whose answers are defined by the test.</summary>
sealed class LocalWebServer : IDisposable
{
    readonly HttpListener _listener = new();

    public LocalWebServer(Func<HttpListenerContext, Task> answer)
    {
        Url = $"http://127.0.0.1:{FreePort()}/";
        _listener.Prefixes.Add(Url);
        _listener.Start();
        _ = Serve(answer);
    }

    public string Url { get; }

    /// <summary>
    /// Port 0 lets the system choose a free port, which is released on return for the caller to
    /// use.
    /// </summary>
    public static int FreePort()
    {
        using var probe = new TcpListener(IPAddress.Loopback, 0);
        probe.Start();
        return ((IPEndPoint)probe.LocalEndpoint).Port;
    }

    public void Dispose() => _listener.Close();

    async Task Serve(Func<HttpListenerContext, Task> answer)
    {
        while (_listener.IsListening)
            try
            {
                var call = await _listener.GetContextAsync();
                // Not awaited, so that a slow answer doesn't hold up later calls.
                _ = Task.Run(() => answer(call));
            }
            catch (Exception fault) when (fault is HttpListenerException or ObjectDisposedException)
            {
                return; // the server was closed
            }
    }
}
