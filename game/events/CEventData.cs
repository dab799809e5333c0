namespace Gloamhold;

/// <summary>An event for heroes within a range of layers, open for a while. It comes from the server or the game's own calendar.</summary>
public sealed partial class CEventData
{
    public uint _uID;
    public eEventType _eEventType;

    /// <summary>The ids of the title and description; 0 if the event brings these texts itself, in all languages.</summary>
    public uint _uTitleID1, _uTitleID2;
    public string _strTitleID1 = "", _strTitleID2 = "", _strICON = "";

    /// <summary>True if the event comes from the game's own calendar and is open to all.</summary>
    public bool IsFromCalendar { get; init; }

    /// <summary>The range for the hero's deepest layer.</summary>
    public uint _uOpenLevel, _uEndLevel;

    /// <summary>The first and last second of the event, in server time.</summary>
    public uint _uStartTime, _uEndTime;
    public readonly List<uint> _ListServerID = [];
    public readonly CDropEventItemInfo _DropItemInfo = new();

    /// <summary>In percent. For experience, 100 changes nothing, 101 doubles it and 200 triples it; for loot, 200 doubles it.</summary>
    public RandomData._INT _nMutliExp, _nMulitDropItem;

    /// <summary>The seconds of bonus that the hero can fetch once in each interval, and the length of that interval in seconds.</summary>
    public RandomData._INT _nMultiGetTime, _nMultiIntervalTime;

    /// <summary>The factor for a price, such as 0.5. In a new year event: what the hero has to take from the store before he gets rewards, in dollars.</summary>
    public RandomData._FLOAT _activeRecharge;

    /// <summary>True if the layers of the steps count from where the hero was when the event began for him.</summary>
    public bool _layerOffset;

    /// <summary>The multiplier for the contents of the boxes in <see cref="_ListIAPItemID"/>.</summary>
    public RandomData._INT _nStoreMutli = 1.Guarded();
    public readonly List<uint> _ListIAPItemID = [];

    /// <summary>The steps of the event with their rewards.</summary>
    public readonly List<CEventReward> _ListEventReward = [];

    public readonly List<CEventDropItemReward> _ListDropEventReward = [];
    public readonly List<CEventShop> _ListShop = [];
    public CRedPackData? _redPackData;

    /// <summary>The offers of the event, for gold or gems on a market, or for dropped items.</summary>
    public IEnumerable<EventDeal> Deals => _eEventType == eEventType.eEventShop
        ? _ListShop.Select((ware, i) => new EventDeal(this, i, ware.Price, [ware._ItemInfo], 1))
        : _ListDropEventReward.Select((offer, i) => new EventDeal(this, i, offer._RequireItemInfo, offer._ListItemInfo, offer._nExChangeNum));

    /// <summary>The steps of races, and of event types that have no field of their own, as text.</summary>
    public readonly List<string> _eventAmout = [];

    /// <summary>True if heroes compete in the event and get prizes for their places.</summary>
    public bool IsRace => _eEventType is eEventType.eEventDiscovery or eEventType.eEventRideRank;

    /// <summary>Returns the prizes for a place in a race. Each step says the first and last place, then their prizes: "4_10_1_60".</summary>
    public CItemInfo[] GetPrizes(uint place)
    {
        foreach (string step in _eventAmout)
            if (step.Split('_') is [var first, var last, _, _, ..] parts && RecordCells.NumberOr0<uint>(first) <= place && place <= RecordCells.NumberOr0<uint>(last))
                return ServerLists.Items(parts[2..]);
        return [];
    }

    public string GetTitleStr() => _uTitleID1 != 0 ? DataManager.Instance().GetGameText(_uTitleID1, "") : DataManager.Instance().GetGameTextByStr(_strTitleID1, "");

    public string GetAbout() => _uTitleID2 != 0 ? DataManager.Instance().GetGameText(_uTitleID2, "") : DataManager.Instance().GetGameTextByStr(_strTitleID2, "");

    /// <param name="depth">The hero's layer that counts for the event.</param>
    internal bool IsOpenTo(Player hero, uint now, uint depth) =>
        _uOpenLevel <= depth && depth <= _uEndLevel && _uStartTime <= now && now <= _uEndTime && (IsFromCalendar || _ListServerID.Contains(hero._idServer));
}
