using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>A note of something that the hero got or paid.</summary>
/// <param name="Id">Counts the hero's notes.</param>
/// <param name="Time">By the world's clock.</param>
/// <param name="Res">The id of the currency or thing.</param>
/// <param name="Source">Who gave or took it, such as "Shop.OnBuy".</param>
public sealed record Loginfo(ulong Id, uint Player, uint Time, uint Res, long Count, string Source)
{
    /// <summary>As it travels: seven texts, the sixth for what else there may be to say.</summary>
    public JsonArray PackJsonData() => [Id.Digits(), Time.Digits(), Res.Digits(), Count.Digits(), Source, "", Player.Digits()];

    /// <summary>A note as it was packed; null if it is none.</summary>
    public static Loginfo? Unpack(JsonNode? data) => data is JsonArray { Count: 7 } note && note[0].TryAs(out ulong id)
        ? new(id, note[6].As(0u), note[1].As(0u), note[2].As(0u), note[3].As(0L), note[4].Text())
        : null;
}
