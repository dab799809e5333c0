using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>The ten prizes on the wheel. They stay for some hours, as long as the hero doesn't outgrow them. The first is the big one.</summary>
public sealed class SlotRewardData : ISavedRecord<SlotRewardData>
{
    public const int SLOTITEM_MAX = 10;

    public readonly ArrayTemplate_UINT _arrItemID = new(SLOTITEM_MAX), _arrAmount = new(SLOTITEM_MAX), _arrRate = new(SLOTITEM_MAX);

    /// <summary>Turns since the big prize last came for sure.</summary>
    public RandomData._UINT _uSlotTime;

    /// <summary>When they were laid out, by the server's clock.</summary>
    public RandomData._UINT _uSlotRefreshTime;

    SlotRewardData(SlotData row)
    {
        (_uLevLimitLow, _uLevLimitHigh) = (row._low, row._high);
        for (int place = 0; place < SLOTITEM_MAX; place++)
            _arrRate[place] = row._rates[place];
    }

    public uint _uLevLimitLow { get; }

    public uint _uLevLimitHigh { get; }

    int Total => _arrRate.Sum(static rate => (int)rate);

    /// <summary>Lays out new prizes for a hero who has been so deep. Null while nobody knows the time, or if there are none for him.</summary>
    public static SlotRewardData? Random(uint layer)
    {
        uint now = GameApplication.Instance.GetServerTime();
        if (now == 0 || SlotData.At(layer) is not { } row)
            return null;
        var set = new SlotRewardData(row) { _uSlotRefreshTime = now.Guarded() };
        for (int place = 0; place < SLOTITEM_MAX; place++)
            (set._arrItemID[place], set._arrAmount[place]) = row._prizes[place][GameApplication.Instance.GetRandom().Whole(0, row._prizes[place].Length)];
        return set;
    }

    /// <summary>All that may lie there for a hero who has been so deep, the big prizes first.</summary>
    public static IEnumerable<CItemInfo> GetAllRewards(uint layer) =>
        SlotData.At(layer)?._prizes.SelectMany(static place => place).Distinct().Select(static prize => new CItemInfo(prize.Id, (int)prize.Count)) ?? [];

    /// <summary>When they go. A clock that was ahead when they came doesn't keep them for longer.</summary>
    public uint GetTimeLeft(uint now)
    {
        uint life = DataManager.Instance().GetGameConfig()._slotRefreshTime.data, age = now - _uSlotRefreshTime.data;
        return age < life ? life - age : 0;
    }

    public bool Suits(uint layer) => _uLevLimitLow <= layer && layer <= _uLevLimitHigh;

    /// <summary>How likely the pointer stops there, from 0 to 1. When a 0 is thrown it leans to the first place.</summary>
    public float ChanceOf(int place)
    {
        int total = Total, before = _arrRate.Take(place).Sum(static rate => (int)rate);
        int first = place == 0 ? 0 : before + 1, last = Math.Min(before + (int)_arrRate[place], total - 1);
        return total == 0 ? place == 0 ? 1 : 0 : (last - first + 1) / (float)total;
    }

    /// <summary>Draws where the pointer stops. After enough turns that is the big prize.</summary>
    /// <param name="passed">Where it has stopped in the same go: no place comes twice.</param>
    public int Draw(ICollection<int> passed)
    {
        if (DataManager.Instance().GetGameConfig()._slotBigTimes.data is > 0 and var most && _uSlotTime.data >= most - 1)
            return 0;
        int[] open = [.. Enumerable.Range(0, SLOTITEM_MAX).Where(place => !passed.Contains(place))];
        int left = GameApplication.Instance.GetRandom().Whole(0, open.Sum(place => (int)_arrRate[place]));
        return open.First(place => (left -= (int)_arrRate[place]) < 1);
    }

    /// <summary>Counts a turn on the way to the big prize.</summary>
    public void Count()
    {
        if (++_uSlotTime.data >= DataManager.Instance().GetGameConfig()._slotBigTimes.data)
            _uSlotTime.data = 0;
    }

    public JsonArray PackJsonData() =>
    [
        _uSlotTime.data.Digits(), _uSlotRefreshTime.data.Digits(), _uLevLimitLow.Digits(), _uLevLimitHigh.Digits(),
        .. _arrItemID.Zip(_arrAmount).SelectMany(static prize => new[] { prize.First.Digits(), prize.Second.Digits() }),
    ];

    public static SlotRewardData? Unpack(JsonNode? data)
    {
        const int First = 4;
        if (data is not JsonArray { Count: >= First + 2 * SLOTITEM_MAX } list || SlotData.Of(list[2].As(0u), list[3].As(0u)) is not { } row)
            return null;
        var set = new SlotRewardData(row) { _uSlotTime = list[0].As(0u).Guarded(), _uSlotRefreshTime = list[1].As(0u).Guarded() };
        for (int place = 0; place < SLOTITEM_MAX; place++)
            (set._arrItemID[place], set._arrAmount[place]) = (list[First + 2 * place].As(0u), list[First + 1 + 2 * place].As(0u));
        return set;
    }
}
