namespace Gloamhold;

/// <summary>A daily task.</summary>
public sealed class DialyTaskData(CsvRow row)
{
    public readonly uint id = row.Uint(0);
    public readonly eDialyTaskType _type = (eDialyTaskType)row.Int(1);
    public readonly uint _param = row.UintOr0(2); // the number to reach
    public readonly RandomData._INT _reward = row.IntOr0(3).Guarded(); // activity points
    public readonly uint _desc = row.UintOr0(4);
    public readonly uint _maplv = row.UintOr0(5); // the layer that the hero must have reached
    public readonly uint _playerlv = row.UintOr0(6); // the level that the hero must have
    public readonly string _icon = row.Text(7);

    public static bool Load(Dictionary<uint, DialyTaskData> map) => Records.Load("@dialytask", map, row => new(row));

    public string GetDesc() => Records.Text(_desc);
}
