using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>A past summit duel.</summary>
/// <param name="IsChallenger">True if the hero was the challenger.</param>
/// <param name="Time">The server time of the duel, in seconds.</param>
public sealed record TopBattleDuel(bool Won, bool IsChallenger, string Foe, int Points, int Coins, uint Time)
{
    public static TopBattleDuel Read(JsonNode told) =>
        new(told["res"].As(0) == 1, told["isAtker"].As(0) == 1, told["targetname"].Text(), told["points"].As(0), told["coins"].As(0), told["time"].As(0u));
}
