namespace Gloamhold;

/// <summary>The mines that heroes of one depth fight for: who sits in those that nobody holds, and what each size brings.</summary>
public sealed class MineWarData(CsvRow row)
{
    public readonly uint _id = row.Uint(0);
    public readonly uint _layer = row.Uint(1); // from this one on
    public readonly uint _monster = row.Uint(2);

    /// <summary>By size, the huge one first: gold, iron, copper or silver, from 1 on, and how much of it a minute.</summary>
    public readonly (uint Kind, uint Output)[] _sizes = [.. Enumerable.Range(0, 4).Select(i => (row.Uint(3 + 2 * i), row.Uint(4 + 2 * i)))];
}
