using System.Text.Json.Nodes;
using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>The five packets that people have for him during an event. They are filled again at its hours.</summary>
public sealed class RedPacks : ISavedPart<JsonArray>
{
    public const int Count = 5;
    const int Kept = 50; // the newest draws

    readonly CItemInfo?[] _openRedPack = new CItemInfo?[Count];
    readonly List<(uint Time, CItemInfo Gift)> _arrRedPackLog = [];
    uint _curRedPackEventID, _lastRedPackOpenTime, _useLayerRedPack;

    /// <summary>What was in each that he has opened; null as long as it is closed.</summary>
    public IReadOnlyList<CItemInfo?> Opened => _openRedPack;

    /// <summary>All that he has drawn during the event, and when.</summary>
    public IReadOnlyList<(uint Time, CItemInfo Gift)> Draws => _arrRedPackLog;

    /// <summary>Looks whether another event has begun, or an hour has come that fills them again.</summary>
    /// <param name="depth">How deep he has come. What can be in them stays as it was for the depth in which the event met him.</param>
    public void Renew(CEventData data, uint depth)
    {
        uint filled = data._redPackData!.CurTime();
        if (_curRedPackEventID != data._uID || Layer(data) is null)
        {
            (_curRedPackEventID, _useLayerRedPack) = (data._uID, depth);
            _arrRedPackLog.Clear();
        }
        else if (filled == _lastRedPackOpenTime)
            return;
        _lastRedPackOpenTime = filled;
        Array.Clear(_openRedPack);
    }

    /// <summary>What can be in them; null if they are for heroes of other depths.</summary>
    public CRedPackData.CRedPackLayer? Layer(CEventData data) => data._redPackData!.GetRedPackLayer(_useLayerRedPack);

    public void Open(int index, CItemInfo gift)
    {
        _openRedPack[index] = gift;
        _arrRedPackLog.Add((GameApplication.Instance.GetServerTime(), gift));
        _arrRedPackLog.RemoveRange(0, Math.Max(0, _arrRedPackLog.Count - Kept));
    }

    public JsonArray PackJsonData() =>
    [
        _curRedPackEventID.Digits(), _lastRedPackOpenTime.Digits(), _useLayerRedPack.Digits(),
        new JsonArray([.. _openRedPack.Select(static gift => Pack(0, gift ?? new()))]),
        new JsonArray([.. _arrRedPackLog.Select(static draw => Pack(draw.Time, draw.Gift))]),
    ];

    public void UnpackFromJsonData(JsonNode data)
    {
        if (data is not JsonArray || data.AsArray() is not [var id, var time, var layer, JsonArray opened, JsonArray draws])
            return;
        (_curRedPackEventID, _lastRedPackOpenTime, _useLayerRedPack) = (id.As(0u), time.As(0u), layer.As(0u));
        foreach (var (i, gift) in opened.Take(Count).Select(Unpack).Index())
            _openRedPack[i] = gift.Gift._uItemID == 0 ? null : gift.Gift;
        _arrRedPackLog.Clear();
        _arrRedPackLog.AddRange(draws.Select(Unpack));
    }

    static JsonArray Pack(uint time, CItemInfo gift) => [time.Digits(), gift._uItemID.Digits(), gift._nItemNum.Digits()];

    static (uint Time, CItemInfo Gift) Unpack(JsonNode? draw) => draw is JsonArray and [var time, var id, var count] ? (time.As(0u), new(id.As(0u), count.As(0))) : (0, new());
}
