using System.Text.Json.Nodes;
using Gloamhold.Engine;

namespace Gloamhold.Server;

/// <summary>What the town has for a hero who is at home: letters, and what others have done.</summary>
sealed class TownNews : INews
{
    public void Tell(Ask ask, JsonObject news)
    {
        if (ask.Body["ingame"].As(false))
            return;
        if (Letters.Waiting(ask) is { Count: > 0 } letters)
            news["maillist"] = letters;
        if (ask.Whole("maplv") >= Letters.FirstLayer && Notices.Take(ask) is { } feat)
            news["data"] = new JsonArray(new JsonObject { ["msg"] = feat.Write() });
    }
}
