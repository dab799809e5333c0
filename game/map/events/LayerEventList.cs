namespace Gloamhold;

/// <summary>The meetings that a layer can have.</summary>
public sealed class LayerEventList(CsvRow row)
{
    public readonly uint[] _arrFirst = row.Uints(1); // each comes once, in this order
    public readonly (uint Id, uint Weight)[] _arrRandom = row.Pairs(2);

    /// <summary>Draws a meeting by weight, without those that are switched off; 0 if there is none.</summary>
    public uint GetRandomEvent() =>
        WeightedChoice.Draw([.. _arrRandom.Where(static one => !GameSwitch._ListRandEventID.Contains(one.Id))], static one => (int)one.Weight, GameApplication.Instance.Chance).Id;

    /// <summary>Reads a meeting with all its pages; null if there is none. It is not cached, because a layer reads it only once.</summary>
    public static LayerEventItemGroup? GetEventGroup(uint id) => new LayerEventItemGroup() is var group && group.Load(id) ? group : null;
}
