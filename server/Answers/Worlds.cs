using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>All towns by name. The first one is the hero's; the masons have sold their plan to the others too.</summary>
[Answers("/getworldserverdata.php")]
sealed class Worlds : IAnswer
{
    static readonly string[] _names =
        ["Gloamhold;暮霭堡;暮靄堡;Глоумхолд", "Duskwater;暮水镇;暮水鎮;Сумеречье", "Lampwick;灯芯镇;燈芯鎮;Фитильск", "Coldspoon;冷勺镇;冷勺鎮;Холодноложье"];

    public static int Towns => _names.Length;

    public JsonObject Answer(Ask ask) => Ask.Yes(("action", ask.Text("action")),
        ("serverdata", new JsonArray([.. _names.Select(static (name, i) => new JsonObject { ["id"] = i + 1, ["server_name"] = name })])));
}
