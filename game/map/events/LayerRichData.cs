namespace Gloamhold;

/// <summary>The advantages of a layer, of which it offers three.</summary>
public sealed class LayerRichData(CsvRow row)
{
    const int OfferCount = 3;

    readonly (uint Right, int Weight)[] _addons = Addons(row);

    public static bool Load(Dictionary<uint, LayerRichData> map) => Records.Load("@layerrich", map, row => new(row));

    /// <summary>Draws three different advantages by weight; null if the layer has too few.</summary>
    public uint[]? RandomAddon()
    {
        if (_addons.Length < OfferCount)
            return null;
        uint[] drawn = new uint[OfferCount];
        var left = _addons.ToList();
        for (int i = 0; i < OfferCount; i++)
        {
            var addon = WeightedChoice.Draw(left, static addon => addon.Weight, GameApplication.Instance.Chance);
            drawn[i] = addon.Right;
            left.Remove(addon);
        }
        return drawn;
    }

    // An entry with a weight but no advantage is skipped.
    static (uint, int)[] Addons(CsvRow row)
    {
        string[] weights = row.List(1), rights = row.List(2);
        if (weights.Length != rights.Length)
            throw row.BadCellAt(2, "there must be as many rights as weights");
        var addons = new List<(uint, int)>();
        for (int i = 0; i < rights.Length; i++)
            if (rights[i].Length > 0)
                addons.Add((CsvRow.Number<uint>(rights[i]) ?? throw row.BadCellAt(2), CsvRow.Number<int>(weights[i]) ?? throw row.BadCellAt(1)));
        return [.. addons];
    }
}
