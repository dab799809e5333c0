using System.Text;
using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>Encodes requests and answers: JSON in ASCII, with every byte changed by a key that both sides know. That only hides them from a casual look.</summary>
public sealed class Wire(byte[] key)
{
    /// <summary>Reads the key from the game's assets.</summary>
    public Wire(Assets assets) : this(Encoding.ASCII.GetBytes((assets.Text("wire.txt") ?? "").Trim()))
    {
    }

    public byte[] Pack(JsonObject message) => ApplyKey(Encoding.ASCII.GetBytes(message.Write()));

    /// <exception cref="System.Text.Json.JsonException">The bytes are no message.</exception>
    public JsonObject Unpack(byte[] bytes) => Json.ParseObject(Encoding.UTF8.GetString(ApplyKey(bytes)));

    /// <summary>Encodes plain bytes, or decodes encoded ones.</summary>
    public byte[] ApplyKey(byte[] bytes) => key.Length == 0 ? bytes : [.. bytes.Select((value, i) => (byte)(value ^ key[i % key.Length]))];
}
