using System.Text;
using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>
/// How requests and answers travel: JSON in plain ASCII, and every byte turned by a key that both sides know. That hides them from a passing look; it is no secret.
/// </summary>
public sealed class Wire(byte[] key)
{
    /// <summary>The key comes with the game's assets.</summary>
    public Wire(Assets assets) : this(Encoding.ASCII.GetBytes((assets.Text("wire.txt") ?? "").Trim()))
    {
    }

    public byte[] Pack(JsonObject message) => Turn(Encoding.ASCII.GetBytes(message.Write()));

    /// <exception cref="System.Text.Json.JsonException">It is no message.</exception>
    public JsonObject Unpack(byte[] bytes) => Json.ParseObject(Encoding.UTF8.GetString(Turn(bytes)));

    /// <summary>There and back again.</summary>
    public byte[] Turn(byte[] bytes) => key.Length == 0 ? bytes : [.. bytes.Select((value, i) => (byte)(value ^ key[i % key.Length]))];
}
