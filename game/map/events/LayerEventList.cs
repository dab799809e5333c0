namespace Gloamhold;

/// <summary>The events that a layer can hold.</summary>
public sealed class LayerEventList(CsvRow row)
{
    public readonly uint[] _arrFirst = row.Uints(1); // in this order, each once
    public readonly (uint Id, uint Weight)[] _arrRandom = row.Pairs(2);

    /// <summary>An event drawn by weight, or 0. Those that are switched off don't come up.</summary>
    public uint GetRandomEvent()
    {
        int sum = 0;
        foreach (var (id, rate) in _arrRandom)
            if (!GameSwitch._ListRandEventID.Contains(id))
                sum += (int)rate;
        int draw = GameApplication.Instance.Chance.Whole(0, sum);
        foreach (var (id, rate) in _arrRandom)
            if (!GameSwitch._ListRandEventID.Contains(id) && (draw -= (int)rate) < 0)
                return id;
        return 0;
    }

    /// <summary>All pages of an event, or null. They are read anew, since a layer asks only once.</summary>
    public static LayerEventItemGroup? GetEventGroup(uint id) => new LayerEventItemGroup() is var group && group.Load(id) ? group : null;
}
