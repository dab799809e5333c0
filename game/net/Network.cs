using System.Text.Json;
using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>Asks the game's servers. Whoever asks hears exactly once: of a good answer, or that there is none.</summary>
public sealed partial class Network : IDisposable
{
    /// <summary>The script that answers most requests of a hero, by their "rc".</summary>
    const string Game = "/game.php";

    readonly Http _http;
    readonly Wire _wire;
    readonly string _address;
    readonly Node _time = new("network", App.Scene.Root); // what is asked later
    readonly List<HttpCall> _awaited = []; // nothing can be touched until they are answered

    /// <param name="http">Over which the requests go.</param>
    /// <param name="address">Of all servers, without a slash at its end.</param>
    public Network(Http http, Wire wire, string address) => (_http, _wire, _address) = (http, wire, address);

    static GameApplication App => GameApplication.Instance;

    static DataManager Data => DataManager.Instance();

    static Player? Hero => App.GetPlayer();

    /// <summary>Ends what still runs. Notes that nobody has taken yet wait for the next start.</summary>
    public void Dispose()
    {
        if (Data._dicLogData.Count > 0)
            Data.SaveCacheData();
        _time.Destroy();
        _http.Dispose();
    }

    /// <summary>He has waited long enough: what he waits for isn't answered any more, and whoever asked for it hears so.</summary>
    public void GiveUp()
    {
        _awaited.ForEach(static call => call.Abort());
        if (_next is not { } waiting)
            return;
        _next = null;
        Tell(waiting, false);
    }

    /// <summary>Sends a request, with who asks.</summary>
    /// <param name="script">Which of the servers' scripts shall answer.</param>
    /// <param name="request">What is asked; who asks is added to it.</param>
    /// <param name="kind">What is asked, for the log.</param>
    /// <param name="answered">
    /// Gets the answer if its "result" is "success", unless <paramref name="any"/> is set. It reads all before it tells anybody: an answer that it can't use is none.
    /// </param>
    /// <param name="failed">Called in all other cases, also if another hero plays by now.</param>
    /// <param name="any">Other results are answers too.</param>
    void Ask(string script, JsonObject request, eNetworkError kind, Action<JsonObject>? answered = null, Action? failed = null, bool any = false)
    {
        var hero = Hero;
        AddaBaseInfoToParam(request);
        JsonObject? answer = null;
        var asked = _http.Post(_address + script, _wire.Pack(request), call =>
        {
            _awaited.Remove(call);
            if ((hero is null || hero == Hero) && answer is not null)
            {
                Try(() => hero?.TakeGifts(answer["gifts"] as JsonArray ?? []), "gifts");
                if ((any || IsGood(answer)) && Try(() => answered?.Invoke(answer), kind.ToString()))
                    return;
            }
            failed?.Invoke();
            if (call.State == HttpState.Aborted)
                App.Scene.Post(static () => Say("@noAnswer")); // it says more than what he hears of the refusal
        }, call => answer = Read(call, kind));
        if (App.Windows.IsWaiting)
            _awaited.Add(asked);
    }

    /// <summary>The server does what it was asked.</summary>
    static bool IsGood(JsonObject answer) => answer["result"].Text() == "success";

    /// <summary>The answer, or null if there is none that can be read.</summary>
    JsonObject? Read(HttpCall call, eNetworkError kind)
    {
        if (!call.Good)
        {
            Log.Warn($"{kind}: {call.Url} did not answer: {call.State} {call.Status} {call.Message}");
            return null;
        }
        JsonObject? answer = null;
        Try(() => answer = _wire.Unpack(call.Bytes), kind.ToString());
        return answer;
    }

    /// <summary>False if what the server said is of no use. The log doesn't repeat it: it may hold a save, or a secret.</summary>
    static bool Try(Action read, string what)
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

    /// <summary>Tells somebody who waits what has become of it, apart from the reading: if he stumbles, the answer was still good.</summary>
    static void Tell<T>(Action<T> who, T what) => App.Scene.Post(() => who(what));

    /// <summary>The same for who wants to hear nothing of a refusal but that there was one.</summary>
    static void Tell(bool good, JsonObject answer, Action<JsonObject>? answered, Action? failed) => App.Scene.Post(() =>
    {
        if (good)
            answered?.Invoke(answer);
        else
            failed?.Invoke();
    });
}
