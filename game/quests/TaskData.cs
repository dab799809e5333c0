namespace Gloamhold;

/// <summary>A row of the mission table.</summary>
public sealed class TaskData(CsvRow row)
{
    const int Rewards = 2;

    public readonly uint _id = row.Uint(0);
    public readonly uint _line = row.Uint(1); // one mission of each line is active at a time
    public readonly uint _outMaxExploreLev = row.Uint(2); // the mission isn't given any more from this layer on; 0 for no limit
    public readonly uint _idNameTxt = row.Uint(3);
    public readonly uint _idDescTxt = row.Uint(4);
    public readonly uint _idShortDescTxt = row.Uint(5);
    public readonly eTaskType _type = (eTaskType)row.Uint(6);
    public readonly uint _data1 = row.Uint(7); // the id of the monster, item or the like
    public readonly RandomData._UINT _tagData = row.Uint(8).Guarded(); // the target
    public readonly RandomData._UINT _uMoney = row.Uint(9).Guarded();
    public readonly ArrayTemplate_UINT _arrItemID = row.GuardedColumns(10, Rewards, step: 2); // 0 for none
    public readonly ArrayTemplate_UINT _arrItemCnt = row.GuardedColumns(11, Rewards, step: 2);
    public readonly string _icon = row.Text(14);

    public static bool Load(List<TaskData> list) => Records.Load("@task", list, row => new(row));

    public string getName() => Records.Text(_idNameTxt);

    public string getDesc() => Records.Text(_idDescTxt);

    public string getShortDesc() => Records.Text(_idShortDescTxt);

    /// <summary>The reward besides gold.</summary>
    public (uint Id, uint Count)[] Items => [.. Enumerable.Range(0, Rewards).Where(i => _arrItemID[i] != 0).Select(i => (_arrItemID[i], _arrItemCnt[i]))];

    public CItemInfo[] GetItems(int times) => [.. Items.Select(item => new CItemInfo(item.Id, (int)item.Count * times))];
}
