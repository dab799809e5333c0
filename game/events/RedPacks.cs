using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>The hero's five red packets during an event. They are filled again at certain times.</summary>
public sealed class RedPacks : ISavedPart<JsonArray>
{
    public const int Count = 5;
    const int MaxSaved = 50; // only the newest draws and fillings are saved

    readonly Dictionary<uint, CItemInfo?[]> _fillings = []; // by the time of filling: after a clock is set back, the packets are as the hero left them
    readonly List<(uint Time, CItemInfo Gift)> _arrRedPackLog = [];
    uint _curRedPackEventID, _lastRedPackOpenTime, _useLayerRedPack; // the event, when the packets were filled last, and the layer that decides about their contents

    /// <summary>The contents of each open red packet; null for a closed one.</summary>
    public IReadOnlyList<CItemInfo?> Opened => CurrentPacks;

    /// <summary>What the hero has drawn during the event, and when.</summary>
    public IReadOnlyList<(uint Time, CItemInfo Gift)> Draws => _arrRedPackLog;

    /// <summary>Updates the packets when another event has begun, or it is time to fill them again.</summary>
    /// <param name="depth">The hero's deepest layer. It decides the contents when the event begins for him; going deeper doesn't change them.</param>
    public void Update(CEventData data, uint depth)
    {
        uint filled = data._redPackData!.CurTime();
        if (_curRedPackEventID != data._uID || ContentsFor(data) is null)
        {
            (_curRedPackEventID, _useLayerRedPack) = (data._uID, depth);
            _arrRedPackLog.Clear();
        }
        _lastRedPackOpenTime = filled;
    }

    /// <summary>Returns what can be in the packets; null if they are for other layers.</summary>
    public CRedPackData.CRedPackLayer? ContentsFor(CEventData data) => data._redPackData!.GetRedPackLayer(_useLayerRedPack);

    /// <summary>Closes all red packets, so that they can be opened again.</summary>
    public void Refill() => _fillings.Remove(_lastRedPackOpenTime);

    public void Open(int index, CItemInfo gift)
    {
        CurrentPacks[index] = gift;
        _arrRedPackLog.Add((GameApplication.Instance.GetServerTime(), gift));
        _arrRedPackLog.RemoveRange(0, Math.Max(0, _arrRedPackLog.Count - MaxSaved));
    }

    public JsonArray PackJsonData() =>
    [
        _curRedPackEventID.ToJsonText(), _lastRedPackOpenTime.ToJsonText(), _useLayerRedPack.ToJsonText(),
        Pack(CurrentPacks),
        new JsonArray([.. _arrRedPackLog.Select(static draw => Pack(draw.Time, draw.Gift))]),
        .. _fillings.Where(filling => filling.Key != _lastRedPackOpenTime && filling.Value.Any(static gift => gift is not null)).TakeLast(MaxSaved)
            .Select(static filling => new JsonArray(filling.Key.ToJsonText(), Pack(filling.Value))),
    ];

    public void UnpackFromJsonData(JsonNode data)
    {
        _fillings.Clear();
        if (data is not JsonArray list || list.Take(5).ToArray() is not [var id, var time, var layer, JsonArray opened, JsonArray draws])
            return;
        foreach (var filling in list.Skip(5))
            if (filling is JsonArray and [var hour, JsonArray packs])
                LoadFilling(hour.As(0u), packs);
        (_curRedPackEventID, _lastRedPackOpenTime, _useLayerRedPack) = (id.As(0u), time.As(0u), layer.As(0u));
        LoadFilling(_lastRedPackOpenTime, opened);
        _arrRedPackLog.Clear();
        _arrRedPackLog.AddRange(draws.Select(Unpack));
    }

    CItemInfo?[] CurrentPacks => _fillings.TryGetValue(_lastRedPackOpenTime, out var packs) ? packs : _fillings[_lastRedPackOpenTime] = new CItemInfo?[Count];

    void LoadFilling(uint hour, JsonArray opened)
    {
        _fillings[hour] = new CItemInfo?[Count];
        foreach (var (i, gift) in opened.Take(Count).Select(Unpack).Index())
            _fillings[hour][i] = gift.Gift._uItemID == 0 ? null : gift.Gift;
    }

    static JsonArray Pack(CItemInfo?[] opened) => new([.. opened.Select(static gift => Pack(0, gift ?? new()))]);

    static JsonArray Pack(uint time, CItemInfo gift) => [time.ToJsonText(), gift._uItemID.ToJsonText(), gift._nItemNum.ToJsonText()];

    static (uint Time, CItemInfo Gift) Unpack(JsonNode? draw) => draw is JsonArray and [var time, var id, var count] ? (time.As(0u), new(id.As(0u), count.As(0))) : (0, new());
}
