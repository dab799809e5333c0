/*
 * Checks how Http ends its requests, in which order it sends them and how many it opens at once.
 * Most tests talk to a LocalWebServer, where the path picks a behaviour in Answer; two use a
 * RecordingHandler instead of a network. Http hands its callbacks to Scene.Post, so they are heard
 * while StepUntil steps the scene, and a test has to keep stepping to learn how a request ended.
 */
using System.Net;
using System.Net.Sockets;

namespace Gloamhold.Tests;

public sealed class HttpTests : IDisposable
{
    readonly Scene _scene = new();
    readonly Http _http, _impatientHttp;
    readonly LocalWebServer _server;
    /// <summary>
    /// Changed by the server on several threads, hence the Interlocked calls in Answer.
    /// </summary>
    int _openRequests, _mostOpenRequests;

    public HttpTests()
    {
        _http = new Http(_scene.Post);
        // Short limits let the tests for timeouts end within about a second.
        _impatientHttp = new Http(_scene.Post, connectLimit: .5f, silenceLimit: 1);
        _server = new LocalWebServer(Answer);
    }

    public void Dispose()
    {
        _http.Dispose();
        _impatientHttp.Dispose();
        _server.Dispose();
    }

    [Fact]
    public void Bytes_go_there_and_back()
    {
        byte[] body = [.. Enumerable.Range(0, 200_000).Select(i => (byte)i)];
        var call = WaitForEnd(done => _http.Post(_server.Url + "echo", body, done));
        Assert.Equal((HttpState.Finished, 200, true), (call.State, call.Status, call.IsSuccess));
        Assert.Equal(body, call.Bytes);
    }

    [Theory]
    [InlineData("status/404", HttpState.Finished, 404)]
    [InlineData("status/304", HttpState.Finished, 304)]
    [InlineData("status/302", HttpState.Finished, 302)]
    [InlineData("cut", HttpState.Failed, 200)]
    [InlineData("silent", HttpState.TimedOut, 0)]
    [InlineData("stuck", HttpState.TimedOut, 200)]
    public void Every_answer_ends_the_request(string path, HttpState state, int status)
    {
        var http = state == HttpState.TimedOut ? _impatientHttp : _http;
        var call = WaitForEnd(done => http.Post(_server.Url + path, [], done));
        // A status of 200 without success means that the headers had come before the body broke
        // off. With 302 the request ends there: it doesn't follow the redirect to /echo. Of these
        // answers only 304 is a success.
        Assert.Equal((state, status, status == 304), (call.State, call.Status, call.IsSuccess));
    }

    [Fact]
    public void A_request_without_an_answer_ends_too()
    {
        Assert.Equal(HttpState.Failed, WaitForEnd(done => _http.Post("no address", [], done)).State);
        Assert.Equal(HttpState.Failed, WaitForEnd(done => _http.Post("file:///etc/passwd", [], done)).State);
        // FreePort has closed its listener again, so nobody answers at this port.
        Assert.Equal(HttpState.Failed, WaitForEnd(done => _http.Post($"http://127.0.0.1:{LocalWebServer.FreePort()}/", [], done)).State);
        Assert.Equal(HttpState.Aborted, WaitForEnd(done =>
        {
            var call = _http.Post(_server.Url + "silent", [], done);
            call.Abort();
            return call;
        }).State);
    }

    [Fact]
    public void A_server_that_accepts_nobody_is_given_up()
    {
        using var patient = new Http(_scene.Post, connectLimit: .5f);
        using var full = new TcpListener(IPAddress.Loopback, 0);
        // Nobody accepts, and the queue is as short as can be. The four sockets below fill it, so
        // that the next attempt hangs instead of being refused.
        full.Start(1);
        var crowd = Enumerable.Range(0, 4).Select(_ => new System.Net.Sockets.Socket(SocketType.Stream, ProtocolType.Tcp)).ToList();
        crowd.ForEach(socket => _ = socket.ConnectAsync(full.LocalEndpoint));
        Thread.Sleep(50);
        Assert.Equal(HttpState.ConnectTimedOut, WaitForEnd(done => patient.Post($"http://{full.LocalEndpoint}/", [], done)).State);
        crowd.ForEach(socket => socket.Dispose());
    }

    [Fact]
    public void One_server_gets_four_requests_at_a_time()
    {
        int ended = 0;
        var calls = Enumerable.Range(0, 12).Select(_ => _http.Post(_server.Url + "slow", [], _ => ended++)).ToList();
        StepUntil(() => ended == calls.Count);
        Assert.All(calls, call => Assert.True(call.IsSuccess));
        // Equal, not just at most: twelve calls must also use all the connections they may have.
        Assert.Equal(Http.ConnectionsPerServer, _mostOpenRequests);
    }

    HttpCall WaitForEnd(Func<Action<HttpCall>, HttpCall> start)
    {
        int thread = 0;
        var call = start(_ => thread = Environment.CurrentManagedThreadId);
        // No thread has the id 0, so this also tells when the callback has run. It must run on the
        // thread that steps the scene.
        StepUntil(() => thread != 0);
        Assert.Equal(Environment.CurrentManagedThreadId, thread);
        return call;
    }

    [Fact]
    public void Requests_set_out_in_the_order_in_which_they_were_asked()
    {
        var heard = new List<string>();
        using var http = new Http(_scene.Post, server: new RecordingHandler(heard));
        int ended = 0;
        for (int i = 0; i < 200; i++)
            http.Post($"http://world/{i}", [], _ => ended++);
        StepUntil(() => ended == 200);
        Assert.Equal(Enumerable.Range(0, 200).Select(static i => $"/{i}"), heard);
    }

    [Fact]
    public void An_answer_that_comes_sooner_is_not_heard_before_an_older_one()
    {
        var heard = new List<string>();
        // The second answer is ready about 100 ms sooner, but has to wait for the first.
        foreach (string path in (string[])["slow", "status/200"])
            _http.Post(_server.Url + path, [], _ => heard.Add(path));
        StepUntil(() => heard.Count == 2);
        Assert.Equal(["slow", "status/200"], heard);
    }

    [Fact]
    public void A_request_aborted_while_it_waits_for_another_ends_at_once_and_is_never_sent()
    {
        var heard = new List<string>();
        using var http = new Http(_scene.Post, server: new RecordingHandler(heard));
        int ended = 0;
        // RecordingHandler needs this lock, so the first request can't end while the test holds
        // it, and the second is aborted while it still waits behind it.
        lock (heard)
        {
            http.Post("http://world/1", [], _ => ended++);
            WaitForEnd(done =>
            {
                var call = http.Post("http://world/2", [], done);
                call.Abort();
                return call;
            });
            Assert.Equal(0, ended);
        }
        // A third request shows that the aborted one doesn't block those after it.
        http.Post("http://world/3", [], _ => ended++);
        StepUntil(() => ended == 2);
        Assert.Equal(["/1", "/3"], heard);
    }

    void StepUntil(Func<bool> until) => Patience.Until(until, () =>
    {
        _scene.Step(.005f);
        Thread.Sleep(5);
    });

    async Task Answer(HttpListenerContext call)
    {
        var answer = call.Response;
        switch (call.Request.Url!.AbsolutePath)
        {
            case "/echo":
                answer.ContentLength64 = call.Request.ContentLength64;
                await call.Request.InputStream.CopyToAsync(answer.OutputStream);
                break;
            case "/slow":
                int now = Interlocked.Increment(ref _openRequests);
                InterlockedMax(ref _mostOpenRequests, now);
                await Task.Delay(100);
                Interlocked.Decrement(ref _openRequests);
                break;
            case "/silent":
                // Not closed, so that the caller hears nothing, not even a status.
                return;
            case "/stuck" or "/cut":
                // Promises 100 bytes and sends 10. The flush makes status and headers leave before
                // the line is cut or falls silent.
                answer.ContentLength64 = 100;
                await answer.OutputStream.WriteAsync(new byte[10]);
                await answer.OutputStream.FlushAsync();
                if (call.Request.Url.AbsolutePath == "/cut")
                    answer.Abort();
                return;
            case var path:
                // The last part of the path is the status, so status/404 gives 404.
                answer.StatusCode = int.Parse(path.Split('/').Last());
                answer.RedirectLocation = answer.StatusCode == 302 ? "/echo" : null;
                break;
        }
        answer.Close();
    }

    static void InterlockedMax(ref int most, int now)
    {
        // Another thread may raise the value between the read and the exchange. With most at 2 and
        // now at 3, the exchange writes 3; if most has become 4 meanwhile, it fails, seen becomes
        // 4 and the loop ends.
        for (int seen = most; now > seen; seen = most)
            if (Interlocked.CompareExchange(ref most, now, seen) == seen)
                return;
    }

    sealed class RecordingHandler(List<string> heard) : HttpMessageHandler
    {
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            lock (heard)
                heard.Add(request.RequestUri!.AbsolutePath);
            return Task.FromResult(new HttpResponseMessage(HttpStatusCode.OK));
        }
    }
}
