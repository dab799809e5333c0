using System.Text.Json.Nodes;

namespace Gloamhold;

public sealed partial class Network
{
    /// <summary>Asks whether a name is still free in the hero's town. Without an answer it counts as free.</summary>
    public void RequestNameEnable(string name, Action<bool> answered) =>
        Ask("/nameenable.php", new JsonObject { ["name"] = name }, eNetworkError.eRequestNameError, answer =>
        {
            bool free = IsSuccess(answer);
            if (answer["name"].Text() != name)
                throw new FormatException("The server speaks of another name.");
            PostCallback(answered, free);
        }, () => PostCallback(answered, true), anyResult: true);
}
