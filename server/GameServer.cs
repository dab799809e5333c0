using System.Net;
using System.Reflection;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>
/// The game's own server. It runs in the game's process and answers its requests directly: no port is open, and nothing has to be started.
/// All its data is in one database. Each request runs in one transaction, so its changes are saved completely or not at all.
/// </summary>
public sealed class GameServer : HttpMessageHandler
{
    static readonly TimeSpan _retryDelay = TimeSpan.FromSeconds(20); // until the next try to open an unusable file

    static readonly Type[] _answerTypes = [.. typeof(GameServer).Assembly.GetTypes().Where(static type => type.GetCustomAttributes<AnswersAttribute>().Any())];

    static readonly Action<Database>[] _tableCreators =
        [Gifts.Prepare, .. from type in _answerTypes let prepare = type.GetMethod(nameof(IAnswer.Prepare)) where prepare is not null select prepare.CreateDelegate<Action<Database>>()];

    readonly Wire _wire;
    readonly string? _file;
    readonly Dictionary<string, IAnswer> _answers = [];
    readonly Lock _lock = new();
    Database? _data;
    DateTimeOffset _lastOpenAttempt;
    bool _closed;

    /// <param name="file">The database file; null keeps all data in memory. The first request opens the file, so that the game starts faster.</param>
    public GameServer(Wire wire, string? file = null)
    {
        (_wire, _file) = (wire, file);
        foreach (var type in _answerTypes)
        {
            var answer = (IAnswer)Activator.CreateInstance(type)!;
            foreach (var request in type.GetCustomAttributes<AnswersAttribute>())
                _answers.Add(request.Request, answer);
        }
    }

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
            lock (_lock)
            {
                _closed = true;
                _data?.Dispose();
            }
        base.Dispose(disposing);
    }

    JsonObject? Answer(string script, JsonObject body, CancellationToken cancellation)
    {
        string name = $"{script} {body["rc"].Text()}".TrimEnd(), action = (body["action"] ?? body["option"]).Text();
        if (!_answers.TryGetValue($"{name} {action}", out var answer) && !_answers.TryGetValue(name, out answer) && !_answers.TryGetValue(script, out answer))
            return null;
        lock (_lock)
        {
            if (_closed)
                return null;
            if (_file is not null && DataFolder.IsDiskNearlyFull)
                throw new IOException("What is left on the disk is for the hero's save.");
            var data = Open();
            return data.RunInTransaction(() =>
            {
                cancellation.ThrowIfCancellationRequested(); // the game may have given up while the database was locked
                var ask = new Ask(body, data, (uint)Clock().ToUnixTimeSeconds());
                var response = answer.Answer(ask);
                Gifts.AddNewGifts(ask, response);
                return response;
            });
        }
    }

    /// <summary>Returns the database. While its file can't be used, that is a temporary one in memory, and the file is tried again now and then.</summary>
    Database Open()
    {
        if (_data is { IsTemporary: false } || _data is not null && (Clock() - _lastOpenAttempt).Duration() < _retryDelay)
            return _data;
        _lastOpenAttempt = Clock();
        var data = Database.OpenOrReplace(_file, static data => Array.ForEach(_tableCreators, prepare => prepare(data)));
        if (data.IsTemporary && _data is not null)
        {
            data.Dispose(); // the earlier temporary database already has data
            return _data;
        }
        _data?.Dispose();
        return _data = data;
    }
}
