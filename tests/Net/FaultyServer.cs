using System.Collections.Concurrent;
using System.Net;
using Gloamhold.Server;

namespace Gloamhold.Tests;

/// <summary>The game's server, whose answers can be disturbed. Logs all requests and results.</summary>
sealed class FaultyServer(Wire wire, GameServer server) : DelegatingHandler(server)
{
    /// <summary>Replaces or delays the answers of the server. Null lets them through.</summary>
    public Func<Task<HttpResponseMessage>, Task<HttpResponseMessage>>? AlterAnswer { get; set; }

    /// <summary>Script, name, action and result of each request, such as "/game.php msg list success".</summary>
    public ConcurrentQueue<string> RequestLog { get; } = [];

    public static Task<HttpResponseMessage> AnswerWith(byte[] bytes) => Task.FromResult(new HttpResponseMessage(HttpStatusCode.OK) { Content = new ByteArrayContent(bytes) });

    /// <summary>Returns an answer that breaks off in its middle.</summary>
    public static async Task<HttpResponseMessage> CutOff(Task<HttpResponseMessage> answer)
    {
        byte[] whole = await (await answer).Content.ReadAsByteArrayAsync();
        return new(HttpStatusCode.OK) { Content = new StreamContent(new TornStream(whole[..(whole.Length / 2)])) };
    }

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
    {
        var fields = wire.Unpack(await request.Content!.ReadAsByteArrayAsync(cancellationToken));
        var answer = await base.SendAsync(request, cancellationToken);
        string script = request.RequestUri!.AbsolutePath, result = answer.IsSuccessStatusCode ? wire.Unpack(await answer.Content.ReadAsByteArrayAsync(cancellationToken))["result"].Text() : "";
        string name = script is "/game.php" or "/serverlog.php" ? $" {fields["rc"].Text()}" : "", action = fields["action"] is { } one ? $" {one.Text()}" : "";
        RequestLog.Enqueue($"{script}{name}{action} {result}");
        return AlterAnswer is null ? answer : await AlterAnswer(Task.FromResult(answer));
    }

    sealed class TornStream(byte[] part) : MemoryStream(part)
    {
        public override ValueTask<int> ReadAsync(Memory<byte> buffer, CancellationToken cancellationToken = default) =>
            Position < Length ? base.ReadAsync(buffer, cancellationToken) : throw new IOException("The line is dead.");
    }
}
