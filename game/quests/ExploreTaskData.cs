namespace Gloamhold;

/// <summary>A task of the explorer pass, done in steps.</summary>
public sealed class ExploreTaskData(CsvRow row)
{
    public readonly uint id = row.Uint(0);
    public readonly _eExploreTaskType type = (_eExploreTaskType)row.Int(1);
    public readonly RandomData._UINT count = Math.Max(1, row.UintOr0(2)).Guarded(); // deeds for each step
    public readonly RandomData._UINT exp = row.UintOr0(3).Guarded(); // experience for each step
    public readonly RandomData._UINT timesLimit = row.UintOr0(4).Guarded(); // number of steps
    public readonly uint list = row.UintOr0(5); // a season draws one task of each list
    public readonly uint textID = row.UintOr0(6);
    public readonly float rate = row.FloatOr0(7);
    public readonly uint layerLimit = row.UintOr0(8), layerLimitMax = row.UintOr0(9); // the range of the hero's deepest layer
    public readonly uint exploreCycle = row.UintOr0(10); // only in seasons of this many days

    /// <summary>The number of deeds that finishes the task.</summary>
    public uint Limit => count.data * timesLimit.data;

    public static bool Load(Dictionary<uint, ExploreTaskData> map) => Records.Load("@exploretask", map, row => new(row));

    public string GetDesc() => Records.Text(textID);
}
