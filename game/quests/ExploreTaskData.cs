namespace Gloamhold;

/// <summary>Something that the explorer pass may ask for, in steps.</summary>
public sealed class ExploreTaskData(CsvRow row)
{
    public readonly uint id = row.Uint(0);
    public readonly _eExploreTaskType type = (_eExploreTaskType)row.Int(1);
    public readonly RandomData._UINT count = Math.Max(1, row.UintOr0(2)).Guarded(); // deeds for a step …
    public readonly RandomData._UINT exp = row.UintOr0(3).Guarded(); // … what it brings …
    public readonly RandomData._UINT timesLimit = row.UintOr0(4).Guarded(); // … and how many there are
    public readonly uint list = row.UintOr0(5); // a season draws one task of each list
    public readonly uint textID = row.UintOr0(6);
    public readonly float rate = row.FloatOr0(7);
    public readonly uint layerLimit = row.UintOr0(8), layerLimitMax = row.UintOr0(9); // for heroes who have been so deep
    public readonly uint exploreCycle = row.UintOr0(10); // for seasons of so many days

    /// <summary>How many deeds finish it.</summary>
    public uint Limit => count.data * timesLimit.data;

    public static bool Load(Dictionary<uint, ExploreTaskData> map) => Records.Load("@exploretask", map, row => new(row));

    public string GetDesc() => Records.Text(textID);
}
