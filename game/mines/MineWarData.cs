namespace Gloamhold;

/// <summary>The mines that heroes of one depth fight for: who sits in those that nobody holds, and what each size brings.</summary>
public sealed class MineWarData(CsvRow row)
{
    public readonly uint _id = row.Uint(0);
    public readonly uint _layer = row.Uint(1); // from this one on
    public readonly uint _monster = row.Uint(2);

    /// <summary>Gold, iron, copper or silver, from 1 on, and how much of it a minute: by size in the hero's town, the huge one first, and then by size in the war of all towns.</summary>
    public readonly (uint Kind, uint Output)[] _sizes = [.. Enumerable.Range(0, 7).Select(i => (row.Uint(3 + 2 * i), row.Uint(4 + 2 * i)))];
}
