namespace Gloamhold;

/// <summary>An event that a server holds, for heroes of some depths, for a while.</summary>
public sealed class CEventData
{
    public uint _uID;
    public eEventType _eEventType;

    /// <summary>The least and the greatest depth of a hero who takes part.</summary>
    public uint _uOpenLevel, _uEndLevel;

    /// <summary>Both belong to it.</summary>
    public uint _uStartTime, _uEndTime;
    public readonly List<uint> _ListServerID = [];
    public readonly CDropEventItemInfo _DropItemInfo = new();

    /// <summary>Percent: from 200 on there is more.</summary>
    public RandomData._INT _nMutliExp, _nMulitDropItem;

    internal bool IsOpenTo(Player hero, uint now) => hero.GetMaxMapLev() is var depth && _uOpenLevel <= depth && depth <= _uEndLevel
        && _uStartTime <= now && now <= _uEndTime && _ListServerID.Contains(hero._idServer);
}
