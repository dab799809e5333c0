using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>A duel for the summit that is over.</summary>
/// <param name="Own">He was the one who challenged.</param>
/// <param name="Time">When it was, by the server's clock.</param>
public sealed record TopBattleDuel(bool Won, bool Own, string Foe, int Points, int Coins, uint Time)
{
    public static TopBattleDuel Read(JsonNode told) =>
        new(told["res"].As(0) == 1, told["isAtker"].As(0) == 1, told["targetname"].Text(), told["points"].As(0), told["coins"].As(0), told["time"].As(0u));
}
