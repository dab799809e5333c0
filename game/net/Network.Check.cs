using System.Text.Json.Nodes;

namespace Gloamhold;

// Asks before something costly counts.
public sealed partial class Network
{
    /// <summary>Asks whether what he wants to do now may count; <paramref name="answered"/> hears the answer, also if none comes.</summary>
    public void RequestCheckStatus(string type, Action<bool> answered) =>
        Ask("/checkstatus.php", new JsonObject { ["rc"] = "checkstatus", ["action"] = "status", ["type"] = type }, eNetworkError.eRequestCheckStatusFailed,
            answer => Tell(answered, answer["type"].Text() == type), () => answered(false));
}
