using System.Text.Json;
using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>The state of the summit duel for the hero, as the server last sent it.</summary>
/// <param name="EndTime">The server time at which the week ends.</param>
/// <param name="Level">The level of the hero's league, from 1 to <see cref="LevelCount"/>.</param>
/// <param name="Rank">The hero's place in the league; 0 for none.</param>
/// <param name="DuelsToday">The number of duels that the hero has begun today. The first ones are free: <paramref name="FreeDuels"/> a day.</param>
/// <param name="LastPlaceUp">The last place from which a hero moves up a level at the end of the week.</param>
/// <param name="FirstPlaceDown">The first place from which a hero moves down a level at the end of the week.</param>
/// <param name="Players">The heroes of the league, the best first. Their points are in <see cref="PlayerInfo._keyvalue"/>.</param>
/// <param name="Bought">How often the hero has bought each limited offer this week, by its id.</param>
/// <param name="LastLevel">The level of last week, if the player hasn't been told yet how that ended; 0 if he has.</param>
public sealed record TopBattleState(uint EndTime, int Level, uint Rank, long Points, int DuelsToday, int FreeDuels, int LastPlaceUp, int FirstPlaceDown, int Coins,
    IReadOnlyList<PlayerInfo> Players, IReadOnlyDictionary<uint, int> Bought, int LastLevel)
{
    public const int LevelCount = 6;

    const uint LevelNameBase = 40090147; // the id of a level's name is this plus the level

    /// <summary>The price of the next duel in gems.</summary>
    public int Price => PriceAfter(DuelsToday - FreeDuels);

    /// <summary>Returns the price of a duel in gems, after <paramref name="paid"/> paid ones today. A negative number means that free ones are left.</summary>
    public static int PriceAfter(int paid) =>
        paid >= 0 && DataManager.Instance().GetGameConfig()._topbattleJew is { Length: > 0 } prices ? prices[Math.Min(paid, prices.Length - 1)] : 0;

    public static string NameOf(int level) => Records.Text((uint)(LevelNameBase + level));

    /// <summary>Returns 1 if a hero at this place moves up at the end of the week, -1 if he moves down, and 0 if he stays.</summary>
    public int MoveFrom(uint place) => place == 0 ? 0 : place <= LastPlaceUp && Level < LevelCount ? 1 : place >= FirstPlaceDown && Level > 1 ? -1 : 0;

    /// <summary>Returns how many the hero can buy at once: 1 of an unlimited offer, and 0 of something that he can only have once and already has.</summary>
    public int MaxPurchaseOf(TopBattleShopData ware) => DataManager.Instance().HaveGetItem(ware._itemID) ? 0
        : ware._buytime == 0 ? 1 : Math.Max(0, ware._buytime - Bought.GetValueOrDefault(ware.id));

    /// <exception cref="FormatException">The answer is incomplete.</exception>
    public static TopBattleState Read(JsonObject answer)
    {
        if (!answer["endtime"].TryAs(out uint end) || !answer["level"].TryAs(out int level) || level is < 1 or > LevelCount || answer["top_players"] is not JsonArray rows)
            throw new FormatException("The league isn't whole.");
        var players = PlayerInfo.ReadAll(rows, "points");
        foreach (var (player, row) in players.Zip(rows.OfType<JsonObject>()))
            player._strPFKey = row["uuid"].Text();
        int lastLevel = answer["new_battle"].As(false) ? Math.Clamp(answer["lastlevel"].As(level), 1, LevelCount) : 0;
        return new(end, level, answer["rank"].As(0u), answer["points"].As(0L), answer["challenge"].As(0), answer["challengemax"].As(0),
            answer["level_up"].As(0), answer["level_down"].As(int.MaxValue), answer["coins"].As(0), players, ReadBought(answer["shop"].Text()), lastLevel);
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
