using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>Answers the first step of a login. Nobody is refused, and a new hero gets his number here.</summary>
[Answers("/login.php")]
sealed class Account : IAnswer
{
    public static void Prepare(Database data) => HeroRegister.Prepare(data);

    public JsonObject Answer(Ask ask) => Ask.Yes(("accountid", HeroRegister.GetNumber(ask)));
}
