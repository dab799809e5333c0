/*
 * Rewrites a saved layer in place: old values are read from the JSON object and stored again under
 * the keys that today's loading code reads. Upgrade handles the map, the meeting and the rights,
 * then passes a race to UpgradeRace, which must run last because it replaces the layer number set
 * before.
 */
using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>Converts a layer that an older build has saved to today's format, so that no other code has to know the old one.</summary>
static class OldLayerFormat
{
    public static void Upgrade(JsonObject saved)
    {
        // Only a save that holds both objects is converted; any other is left untouched.
        if (saved["event"] is not JsonObject meeting || saved["rights"] is not JsonObject rights)
            return;
        var place = GameMap.GetBlockPosition(saved["x"].As(-1), saved["y"].As(-1));
        (saved["_idMapLevel"], saved["_idMapScene"], saved["posx"], saved["posz"]) = (saved["layer"].As(0u), 0, place.X, place.Z);
        var (seen, used, count) = (GameMap.UnpackBits(saved["seen"].Text()), GameMap.UnpackBits(saved["used"].Text()), 0);
        for (int i = 0; i < seen.Length; i++)
        {
            // The meaning flips here: a seen block gets mask 0, an unseen one 1.
            saved[GameMap.GetMaskKey(i)] = seen[i] ? 0 : 1;
            // The index is x * Size + y, so with a Size of 10, block 23 becomes 2 and 3. The count
            // rises only after both keys are built, so they share a number.
            if (used[i])
                (saved[$"cbx{count}"], saved[$"cby{count++}"]) = (i / GameMap.Size, i % GameMap.Size);
        }
        saved["clearblockamount"] = count;

        int at = meeting["at"].As(-1);
        saved["_posOfEventBlock"] = $"{at / GameMap.Size}|{at % GameMap.Size}";
        (saved["_layerEventItemGroup"], saved["_layerEventSerialIDRecord"], saved["sockets"]) = (meeting["id"].As(0u), meeting["page"].As(0u), meeting["sockets"].As(0));
        (saved["_closeLayerEvent"], saved["_isFirstEvent"]) = (Flag(meeting["closed"]), Flag(meeting["first"]));
        // A pair such as [3, 1] becomes serial 3, select 1; entries of another length are dropped.
        saved["_layerEventSelect"] = new JsonArray([.. (meeting["done"] as JsonArray ?? []).OfType<JsonArray>().Where(static done => done.Count == 2)
            .Select(static done => new JsonObject { ["serial"] = done[0].As(0u), ["select"] = done[1].As(0) })]);
        (saved["_richAddon"], saved["_richAddonRight"]) = (Flag(rights["drawn"]), rights["chosen"].As(0u));
        saved["_arrRichAddonRight"] = string.Join(';', (rights["offer"] as JsonArray ?? []).Select(static id => id.Text()));
        if (saved["race"] is JsonArray { Count: 6 } race)
            UpgradeRace(saved, race);
    }

    static void UpgradeRace(JsonObject saved, JsonArray race)
    {
        // The old value counts down, the new one up: 10 seconds left of 30 are stored as 20.
        float richSecondsLeft = race[4].As(0f);
        (saved["_special"], saved["_idMapLevel"], saved["_specialTimeLeft"], saved["_specialResourceGot"]) = (1, race[0].As(0u), race[1].As(0f), race[2].As(0u));
        (saved["_superResourceStatus"], saved["treasure"]) = (race[3].As(0), race[5].As(-1));
        (saved["_changeResource"], saved["_changeResourceTime"]) = (richSecondsLeft > 0 ? 1 : 0, DataManager.Instance().GetGameConfig()._jubaopenEffectTime - richSecondsLeft);
    }

    static int Flag(JsonNode? node) => node.As(false) ? 1 : 0;
}
