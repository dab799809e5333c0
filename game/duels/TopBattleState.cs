using System.Text.Json;
using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>How the summit duel stands for the hero, as the world last told it.</summary>
/// <param name="EndTime">When this week's places are settled, by the server's clock.</param>
/// <param name="Level">The height of his league, from 1 to <see cref="Levels"/>.</param>
/// <param name="Rank">His place in it; 0 for none.</param>
/// <param name="Used">Duels that he has begun today; <paramref name="Free"/> of them cost nothing.</param>
/// <param name="Up">Down to this place one climbs.</param>
/// <param name="Down">From this place on one comes down.</param>
/// <param name="Players">The league, the best first. Their <see cref="PlayerInfo._keyvalue"/> are their points.</param>
/// <param name="Bought">How often he has bought what isn't sold without end, by its row.</param>
/// <param name="LastLevel">The height of last week, if that is just over; otherwise 0.</param>
public sealed record TopBattleState(uint EndTime, int Level, uint Rank, long Points, int Used, int Free, int Up, int Down, int Coins,
    IReadOnlyList<PlayerInfo> Players, IReadOnlyDictionary<uint, int> Bought, int LastLevel)
{
    public const int Levels = 6;

    const uint FirstName = 40090147; // text of the height 0, which there isn't

    /// <summary>What the next duel costs in gems.</summary>
    public int Price => PriceAfter(Used - Free);

    /// <summary>What a duel costs in gems after so many that weren't free.</summary>
    public static int PriceAfter(int paid) =>
        paid >= 0 && DataManager.Instance().GetGameConfig()._topbattleJew is { Length: > 0 } prices ? prices[Math.Min(paid, prices.Length - 1)] : 0;

    public static string NameOf(int level) => Records.Text((uint)(FirstName + level));

    /// <summary>1 for a place from which one climbs, -1 for one from which one comes down, and 0 for all others.</summary>
    public int WayFrom(uint place) => place == 0 ? 0 : place <= Up && Level < Levels ? 1 : place >= Down && Level > 1 ? -1 : 0;

    /// <summary>How many of a ware he can have at once. What is sold without end is sold one by one, and nobody pays for a second one of what he can only have once.</summary>
    public int LeftOf(TopBattleShopData ware) => DataManager.Instance().HaveGetItem(ware._itemID) ? 0
        : ware._buytime == 0 ? 1 : Math.Max(0, ware._buytime - Bought.GetValueOrDefault(ware.id));

    /// <exception cref="FormatException">It isn't whole.</exception>
    public static TopBattleState Read(JsonObject told)
    {
        if (!told["endtime"].TryAs(out uint end) || !told["level"].TryAs(out int level) || level is < 1 or > Levels || told["top_players"] is not JsonArray rows)
            throw new FormatException("The league isn't whole.");
        var players = PlayerInfo.ReadAll(rows, "points");
        foreach (var (player, row) in players.Zip(rows.OfType<JsonObject>()))
            player._strPFKey = row["uuid"].Text();
        int lastLevel = told["new_battle"].As(false) ? Math.Clamp(told["lastlevel"].As(level), 1, Levels) : 0;
        return new(end, level, told["rank"].As(0u), told["points"].As(0L), told["challenge"].As(0), told["challengemax"].As(0),
            told["level_up"].As(0), told["level_down"].As(int.MaxValue), told["coins"].As(0), players, ReadBought(told["shop"].Text()), lastLevel);
    }

    static Dictionary<uint, int> ReadBought(string text)
    {
        try
        {
            return text.Length > 0 && Json.Parse(text) is JsonObject all
                ? all.Where(static one => uint.TryParse(one.Key, out _)).ToDictionary(static one => uint.Parse(one.Key), static one => one.Value.As(0)) : [];
        }
        catch (JsonException)
        {
            return [];
        }
    }
}
