/*
 * Reads one row of the artifact table into fields that don't change afterwards. Load fills the map
 * that is handed in, and names and descriptions are kept as text ids that are looked up when asked
 * for.
 */
namespace Gloamhold;

/// <summary>A thing of the king's household.</summary>
public sealed class ArtifactData(CsvRow row)
{
    public readonly uint id = row.Uint(0);
    public readonly string _icon = row.Text(1);
    public readonly uint _name = row.UintOr0(2);
    public readonly uint _desc = row.UintOr0(3);
    public readonly uint _chipID = row.UintOr0(4); // what raises its stars
    public readonly string _upgradeChipCount = row.Text(5);
    public readonly string _lvUp = row.Text(6);
    /// <summary>
    /// Columns 8 to 15, one cell for each of eight stars, kept as raw text.
    /// </summary>
    public readonly string[] _rightForStars = [.. Enumerable.Range(8, 8).Select(row.Text)];
    public readonly (uint Least, uint Most)[] _attrsForOrders = [.. row.Pairs(16)]; // what an attribute of each colour is worth
    public readonly string _break = row.Text(17);
    public readonly string[] _attrsRand = [.. Enumerable.Range(18, 6).Select(row.Text)];
    public readonly uint[] _arrRightRewiew = row.Uints(24);

    public static bool Load(Dictionary<uint, ArtifactData> map) => Records.Load("@artifact", map, row => new(row));

    public string GetName() => Records.Text(_name);

    public string GetDesc() => Records.Text(_desc);
}
