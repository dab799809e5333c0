using System.Text.Json.Nodes;

namespace Gloamhold.Server;

/// <summary>Adds notices about rivals to the news and, while the hero is in the town, letters and prizes.</summary>
sealed class TownNews : INews
{
    public void AddNews(Ask ask, JsonObject news)
    {
        if (ask.Whole("maplv") >= Letters.FirstLayer && Notices.TakeLatest(ask) is { } feat)
            news["data"] = new JsonArray(new JsonObject { ["msg"] = feat.Write() });
        if (ask.Body["ingame"].As(false))
            return;
        Mountain.SendPrize(ask);
        SealedLand.SendPrizes(ask);
        CalendarRace.UpdateRaces(ask);
        if (Letters.GetUnconfirmed(ask) is { Count: > 0 } letters)
            news["maillist"] = letters;
    }
}
