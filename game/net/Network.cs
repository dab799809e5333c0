using System.Text.Json;
using System.Text.Json.Nodes;
using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>Asks the game's servers. Whoever asks hears exactly once: of a good answer, or that there is none.</summary>
public sealed partial class Network
{
    /// <summary>The script that answers most requests of a hero, by their "rc".</summary>
    const string Game = "/game.php";

    readonly Http _http;
    readonly Wire _wire;
    readonly string _address;

    /// <param name="http">Over which the requests go.</param>
    /// <param name="address">Of all servers, without a slash at its end.</param>
    public Network(Http http, Wire wire, string address) => (_http, _wire, _address) = (http, wire, address);

    static GameApplication App => GameApplication.Instance;

    static DataManager Data => DataManager.Instance();

    static Player? Hero => App.GetPlayer();

    /// <summary>Sends a request, with who asks.</summary>
    /// <param name="script">Which of the servers' scripts shall answer.</param>
    /// <param name="request">What is asked; who asks is added to it.</param>
    /// <param name="kind">What is asked, for the log.</param>
    /// <param name="answered">Gets the answer if its "result" is "success", unless <paramref name="any"/> is set.</param>
    /// <param name="failed">Called in all other cases.</param>
    /// <param name="any">Other results are answers too.</param>
    void Ask(string script, JsonObject request, eNetworkError kind, Action<JsonObject>? answered = null, Action? failed = null, bool any = false)
    {
        AddaBaseInfoToParam(request);
        _http.Post(_address + script, _wire.Pack(request), call =>
        {
            if (Read(call, kind) is { } answer && (any || answer["result"].Text() == "success") && Try(answered, answer))
                return;
            failed?.Invoke();
        });
    }

    /// <summary>The answer, or null if there is none that can be read.</summary>
    JsonObject? Read(HttpCall call, eNetworkError kind)
    {
        if (!call.Good)
        {
            Log.Warn($"{kind}: {call.Url} did not answer: {call.State} {call.Status} {call.Message}");
            return null;
        }
        try
        {
            return _wire.Unpack(call.Bytes);
        }
        catch (JsonException fault)
        {
            Log.Error($"{call.Url} answered what nobody understands.", fault);
            return null;
        }
    }

    /// <summary>An answer that its reader can't use is none.</summary>
    static bool Try(Action<JsonObject>? answered, JsonObject answer)
    {
        try
        {
            answered?.Invoke(answer);
            return true;
        }
        catch (Exception fault) when (fault is JsonException or FormatException or InvalidOperationException or KeyNotFoundException)
        {
            Log.Error($"The server's answer is of no use: {answer.Write()}", fault);
            return false;
        }
    }
}
