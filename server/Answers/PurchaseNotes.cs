using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>Takes note of purchases. No money has changed hands, so nothing is kept.</summary>
[Answers("/game.php", "paylog")]
sealed class PurchaseNotes : IAnswer
{
    public JsonObject Answer(Ask ask) => Ask.Yes();
}
