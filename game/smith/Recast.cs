using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>The new property that a recast has drawn. It is saved until the player decides, even if he closes the game.</summary>
/// <param name="Gear">The instance id of the gear.</param>
/// <param name="Kind">The attribute. Either its value or its percentage is 0.</param>
public sealed record Recast(uint Gear, int Property, uint Kind, float Value, float Percent) : ISavedRecord<Recast>
{
    public JsonArray PackJsonData() => [Gear.ToJsonText(), Property.ToJsonText(), Kind.ToJsonText(), Value.ToJsonText(), Percent.ToJsonText()];

    public static Recast? Unpack(JsonNode? data) =>
        data is JsonArray { Count: 5 } saved && saved[0].TryAs(out uint gear) && saved[1].TryAs(out int property) && property is >= 0 and < Item.MaxProperties
        && saved[2].TryAs(out uint kind) && kind < (uint)eRoleAttr.eRAMax && saved[3].TryAs(out float value) && saved[4].TryAs(out float percent)
            ? new(gear, property, kind, value, percent) : null;
}
