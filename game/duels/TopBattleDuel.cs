using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>A past summit duel.</summary>
/// <param name="IsChallenger">True if the hero was the challenger.</param>
/// <param name="Time">The server time of the duel, in seconds.</param>
public sealed record TopBattleDuel(bool Won, bool IsChallenger, string Foe, int Points, int Coins, uint Time)
{
    public static TopBattleDuel Read(JsonNode entry) =>
        new(entry["res"].As(0) == 1, entry["isAtker"].As(0) == 1, entry["targetname"].Text(), entry["points"].As(0), entry["coins"].As(0), entry["time"].As(0u));
}
