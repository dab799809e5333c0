using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>A store product that the hero has taken or was given.</summary>
public sealed class CBuyRecord : ISavedRecord<CBuyRecord>
{
    public float _fAmount; // dollars
    public string _strProduct = "";
    public uint _Time;
    public int _nResend; // 1 for a gift, else 0

    public JsonArray PackJsonData() => [_fAmount.ToJsonText(), _Time.ToJsonText(), _strProduct, _nResend.ToJsonText()];

    public static CBuyRecord? Unpack(JsonNode? data) => data is JsonArray and [var amount, var time, var product, var resend]
        ? new() { _fAmount = amount.As(0f), _Time = time.As(0u), _strProduct = product.Text(), _nResend = resend.As(0) }
        : null;
}
