namespace Gloamhold;

/// <summary>An event for heroes of some depths, for a while. Servers hold some; others stand in the game's own calendar.</summary>
public sealed class CEventData
{
    public uint _uID;
    public eEventType _eEventType;

    /// <summary>The text that names it.</summary>
    public uint _uTitleID1;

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

    /// <summary>What is asked of a price: .5 is half of it.</summary>
    public RandomData._FLOAT _activeRecharge;

    /// <summary>How many times over these boxes hold what they hold.</summary>
    public RandomData._INT _nStoreMutli = 1.Guarded();
    public readonly List<uint> _ListIAPItemID = [];

    /// <summary>What can be had step by step.</summary>
    public readonly List<CEventReward> _ListEventReward = [];

    /// <param name="depth">How deep he had come when it met him.</param>
    internal bool IsOpenTo(Player hero, uint now, uint depth) =>
        _uOpenLevel <= depth && depth <= _uEndLevel && _uStartTime <= now && now <= _uEndTime && (IsOwn || _ListServerID.Contains(hero._idServer));
}
