using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>
/// The gifts of the server to each hero, apart from letters. They are numbered, and a save holds the number of the last one together with its content.
/// The game sends that number with each request and gets all later gifts: each one exactly once, even after a crash or with an older save. So gifts are never deleted.
/// </summary>
static class Gifts
{
    const string GiftsKey = "gifts"; // in requests the number of the last gift in the save, in answers the later gifts

    public static void Prepare(Database data) =>
        data.Run($"CREATE TABLE IF NOT EXISTS gift(player TEXT, number INTEGER, source TEXT, things TEXT, PRIMARY KEY(player, number))");

    /// <summary>Adds a gift. A count below 0 takes things from the hero.</summary>
    /// <param name="source">The reason, for the log.</param>
    /// <param name="things">Item ids with their counts, such as "1_50;2_300".</param>
    public static void Give(Ask ask, string source, string things)
    {
        if (things.Length == 0)
            return;
        long last = ask.Data.FirstValue($"SELECT max(number) FROM gift WHERE player = {ask.Player}", 0L);
        last = Math.Max(last, ask.Whole(GiftsKey)); // the save may hold later gifts if the database was lost and started anew
        ask.Data.Run($"INSERT INTO gift VALUES({ask.Player}, {last + 1}, {source}, {things})");
    }

    /// <summary>Returns items as text, in the format that all answers use: "1_50;2_300".</summary>
    public static string WriteItems(IEnumerable<CItemInfo> things) => string.Join(';', things.Select(static thing => $"{thing._uItemID}_{thing._nItemNum}"));

    /// <summary>Adds the gifts that the hero's save doesn't hold yet to an answer.</summary>
    public static void AddNewGifts(Ask ask, JsonObject answer)
    {
        if (ask.Body[GiftsKey] is null)
            return; // no hero is loaded yet
        JsonNode[] gifts = [.. ask.Data.Rows($"SELECT number, source, things FROM gift WHERE player = {ask.Player} AND number > {ask.Whole(GiftsKey)} ORDER BY number",
            static row => new JsonObject { ["id"] = row.GetInt64(0).ToJsonText(), ["source"] = row.GetString(1), ["things"] = row.GetString(2) })];
        if (gifts.Length > 0)
            answer[GiftsKey] = new JsonArray(gifts);
    }
}
