namespace Gloamhold;

public sealed partial class DataManager
{
    public readonly List<CEventData> _ListEventData = [];

    public CEventData? GetEventData(uint idItem) => _ListEventData.Find(data => data._uID == idItem);

    /// <summary>The event of a kind that goes on for the hero; 0 if there is none.</summary>
    public uint GetCurEventIDByType(eEventType eType)
    {
        if (Hero is not null)
            foreach (var data in _ListEventData)
                if (data._eEventType == eType && data.IsOpenTo(Hero, GameApplication.Instance.GetServerTime()))
                    return data._uID;
        return 0;
    }
}
