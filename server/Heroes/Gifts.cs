using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>
/// What the world hands a hero besides letters, in its order. The number of the last one that he has had stands in the same save as what was in it,
/// and comes with each of his requests: every answer brings what follows on that. So he gets all of it once, whenever the game is torn away and
/// whichever of his saves goes on. For this nothing is ever taken off the list.
/// </summary>
static class Gifts
{
    const string Key = "gifts"; // in requests the number, in answers what follows

    public static void Prepare(Database data) =>
        data.Run($"CREATE TABLE IF NOT EXISTS gift(player TEXT, number INTEGER, source TEXT, things TEXT, PRIMARY KEY(player, number))");

    /// <summary>Hands him something; a count below 0 takes it.</summary>
    /// <param name="source">For his log.</param>
    /// <param name="things">"1_50;2_300".</param>
    public static void Give(Ask ask, string source, string things)
    {
        if (things.Length == 0)
            return;
        long last = ask.Data.One($"SELECT max(number) FROM gift WHERE player = {ask.Player}", 0L);
        last = Math.Max(last, ask.Whole(Key)); // he may know more than a world that was lost and began anew
        ask.Data.Run($"INSERT INTO gift VALUES({ask.Player}, {last + 1}, {source}, {things})");
    }

    /// <summary>Things and how many of each, as all answers tell them.</summary>
    public static string Write(IEnumerable<CItemInfo> things) => string.Join(';', things.Select(static thing => $"{thing._uItemID}_{thing._nItemNum}"));

    /// <summary>Adds to an answer what he hasn't had.</summary>
    public static void Tell(Ask ask, JsonObject answer)
    {
        if (ask.Body[Key] is null)
            return; // nobody plays yet
        JsonNode[] gifts = [.. ask.Data.Rows($"SELECT number, source, things FROM gift WHERE player = {ask.Player} AND number > {ask.Whole(Key)} ORDER BY number",
            static row => new JsonObject { ["id"] = row.GetInt64(0).Digits(), ["source"] = row.GetString(1), ["things"] = row.GetString(2) })];
        if (gifts.Length > 0)
            answer[Key] = new JsonArray(gifts);
    }
}
