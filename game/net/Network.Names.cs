using System.Text.Json.Nodes;

namespace Gloamhold;

// Two of a town can't go by the same name.
public sealed partial class Network
{
    /// <summary>Asks whether a name is still free in the hero's town. If no answer comes, nobody minds.</summary>
    public void RequestNameEnable(string name, Action<bool> answered) =>
        Ask("/nameenable.php", new JsonObject { ["name"] = name }, eNetworkError.eRequestNameError, answer =>
        {
            bool free = IsGood(answer);
            if (answer["name"].Text() != name)
                throw new FormatException("The server speaks of another name.");
            Tell(answered, free);
        }, () => Tell(answered, true), any: true);
}
