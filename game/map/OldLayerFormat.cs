using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>Converts a layer that an older build has saved to today's format, so that no other code has to know the old one.</summary>
static class OldLayerFormat
{
    public static void Upgrade(JsonObject own)
    {
        if (own["event"] is not JsonObject talk || own["rights"] is not JsonObject rights)
            return;
        var place = GameMap.GetBlockPosition(own["x"].As(-1), own["y"].As(-1));
        (own["_idMapLevel"], own["_idMapScene"], own["posx"], own["posz"]) = (own["layer"].As(0u), 0, place.X, place.Z);
        var (seen, used, count) = (GameMap.UnpackBits(own["seen"].Text()), GameMap.UnpackBits(own["used"].Text()), 0);
        for (int i = 0; i < seen.Length; i++)
        {
            own[GameMap.GetMaskKey(i)] = seen[i] ? 0 : 1;
            if (used[i])
                (own[$"cbx{count}"], own[$"cby{count++}"]) = (i / GameMap.Size, i % GameMap.Size);
        }
        own["clearblockamount"] = count;

        int at = talk["at"].As(-1);
        own["_posOfEventBlock"] = $"{at / GameMap.Size}|{at % GameMap.Size}";
        (own["_layerEventItemGroup"], own["_layerEventSerialIDRecord"], own["sockets"]) = (talk["id"].As(0u), talk["page"].As(0u), talk["sockets"].As(0));
        (own["_closeLayerEvent"], own["_isFirstEvent"]) = (Flag(talk["closed"]), Flag(talk["first"]));
        own["_layerEventSelect"] = new JsonArray([.. (talk["done"] as JsonArray ?? []).OfType<JsonArray>().Where(static done => done.Count == 2)
            .Select(static done => new JsonObject { ["serial"] = done[0].As(0u), ["select"] = done[1].As(0) })]);
        (own["_richAddon"], own["_richAddonRight"]) = (Flag(rights["drawn"]), rights["chosen"].As(0u));
        own["_arrRichAddonRight"] = string.Join(';', (rights["offer"] as JsonArray ?? []).Select(static id => id.Text()));
        if (own["race"] is JsonArray { Count: 6 } race)
            UpgradeRace(own, race);
    }

    static void UpgradeRace(JsonObject own, JsonArray race)
    {
        float rich = race[4].As(0f);
        (own["_special"], own["_idMapLevel"], own["_specialTimeLeft"], own["_specialResourceGot"]) = (1, race[0].As(0u), race[1].As(0f), race[2].As(0u));
        (own["_superResourceStatus"], own["treasure"]) = (race[3].As(0), race[5].As(-1));
        (own["_changeResource"], own["_changeResourceTime"]) = (rich > 0 ? 1 : 0, DataManager.Instance().GetGameConfig()._jubaopenEffectTime - rich);
    }

    static int Flag(JsonNode? told) => told.As(false) ? 1 : 0;
}
