/*
 * Builds the list of towns from a fixed array, in which a town's position gives its id, and adds
 * the names of the played heroes to each.
 */
using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>Returns the names of all towns, and the heroes of this machine who live there.</summary>
[Answers("/getworldserverdata.php")]
sealed class Towns : IAnswer
{
    static readonly string[] _names =
        ["Gloamhold;暮霭堡;暮靄堡;Глоумхолд", "Duskwater;暮水镇;暮水鎮;Сумеречье", "Lampwick;灯芯镇;燈芯鎮;Фитильск", "Coldspoon;冷勺镇;冷勺鎮;Холодноложье"];

    public static int TownCount => _names.Length;

    public JsonObject Answer(Ask ask)
    {
        // The lookup returns an empty sequence for a town without heroes, whose "heroes" is then
        // an empty text.
        var heroes = PlayedHeroTable.All(ask).ToLookup(static hero => hero.Town, static hero => hero.Name);
        var towns = _names.Select((name, i) => new JsonObject { ["id"] = i + 1, ["server_name"] = name, ["heroes"] = string.Join(", ", heroes[(uint)i + 1]) });
        return Ask.Yes(("action", ask.Text("action")), ("serverdata", new JsonArray([.. towns])));
    }
}
