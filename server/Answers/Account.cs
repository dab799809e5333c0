using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>Who comes in: in a world of one's own everybody is welcome, and is known from then on.</summary>
[Answers("/login.php")]
sealed class Account : IAnswer
{
    public static void Prepare(Database data) => Heroes.Prepare(data);

    public JsonObject Answer(Ask ask) => Ask.Yes(("accountid", Heroes.Number(ask)));
}
