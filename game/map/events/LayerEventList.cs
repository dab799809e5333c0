namespace Gloamhold;

/// <summary>The events that a layer can hold.</summary>
public sealed class LayerEventList(CsvRow row)
{
    public readonly uint[] _arrFirst = row.Uints(1); // in this order, each once
    public readonly (uint Id, uint Weight)[] _arrRandom = row.Pairs(2);

    /// <summary>An event drawn by weight, or 0. Those that are switched off don't come up.</summary>
    public uint GetRandomEvent() =>
        Lot.Draw([.. _arrRandom.Where(static one => !GameSwitch._ListRandEventID.Contains(one.Id))], static one => (int)one.Weight, GameApplication.Instance.Chance).Id;

    /// <summary>All pages of an event, or null. They are read anew, since a layer asks only once.</summary>
    public static LayerEventItemGroup? GetEventGroup(uint id) => new LayerEventItemGroup() is var group && group.Load(id) ? group : null;
}
