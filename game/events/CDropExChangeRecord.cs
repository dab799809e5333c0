using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>How often the hero has taken an offer of an event, and when he first did.</summary>
public sealed class CDropExChangeRecord : ISavedRecord<CDropExChangeRecord>
{
    public uint _uEventID, _Time;
    public int _nIndex, _nNum;

    public JsonArray PackJsonData() => [_uEventID.ToJsonText(), _nIndex.ToJsonText(), _nNum.ToJsonText(), _Time.ToJsonText()];

    public static CDropExChangeRecord? Unpack(JsonNode? data) => data is JsonArray and [var id, var index, var number, var time]
        ? new() { _uEventID = id.As(0u), _nIndex = index.As(0), _nNum = number.As(0), _Time = time.As(0u) }
        : null;
}
