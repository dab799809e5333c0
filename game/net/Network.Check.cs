using System.Text.Json.Nodes;

namespace Gloamhold;

public sealed partial class Network
{
    /// <summary>Asks the server whether an action is allowed. Without an answer, <paramref name="answered"/> gets false.</summary>
    public void RequestCheckStatus(string type, Action<bool> answered) =>
        Ask("/checkstatus.php", new JsonObject { ["rc"] = "checkstatus", ["action"] = "status", ["type"] = type }, eNetworkError.eRequestCheckStatusFailed,
            answer => PostCallback(answered, answer["type"].Text() == type), () => answered(false), waits: true);
}
