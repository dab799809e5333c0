using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>What a hero has done with a mail.</summary>
public sealed class CMailStatus : ISavedRecord<CMailStatus>
{
    /// <summary>The type of a mail that everybody got.</summary>
    public const int Public = 2;

    /// <summary>Values of <see cref="nHaveGet"/>. A mail with gifts waits until they are taken, one without gifts until it is read.</summary>
    public const int Waiting = 0, Taken = 1, Deleted = 2;

    public uint uMailID, uGetTime;
    public int nType, nHaveGet;

    public JsonArray PackJsonData() => [uMailID.ToJsonText(), nType.ToJsonText(), nHaveGet.ToJsonText(), uGetTime.ToJsonText()];

    public static CMailStatus? Unpack(JsonNode? data) => data is JsonArray and [var id, var type, var got, var time]
        ? new() { uMailID = id.As(0u), nType = type.As(0), nHaveGet = got.As(0), uGetTime = time.As(0u) }
        : null;
}
