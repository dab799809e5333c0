namespace Gloamhold;

/// <summary>The area in which heroes of a certain depth fight for mines: the monster in the free ones, and the yield of each size.</summary>
public sealed class MineWarData(CsvRow row)
{
    public readonly uint _id = row.Uint(0);
    public readonly uint _layer = row.Uint(1); // the first layer of the heroes who fight here
    public readonly uint _monster = row.Uint(2);

    /// <summary>The metal (1 to 4: gold, iron, copper, silver) and its amount per minute, by size from the largest: four in the hero's town, then three in the war of all towns.</summary>
    public readonly (uint Kind, uint Output)[] _sizes = [.. Enumerable.Range(0, 7).Select(i => (row.Uint(3 + 2 * i), row.Uint(4 + 2 * i)))];
}
