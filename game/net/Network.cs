using System.Text.Json;
using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>Sends the game's requests to the server. Each request calls back exactly once: with a valid answer, or to say that there is none.</summary>
public sealed partial class Network : IDisposable
{
    /// <summary>The server script that answers most requests about a hero, by their "rc".</summary>
    const string Game = "/game.php";

    readonly Http _http;
    readonly Wire _wire;
    readonly string _address;
    readonly Node _timers = new("network", App.Scene.Root);
    readonly List<HttpCall> _blockingCalls = []; // the player can't click anything until these are answered

    /// <param name="address">The server's address, without a slash at the end.</param>
    public Network(Http http, Wire wire, string address) => (_http, _wire, _address) = (http, wire, address);

    static GameApplication App => GameApplication.Instance;

    static DataManager Data => DataManager.Instance();

    static Player? Hero => App.GetPlayer();

    /// <summary>Ends all requests. Unsent log entries are saved for the next start.</summary>
    public void Dispose()
    {
        if (Data._dicLogData.Count > 0)
            Data.SaveCacheData();
        _timers.Destroy();
        _http.Dispose();
    }

    /// <inheritdoc cref="Http.WaitForAnswers"/>
    public void WaitForAnswers() => _http.WaitForAnswers();

    /// <summary>Aborts the requests that keep the player from clicking. Their callers are told that there is no answer.</summary>
    public void AbortBlockingCalls()
    {
        _blockingCalls.ForEach(static call => call.Abort());
        if (_afterNextCopy is not { } waiting)
            return;
        _afterNextCopy = null;
        PostCallback(waiting, false);
    }

    /// <summary>Sends a request.</summary>
    /// <param name="script">The server script that answers.</param>
    /// <param name="request">The request. The hero and the build are added to it.</param>
    /// <param name="kind">The kind of request, for the log.</param>
    /// <param name="answered">Called with the answer if its "result" is "success". Must read all of it before changing anything: if that throws, the request has failed.</param>
    /// <param name="failed">Called in all other cases, also if another hero has replaced this one meanwhile.</param>
    /// <param name="anyResult">True if <paramref name="answered"/> also gets answers with another "result".</param>
    /// <param name="waits">True if the player can't click anything until the answer is there. Otherwise he could pay or take something twice.</param>
    void Ask(string script, JsonObject request, eNetworkError kind, Action<JsonObject>? answered = null, Action? failed = null, bool anyResult = false, bool waits = false)
    {
        if (waits)
            App.Windows.ShowWaitingWnd(true);
        var hero = Hero;
        AddaBaseInfoToParam(request);
        JsonObject? answer = null;
        var asked = _http.Post(_address + script, _wire.Pack(request), call =>
        {
            _blockingCalls.Remove(call);
            App.Windows.Changed(); // they may show what the answer changes, or that there is none
            if (call.IsSuccess)
                App.Windows.ExtendWait();
            if (waits)
                App.Scene.Post(static () => App.Windows.ShowWaitingWnd(false)); // posted, so that no click comes between the wait and a posted callback
            if ((hero is null || hero == Hero) && answer is not null)
            {
                TryRead(() => hero?.TakeGifts(answer["gifts"] as JsonArray ?? []), "gifts");
                if ((anyResult || IsSuccess(answer)) && TryRead(() => answered?.Invoke(answer), kind.ToString()))
                    return;
            }
            failed?.Invoke();
            if (call.State == HttpState.Aborted)
                App.Scene.Post(static () => ShowHint("@noAnswer")); // posted, so that it follows the caller's hint, which says less
        }, call => answer = ReadAnswer(call, kind));
        if (App.Windows.IsWaiting)
            _blockingCalls.Add(asked);
    }

    static bool IsSuccess(JsonObject answer) => answer["result"].Text() == "success";

    /// <summary>Returns the answer; null if there is none or it can't be read.</summary>
    JsonObject? ReadAnswer(HttpCall call, eNetworkError kind)
    {
        if (!call.IsSuccess)
        {
            Log.Warn($"{kind}: {call.Url} did not answer: {call.State} {call.Status} {call.Message}");
            return null;
        }
        JsonObject? answer = null;
        TryRead(() => answer = _wire.Unpack(call.Bytes), kind.ToString());
        return answer;
    }

    /// <summary>Reads something in an answer. Returns false if it is invalid. The log doesn't quote it, because it may contain a save or a secret.</summary>
    static bool TryRead(Action read, string what)
    {
        try
        {
            read();
            return true;
        }
        catch (Exception fault) when (fault is JsonException or FormatException or InvalidOperationException or KeyNotFoundException)
        {
            Log.Warn($"What the server said is of no use ({what}). {fault.GetType().Name}{Environment.NewLine}{fault.StackTrace}");
            return false;
        }
    }

    /// <summary>Runs a callback after the answer has been read, so that an exception in the callback doesn't make the answer invalid.</summary>
    static void PostCallback(Action callback) => App.Scene.Post(() =>
    {
        App.Windows.Changed();
        callback();
    });

    /// <inheritdoc cref="PostCallback(Action)"/>
    static void PostCallback<T>(Action<T> callback, T argument) => PostCallback(() => callback(argument));

    /// <summary>Runs one of two callbacks after the answer has been read: the first if the server has agreed, the second if it has refused.</summary>
    static void PostCallback(bool good, JsonObject answer, Action<JsonObject>? answered, Action? failed) => PostCallback(() =>
    {
        if (good)
            answered?.Invoke(answer);
        else
            failed?.Invoke();
    });
}
