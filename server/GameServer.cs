using System.Net;
using System.Reflection;
using System.Text.Json;
using System.Text.Json.Nodes;
using Gloamhold.Engine;

namespace Gloamhold.Server;

/// <summary>
/// The game's own server. It lives in the game's process and answers behind its requests: no port is open, and nothing must be started.
/// All that it keeps is one database; a request is kept whole or not at all.
/// </summary>
public sealed class GameServer : HttpMessageHandler
{
    readonly Wire _wire;
    readonly Lazy<Database> _data;
    readonly Dictionary<string, IAnswer> _answers = [];
    readonly Lock _one = new();
    bool _closed;

    /// <param name="file">The database; none keeps all in memory. The first request opens it, so that the game's start doesn't wait.</param>
    public GameServer(Wire wire, string? file = null)
    {
        _wire = wire;
        Type[] types = [.. typeof(GameServer).Assembly.GetTypes().Where(static type => type.GetCustomAttributes<AnswersAttribute>().Any())];
        foreach (var type in types)
        {
            var answer = (IAnswer)Activator.CreateInstance(type)!;
            foreach (var request in type.GetCustomAttributes<AnswersAttribute>())
                _answers.Add(request.Request, answer);
        }
        _data = new(() =>
        {
            var data = file is null ? new() : Database.OpenPatiently(file);
            Gifts.Prepare(data);
            foreach (var type in types)
                type.GetMethod(nameof(IAnswer.Prepare))?.Invoke(null, [data]);
            return data;
        });
    }

    /// <summary>The clock that all answers go by.</summary>
    public Func<DateTimeOffset> Clock { get; init; } = static () => DateTimeOffset.UtcNow;

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
    {
        byte[] body = request.Content is null ? [] : await request.Content.ReadAsByteArrayAsync(cancellationToken);
        try
        {
            var answer = Answer(request.RequestUri!.AbsolutePath, _wire.Unpack(body), cancellationToken);
            return answer is null ? new(HttpStatusCode.NotFound) : new(HttpStatusCode.OK) { Content = new ByteArrayContent(_wire.Pack(answer)) };
        }
        catch (JsonException)
        {
            return new(HttpStatusCode.BadRequest);
        }
        catch (Exception fault) when (fault is not OperationCanceledException)
        {
            Log.Error($"The server stumbled over {request.RequestUri}", fault);
            return new(HttpStatusCode.InternalServerError);
        }
    }

    protected override void Dispose(bool disposing)
    {
        if (disposing)
            lock (_one)
            {
                _closed = true;
                if (_data.IsValueCreated)
                    _data.Value.Dispose();
            }
        base.Dispose(disposing);
    }

    JsonObject? Answer(string script, JsonObject body, CancellationToken unwanted)
    {
        string name = $"{script} {body["rc"].Text()}".TrimEnd(), what = (body["action"] ?? body["option"]).Text();
        if (!_answers.TryGetValue($"{name} {what}", out var answer) && !_answers.TryGetValue(name, out answer) && !_answers.TryGetValue(script, out answer))
            return null;
        lock (_one)
            return _closed ? null : _data.Value.Together(() =>
            {
                unwanted.ThrowIfCancellationRequested(); // the database was held, and he has given it up
                var ask = new Ask(body, _data.Value, (uint)Clock().ToUnixTimeSeconds());
                var told = answer.Answer(ask);
                Gifts.Tell(ask, told);
                return told;
            });
    }
}
