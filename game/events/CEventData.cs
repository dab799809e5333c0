namespace Gloamhold;

/// <summary>An event for heroes of some depths, for a while. Servers hold some; others stand in the game's own calendar.</summary>
public sealed partial class CEventData
{
    public uint _uID;
    public eEventType _eEventType;

    /// <summary>The texts that name it; 0 if it brings names of its own, in all languages.</summary>
    public uint _uTitleID1, _uTitleID2;
    public string _strTitleID1 = "", _strTitleID2 = "", _strICON = "";

    /// <summary>It stands in the calendar, and is for everybody.</summary>
    public bool IsOwn { get; init; }

    /// <summary>The least and the greatest depth of a hero who takes part.</summary>
    public uint _uOpenLevel, _uEndLevel;

    /// <summary>Both belong to it.</summary>
    public uint _uStartTime, _uEndTime;
    public readonly List<uint> _ListServerID = [];
    public readonly CDropEventItemInfo _DropItemInfo = new();

    /// <summary>Percent: from 200 on there is more.</summary>
    public RandomData._INT _nMutliExp, _nMulitDropItem;

    /// <summary>So many seconds of its bonus can be fetched at a time, and again after so many.</summary>
    public RandomData._INT _nMultiGetTime, _nMultiIntervalTime;

    /// <summary>What is asked of a price: .5 is half of it. Or what must be spent before it begins.</summary>
    public RandomData._FLOAT _activeRecharge;

    /// <summary>Its layers count from where he stood when it met him.</summary>
    public bool _layerOffset;

    /// <summary>How many times over these boxes hold what they hold.</summary>
    public RandomData._INT _nStoreMutli = 1.Guarded();
    public readonly List<uint> _ListIAPItemID = [];

    /// <summary>What can be had step by step.</summary>
    public readonly List<CEventReward> _ListEventReward = [];

    public readonly List<CEventDropItemReward> _ListDropEventReward = [];
    public readonly List<CEventShop> _ListShop = [];
    public CRedPackData? _redPackData;

    /// <summary>All that it gives for something else.</summary>
    public IEnumerable<EventDeal> Deals => _eEventType == eEventType.eEventShop
        ? _ListShop.Select((ware, i) => new EventDeal(this, i, ware.Price, [ware._ItemInfo], 1))
        : _ListDropEventReward.Select((offer, i) => new EventDeal(this, i, offer._RequireItemInfo, offer._ListItemInfo, offer._nExChangeNum));

    /// <summary>What is said of the steps of all other kinds.</summary>
    public readonly List<string> _eventAmout = [];

    /// <summary>Heroes compare themselves in it, and their places bring prizes.</summary>
    public bool IsRace => _eEventType is eEventType.eEventDiscovery or eEventType.eEventRideRank;

    /// <summary>What a place in a race brings. Each part of it says the first and the last place, and then what they get: "4_10_1_60".</summary>
    public CItemInfo[] GetPrizes(uint place)
    {
        foreach (string told in _eventAmout)
            if (told.Split('_') is [var first, var last, _, _, ..] parts && RecordCells.NumberOr0<uint>(first) <= place && place <= RecordCells.NumberOr0<uint>(last))
                return Told.Items(parts[2..]);
        return [];
    }

    /// <summary>Its name in the player's language.</summary>
    public string GetTitleStr() => _uTitleID1 != 0 ? DataManager.Instance().GetGameText(_uTitleID1, "") : DataManager.Instance().GetGameTextByStr(_strTitleID1, "");

    /// <summary>What it is about, in the player's language.</summary>
    public string GetAbout() => _uTitleID2 != 0 ? DataManager.Instance().GetGameText(_uTitleID2, "") : DataManager.Instance().GetGameTextByStr(_strTitleID2, "");

    /// <param name="depth">How deep he had come when it met him.</param>
    internal bool IsOpenTo(Player hero, uint now, uint depth) =>
        _uOpenLevel <= depth && depth <= _uEndLevel && _uStartTime <= now && now <= _uEndTime && (IsOwn || _ListServerID.Contains(hero._idServer));
}
