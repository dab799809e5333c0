namespace Gloamhold;

/// <summary>The advantages of a layer, of which it offers three.</summary>
public sealed class LayerRichData(CsvRow row)
{
    const int Offered = 3;

    readonly (uint Right, int Weight)[] _addons = Addons(row);

    public static bool Load(Dictionary<uint, LayerRichData> map) => Records.Load("@layerrich", map, row => new(row));

    /// <summary>Draws three different advantages by weight; null if the layer has too few.</summary>
    public uint[]? RandomAddon()
    {
        if (_addons.Length < Offered)
            return null;
        uint[] drawn = new uint[Offered];
        var left = _addons.ToList();
        for (int i = 0; i < Offered; i++)
        {
            var addon = Lot.Draw(left, static addon => addon.Weight, GameApplication.Instance.Chance);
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
            throw row.Bad(2, "there must be as many rights as weights");
        var addons = new List<(uint, int)>();
        for (int i = 0; i < rights.Length; i++)
            if (rights[i].Length > 0)
                addons.Add((CsvRow.Number<uint>(rights[i]) ?? throw row.Bad(2), CsvRow.Number<int>(weights[i]) ?? throw row.Bad(1)));
        return [.. addons];
    }
}
