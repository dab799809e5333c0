using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>Returns the pets that are on offer for shards: three each week, in turn.</summary>
[Answers("/getpetrechagelist.php")]
sealed class PetMarket : IAnswer, INews
{
    public const uint PetsPerWeek = 3;

    static readonly uint[] _pets = [.. Enumerable.Range(102, 10).Select(static family => (uint)family * 10_000)]; // ten kinds of pets, each with the id of its lowest grade

    /// <summary>The weeks until every pet has been on offer. The game gets the offers of all these weeks.</summary>
    static readonly int _weeksAhead = (int)MathF.Ceiling(_pets.Length / (float)PetsPerWeek);

    public static uint[] PetsOfWeek(uint week) => [.. Enumerable.Range(0, (int)PetsPerWeek).Select(i => _pets[(week * PetsPerWeek + i) % _pets.Length])];

    public JsonObject Answer(Ask ask)
    {
        uint week = (uint)ask.Week;
        return Ask.Yes(("version", week), ("petlist", new JsonArray([.. Enumerable.Range((int)week, _weeksAhead).Select(week => Offer((uint)week, ask.Town))])));
    }

    static JsonObject Offer(uint week, uint town) => new()
    {
        ["id"] = week,
        ["starttime"] = Calendar.StartOfWeek(week),
        ["endtime"] = Calendar.StartOfWeek(week + 1) - 1,
        ["petidlist"] = string.Join(';', PetsOfWeek(week)),
        ["serverid"] = town,
    };

    public void AddNews(Ask ask, JsonObject news) => news["pet_rechange_version"] = $"{ask.Week}";
}
