using System.Text.Json.Nodes;
using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>A step of an event: what it takes, and what it gives.</summary>
public sealed class CEventReward
{
    public RandomData._FLOAT fAmout, fAmoutTotal;
    public readonly List<CItemInfo> _ListItemInfo = [];

    public static CEventReward UnpackFromJsonData(JsonNode data)
    {
        var reward = new CEventReward { fAmout = data["fAmout"].As(0f).Guarded(), fAmoutTotal = data["fAmoutTotal"].As(0f).Guarded() };
        for (int i = 0; i < data["_ListItemInfo_C"].As(0); i++)
            if (data["_ListItemInfo_v" + i] is { } item)
                reward._ListItemInfo.Add(new(item["_uItemID"].As(0u), item["_nItemNum"].As(0)));
        return reward;
    }

    public JsonObject PackJsonData()
    {
        var data = new JsonObject { ["fAmout"] = fAmout.data, ["fAmoutTotal"] = fAmoutTotal.data, ["_ListItemInfo_C"] = _ListItemInfo.Count };
        foreach (var (i, item) in _ListItemInfo.Index())
            data["_ListItemInfo_v" + i] = new JsonObject { ["_uItemID"] = item._uItemID, ["_nItemNum"] = item._nItemNum };
        return data;
    }
}
