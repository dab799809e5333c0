using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>Returns the saved copy of the hero to whom a recovery code belongs.</summary>
[Answers("/recoverydata.php")]
sealed class Recovery : IAnswer
{
    public JsonObject Answer(Ask ask) => HeroRegister.FindByCode(ask, ask.Text("code")) is var (player, copy) ? Ask.Yes(("uuid", player), ("data", copy)) : Ask.No();
}
