using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>The ten prizes on the wheel, the big one first. They are replaced after some hours, or once the hero has been too deep for them.</summary>
public sealed class SlotRewardData : ISavedRecord<SlotRewardData>
{
    public const int SLOTITEM_MAX = 10;

    public readonly ArrayTemplate_UINT _arrItemID = new(SLOTITEM_MAX), _arrAmount = new(SLOTITEM_MAX), _arrRate = new(SLOTITEM_MAX);

    /// <summary>The number of turns since the last guaranteed big prize.</summary>
    public RandomData._UINT _uSlotTime;

    /// <summary>The server time at which the prizes were drawn.</summary>
    public RandomData._UINT _uSlotRefreshTime;

    SlotRewardData(SlotData row)
    {
        (_uLevLimitLow, _uLevLimitHigh) = (row._low, row._high);
        for (int place = 0; place < SLOTITEM_MAX; place++)
            _arrRate[place] = row._rates[place];
    }

    public uint _uLevLimitLow { get; }

    public uint _uLevLimitHigh { get; }

    int TotalWeight => _arrRate.Sum(static rate => (int)rate);

    /// <summary>Draws new prizes for a hero whose deepest layer this is. Returns null if the server time is unknown or the table has no row for him.</summary>
    public static SlotRewardData? Random(uint layer)
    {
        uint now = GameApplication.Instance.GetServerTime();
        if (now == 0 || SlotData.ForLayer(layer) is not { } row)
            return null;
        var set = new SlotRewardData(row) { _uSlotRefreshTime = now.Guarded() };
        for (int place = 0; place < SLOTITEM_MAX; place++)
            (set._arrItemID[place], set._arrAmount[place]) = row._prizes[place][GameApplication.Instance.GetRandom().Whole(0, row._prizes[place].Length)];
        return set;
    }

    /// <summary>Returns all prizes that the wheel can have for this deepest layer, the big ones first.</summary>
    public static IEnumerable<CItemInfo> GetAllRewards(uint layer) =>
        SlotData.ForLayer(layer)?._prizes.SelectMany(static place => place).Distinct().Select(static prize => new CItemInfo(prize.Id, (int)prize.Count)) ?? [];

    /// <summary>Returns the seconds until the prizes are replaced; 0 if they seem to come from the future, because the clock was wrong.</summary>
    public uint GetTimeLeft(uint now)
    {
        uint life = DataManager.Instance().GetGameConfig()._slotRefreshTime.data, age = now - _uSlotRefreshTime.data;
        return age < life ? life - age : 0;
    }

    public bool SuitsLayer(uint layer) => _uLevLimitLow <= layer && layer <= _uLevLimitHigh;

    /// <summary>Returns the chance of a place, from 0 to 1. <see cref="DrawPlace"/> draws the first place slightly more often than its weight says, and the last one less often.</summary>
    public float GetChance(int place)
    {
        int total = TotalWeight, before = _arrRate.Take(place).Sum(static rate => (int)rate);
        int first = place == 0 ? 0 : before + 1, last = Math.Min(before + (int)_arrRate[place], total - 1);
        return total == 0 ? place == 0 ? 1 : 0 : (last - first + 1) / (float)total;
    }

    /// <summary>Draws the place where the hand stops. After enough turns it is the big prize.</summary>
    /// <param name="drawnPlaces">The places where earlier turns of the same purchase have stopped. Only a guaranteed big prize can repeat one.</param>
    public int DrawPlace(ICollection<int> drawnPlaces)
    {
        if (DataManager.Instance().GetGameConfig()._slotBigTimes.data is > 0 and var most && _uSlotTime.data >= most - 1)
            return 0;
        int[] open = [.. Enumerable.Range(0, SLOTITEM_MAX).Where(place => !drawnPlaces.Contains(place))];
        int left = GameApplication.Instance.GetRandom().Whole(0, open.Sum(place => (int)_arrRate[place]));
        return open.First(place => (left -= (int)_arrRate[place]) < 1);
    }

    /// <summary>Counts a turn towards the guaranteed big prize.</summary>
    public void CountTurn()
    {
        if (++_uSlotTime.data >= DataManager.Instance().GetGameConfig()._slotBigTimes.data)
            _uSlotTime.data = 0;
    }

    public JsonArray PackJsonData() =>
    [
        _uSlotTime.data.ToJsonText(), _uSlotRefreshTime.data.ToJsonText(), _uLevLimitLow.ToJsonText(), _uLevLimitHigh.ToJsonText(),
        .. _arrItemID.Zip(_arrAmount).SelectMany(static prize => new[] { prize.First.ToJsonText(), prize.Second.ToJsonText() }),
    ];

    public static SlotRewardData? Unpack(JsonNode? data)
    {
        const int First = 4;
        if (data is not JsonArray { Count: >= First + 2 * SLOTITEM_MAX } list || SlotData.ForRange(list[2].As(0u), list[3].As(0u)) is not { } row)
            return null;
        var set = new SlotRewardData(row) { _uSlotTime = list[0].As(0u).Guarded(), _uSlotRefreshTime = list[1].As(0u).Guarded() };
        for (int place = 0; place < SLOTITEM_MAX; place++)
            (set._arrItemID[place], set._arrAmount[place]) = (list[First + 2 * place].As(0u), list[First + 1 + 2 * place].As(0u));
        return set;
    }
}
