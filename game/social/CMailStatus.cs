using System.Text.Json.Nodes;
using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>What a hero has done with a mail.</summary>
public sealed class CMailStatus : ISavedRecord<CMailStatus>
{
    /// <summary>A mail that everybody got.</summary>
    public const int Public = 2;

    public uint uMailID, uGetTime;
    public int nType, nHaveGet; // 0 while its gifts wait

    public JsonArray PackJsonData() => [uMailID.Digits(), nType.Digits(), nHaveGet.Digits(), uGetTime.Digits()];

    public static CMailStatus? Unpack(JsonNode? data) => data is JsonArray and [var id, var type, var got, var time]
        ? new() { uMailID = id.As(0u), nType = type.As(0), nHaveGet = got.As(0), uGetTime = time.As(0u) }
        : null;
}
