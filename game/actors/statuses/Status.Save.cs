using System.Text.Json.Nodes;

namespace Gloamhold;

public sealed partial class Status
{
    public JsonArray PackJsonData() =>
    [
        _id.ToJsonText(), _fEffectLeaveTimeSec.ToJsonText(), _fLeaveTimeSec.ToJsonText(), _nMagicProtectedVal.ToJsonText(), ((int)_elementType).ToJsonText(), _fMpShieldVal.ToJsonText(), _delayEffect.ToJsonText(),
    ];

    /// <summary>Reads a saved status and lets it continue. Returns false if it no longer exists.</summary>
    public bool UnpackFromJsonData(JsonNode? data)
    {
        var saved = data as JsonArray ?? ConvertOldSave(data as JsonObject);
        _id = saved.ElementAtOrDefault(0).As(0u);
        if (DataManager.Instance().GetStatusData(_id) is null)
            return false;
        (_fEffectLeaveTimeSec, _fLeaveTimeSec) = (saved.ElementAtOrDefault(1).As(0f), saved.ElementAtOrDefault(2).As(0f));
        _nMagicProtectedVal = saved.ElementAtOrDefault(3).As(0L);
        _elementType = Array.Find(DamageShares.Elements, element => (int)element == saved.ElementAtOrDefault(4).As(0));
        (_fMpShieldVal, _delayEffect) = (saved.ElementAtOrDefault(5).As(0f), saved.ElementAtOrDefault(6).As(0f));
        long left = _nMagicProtectedVal;
        Begin();
        _nMagicProtectedVal = left; // a barrier must not regain its full strength
        _nMagicProtectedValMax = Math.Max(left, _nMagicProtectedValMax);
        return true;
    }

    /// <summary>Converts a status from the oldest saves, which have a key for each value.</summary>
    static JsonArray ConvertOldSave(JsonObject? saved) =>
        [saved?["_id"]?.DeepClone(), saved?["_fEffectLeaveTimeSec"]?.DeepClone(), saved?["_fLeaveTimeSec"]?.DeepClone(), saved?["_nMagicProtectedVal"]?.DeepClone()];
}
