using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>Accepts the game's log of purchases. Nothing is saved, because the player pays no real money.</summary>
[Answers("/game.php", "paylog")]
sealed class PurchaseLog : IAnswer
{
    public JsonObject Answer(Ask ask) => Ask.Yes();
}
