using System.Text.Json.Nodes;
using Gloamhold.Engine;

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
}
