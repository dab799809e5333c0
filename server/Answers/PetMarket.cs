using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>Three of the pets that don't come by themselves can be had for shards each week; then it is others' turn.</summary>
[Answers("/getpetrechagelist.php")]
sealed class PetMarket : IAnswer, INews
{
    public const uint AtATime = 3;

    static readonly uint[] _pets = [.. Enumerable.Range(102, 10).Select(static family => (uint)family * 10_000)];

    /// <summary>Weeks until each has had its turn: he is told so far ahead.</summary>
    static readonly int _round = (int)MathF.Ceiling(_pets.Length / (float)AtATime);

    /// <summary>The pets of a week.</summary>
    public static uint[] Of(uint week) => [.. Enumerable.Range(0, (int)AtATime).Select(i => _pets[(week * AtATime + i) % _pets.Length])];

    public JsonObject Answer(Ask ask)
    {
        uint week = (uint)ask.Week;
        return Ask.Yes(("version", week), ("petlist", new JsonArray([.. Enumerable.Range((int)week, _round).Select(week => Offer((uint)week, ask.Town))])));
    }

    static JsonObject Offer(uint week, uint town) => new()
    {
        ["id"] = week,
        ["starttime"] = Calendar.StartOfWeek(week),
        ["endtime"] = Calendar.StartOfWeek(week + 1) - 1,
        ["petidlist"] = string.Join(';', Of(week)),
        ["serverid"] = town,
    };

    public void Tell(Ask ask, JsonObject news) => news["pet_rechange_version"] = $"{ask.Week}";
}
