namespace Gloamhold;

/// <summary>The targets of a new hero for one of his first seven days.</summary>
public sealed class CNewPlayerData1(CsvRow row)
{
    const int FirstTargetColumn = 4, TargetCount = 5;

    public readonly uint _uTitleID = row.Uint(1);
    public readonly uint _uTaskID = row.Uint(2);
    public readonly CTarget _todayReward = new(_eNewPlayerType.Max, 0, RecordCells.ItemsOrNone(row[3])); // for playing on that day
    public readonly List<CTarget> _target = [.. Enumerable.Range(FirstTargetColumn, TargetCount).Select(row.Text).Where(cell => cell.Length > 0).Select(CTarget.Read)];

    /// <summary>The rewards of the day: first the one for playing, then one for each target.</summary>
    public CTarget[] Rewards => [_todayReward, .. _target];

    /// <summary>Returns the targets of a day, from 0.</summary>
    public static CNewPlayerData1? GetData(int day) => DataManager.Instance()._roadTargets.GetValueOrDefault((uint)day + 1);

    public static bool Load(Dictionary<uint, CNewPlayerData1> map) => Records.Load("@newplayer1", map, row => new(row));

    public sealed record CTarget(_eNewPlayerType _type, uint _param, List<CItemInfo> _items)
    {
        /// <summary>True if a value reaches the target. Only for ranks, a smaller value is better.</summary>
        public bool CanFinish(uint val) => _type == _eNewPlayerType.PVP ? val <= _param : val >= _param;

        // The kind and the value to reach, then the rewards: "6_10;201034_1;5_100".
        internal static CTarget Read(string cell)
        {
            string[] parts = cell.Split(';', 2);
            var (type, param) = RecordCells.PairOr0(parts[0]);
            return new((_eNewPlayerType)type, param, RecordCells.ItemsOrNone(parts.ElementAtOrDefault(1)));
        }
    }
}
